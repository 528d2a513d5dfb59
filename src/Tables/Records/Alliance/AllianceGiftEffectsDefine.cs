namespace Tables;

/// <summary>Effects of alliance gifts per gift type and item.</summary>
public class AllianceGiftEffectsDefine
{
    public int id;
    [Refers<AllianceGiftTypeDefine>]
    public int gifttype;
    [Refers<ItemDefine>]
    public int itemID;
    [Template]
    public string effects_id = "";
}
