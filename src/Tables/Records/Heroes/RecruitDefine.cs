namespace Tables;

/// <summary>Tavern summoning per box type.</summary>
public class RecruitDefine
{
    public int type; // the summoning window reads rows 1 and 2
    public int id;
    public List<int> recruit_cost = null!;
    public int reward;
    public List<int> guarantee_time = null!;
    public List<int> guarantee_reward = null!;
}
