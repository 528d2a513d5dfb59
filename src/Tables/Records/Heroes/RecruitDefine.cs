namespace Tables;

/// <summary>Tavern summoning per box type.</summary>
public class RecruitDefine
{
    public int type; // the summoning window reads rows 1 and 2
    [Member("RecruitType")]
    public int id;
    [Refers<ItemDefine>(Entry = 0)]
    public List<int> recruit_cost = null!;
    [Refers<RewardGroupDefine>]
    public int reward;
    public List<int> guarantee_time = null!;
    public List<int> guarantee_reward = null!;
}
