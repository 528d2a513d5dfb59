namespace Tables;

/// <summary>Tower-defence spawn layouts for allies and enemies.</summary>
public class TdStageLayoutDefine
{
    public int id;
    [Parts("troop*x*y")]
    public List<string> allySpawn = null!;
    [Parts("troop*x*y")]
    public List<string> enemySpawn = null!;
}
