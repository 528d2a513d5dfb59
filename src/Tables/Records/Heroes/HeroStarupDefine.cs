/*
 * Holds what a hero of a given quality gets at each star, found by both values together.
 */
namespace Tables;

/// <summary>Star-up values per hero quality and star.</summary>
public class HeroStarupDefine : IComputedKey
{
    public int ID; // quality × 1000 + star
    public int hero_quality;
    public int starlv;
    public int lv;
    public int starLimit;
    public int exp;
    public int troopsnum_add;
    public int Domineering;
    public int power;
    public int starEffect;
    public int l_starEffectID;
    public int starEffectData;

    /// <summary>
    /// Quality 4 at star 6 gives 4006; starlv has to stay below 1000 to keep qualities apart.
    /// </summary>
    int IComputedKey.Key => (hero_quality * 1000) + starlv;
}
