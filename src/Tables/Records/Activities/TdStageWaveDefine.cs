namespace Tables;

/// <summary>Tower-defence enemy waves.</summary>
public class TdStageWaveDefine
{
    public int id;
    public List<string> enemySpawn = null!;
}
