/*
 * Describes a reward by its kind in type, with typeData declared to match the itemid of
 * RewardDropDefine.
 */
namespace Tables;

/// <summary>Rewards of visiting a village.</summary>
public class VillageRewardDataDefine
{
    public int ID;
    [Among<GoodKind>]
    public int type;
    [SameAs<RewardDropDefine>(nameof(RewardDropDefine.itemid))]
    public int typeData;
    public int typeNum;
    public int reqLevel;
    public int chance;
    public int l_desc;
}
