namespace Tables;

/// <summary>Daily-activity point rewards per castle level and stage.</summary>
[TwoKeys]
[Numbered(0, By = nameof(TaskActivityRewardDefine.castleLevel))]
public class TaskActivityRewardDefine
{
    [Refers<CityCastleLvDefine>]
    public int castleLevel;
    public int stage;
    public int activePoints;
    [Refers<RewardGroupDefine>]
    public int reward;
}
