namespace Tables;

/// <summary>Rewards of visiting a village.</summary>
public class VillageRewardDataDefine
{
    public int ID;
    [Among(1, 2, 11, 12)]
    public int type;
    [SameAs<RewardDropDefine>(nameof(RewardDropDefine.itemid))]
    public int typeData;
    public int typeNum;
    public int reqLevel;
    public int chance;
    public int l_desc;
}
