namespace Tables;

/// <summary>Star experience items by rarity group.</summary>
public class HeroStarExpDefine
{
    public int ID;
    public int rareGroup;
    public int itemID;
    public int exp;
    public int lucky;
    public int sure;
}
