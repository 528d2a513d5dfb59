namespace Tables;

/// <summary>Effects of alliance gifts per gift type and item.</summary>
public class AllianceGiftEffectsDefine
{
    public int id;
    public int gifttype;
    public int itemID;
    public string effects_id = "";
}
