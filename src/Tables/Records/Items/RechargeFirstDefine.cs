/*
 * Forms chains of steps inside one table, since front_id names a key of this same record class.
 */
namespace Tables;

/// <summary>First-recharge steps.</summary>
public class RechargeFirstDefine
{
    public int id;
    [Refers<RechargeFirstDefine>]
    public int front_id;
    [Awaits(nameof(id))]
    public int next_id;
    public int type;
    [Refers<PriceDefine>]
    public int price;
    public int need_denar;
    [Refers<RewardGroupDefine>]
    public int item_package;
    [Refers<VipDefine>]
    public int vip_special_box;
    [Refers<HeroDefine>]
    public int hero_show;
    public int l_desID;
    public int giftValue;
    [Sprite]
    public string background = "";
    public int mail_id;
    /// <summary>
    /// Matched against the group column of JumpTypeDefine rather than its key, so a changed group
    /// there breaks this link.
    /// </summary>
    [Refers<JumpTypeDefine>(nameof(JumpTypeDefine.group))]
    public int jump_type;
}
