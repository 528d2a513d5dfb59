namespace Tables;

/// <summary>Star experience items by rarity group.</summary>
public class HeroStarExpDefine
{
    public int ID;
    [Refers<HeroDefine>(nameof(HeroDefine.hero_quality))]
    public int rareGroup;
    [Refers<ItemDefine>]
    public int itemID;
    public int exp;
    public int lucky;
    public int sure;
}
