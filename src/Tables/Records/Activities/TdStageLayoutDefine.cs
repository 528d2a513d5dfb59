namespace Tables;

/// <summary>Tower-defence spawn layouts for allies and enemies.</summary>
public class TdStageLayoutDefine
{
    public int id;
    public List<string> allySpawn = null!;
    public List<string> enemySpawn = null!;
}
