/*
 * Describes one pack per row; RecordSchema fills the fields from the cells in declaration order,
 * so moving a field changes which cell it reads.
 */
namespace Tables;

/// <summary>Daily special packs.</summary>
public class RechargeDailySpecialDefine
{
    public int id;
    public int l_nameID;
    [Refers<PriceDefine>]
    public int price;
    [Refers<AllianceGiftTypeDefine>]
    public int alliance_gift;
    [Refers<HeroDefine>]
    public List<int> hero_limit = null!;
    [Refers<RewardGroupDefine>]
    public List<int> item_package = null!;
    public int l_desID;
    public int giftValue;
    [Sprite]
    public string icon = "";
    public int rechargeProgress;
    public int mailID;
}
