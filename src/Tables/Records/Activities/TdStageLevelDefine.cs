namespace Tables;

/// <summary>Tower-defence stages.</summary>
public class TdStageLevelDefine
{
    public int id;
    public int winCondition;
    public string winPointGoal = "";
    public int stageTimeLimit;
    public List<int> mosterIdPool = null!;
    public int layoutId;
    public int waveId;
}
