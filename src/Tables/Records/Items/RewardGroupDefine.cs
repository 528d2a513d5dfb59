namespace Tables;

/// <summary>Reward groups.</summary>
public class RewardGroupDefine
{
    public int id;
    public int type;
    public List<string> dropGroup = null!; // part before the first "*" is a drop group of RewardDropDefine
}
