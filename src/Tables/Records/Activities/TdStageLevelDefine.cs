/*
 * Ties a tower-defence stage together: its win condition and time limit, and by id its monster
 * pool, spawn layout and wave.
 */
namespace Tables;

/// <summary>Tower-defence stages.</summary>
public class TdStageLevelDefine
{
    public int id;
    public int winCondition;
    public string winPointGoal = "";
    public int stageTimeLimit;
    [Refers<TdArmyInfoDefine>]
    public List<int> mosterIdPool = null!;
    [Refers<TdStageLayoutDefine>]
    public int layoutId;
    [Refers<TdStageWaveDefine>]
    public int waveId;
}
