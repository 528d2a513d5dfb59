namespace Tables;

/// <summary>Daily-activity point rewards per castle level and stage.</summary>
[TwoKeys]
public class TaskActivityRewardDefine
{
    public int castleLevel;
    public int stage;
    public int activePoints;
    public int reward;
}
