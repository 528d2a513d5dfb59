namespace Tables;

/// <summary>Tower-defence enemy waves.</summary>
public class TdStageWaveDefine
{
    public int id;
    [Parts("time*troop*y")]
    [Among(0, 1, 2, 3, Part = 1)]
    public List<string> enemySpawn = null!;
}
