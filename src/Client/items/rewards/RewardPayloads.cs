namespace Client;

/// <summary>The payload of a reward of currency.</summary>
public sealed class RewardCurrencyData
{
    public int ID;
    public int l_desID;
    public string iconID = "";
    public CurrencyDefine? currencyDefine;
}

/// <summary>The payload of a reward of items.</summary>
public sealed class RewardItemData
{
    public int ID;
    public List<string>? l_nameID;
    public List<string>? l_tipsID;
    public string itemIcon = "";
    public int quality;
    public string qualityIcon = "";
    public int l_topID;
    public int topData;

    /// <summary>The label in the icon's corner; empty for an item without one.</summary>
    public string topFormat = "";

    public string descFormat = "";
    public ItemDefine? itemDefine;
}

/// <summary>The payload of a reward of troops.</summary>
public sealed class RewardSoldierData
{
    public int ID;
    public int l_desID;
    public string icon = "";
    public TroopDefine? armsDefine;
}

/// <summary>The payload of a gift for the alliance.</summary>
public sealed class RewardAllianceGift
{
    public int ID;
    public string iconImg = "";
    public int l_desc;
}

/// <summary>The payload of a hero as a reward.</summary>
public sealed class RewardHeroData
{
    public int ID;
    public string iconImg = "";
    public HeroDefine? HeroDefine;
}
