namespace Tables;

/// <summary>Hero level values per quality and level.</summary>
public class HeroUpDefine : IComputedKey
{
    public int ID; // a hero of quality q at level L uses row q × 10000 + L − 1 for its current level and q × 10000 + L for the next one
    public int hero_quality;
    public int lv;
    public int exp;
    public int troopsnum;
    public int power;
    public int starlv;
    public int Domineering;
    public int starEffectData;

    int IComputedKey.Key => (hero_quality * 10_000) + lv - 1;
}
