/*
 * Describes VIP levels with their boxes, price and mails.
 */
namespace Tables;

/// <summary>VIP levels.</summary>
public class VipDefine
{
    public int id;
    public int l_nameID;
    /// <summary>
    /// VipAttDefine.levelGroup refers to this column instead of the key, so renumbering levels
    /// breaks those rows.
    /// </summary>
    public int level;
    public int point;
    [Refers<RewardGroupDefine>]
    public int freeBox;
    [Refers<RewardGroupDefine>]
    public int specialBox;
    [Refers<PriceDefine>]
    public int price;
    public int specialBoxName;
    [Sprite]
    public string icon = "";
    public int mailID;
    public int noticeMail;
    public int specialBoxMail;
    [Refers<HeroDefine>]
    public int specialboxhero;
}
