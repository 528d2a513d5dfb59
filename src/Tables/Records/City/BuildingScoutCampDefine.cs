/*
 * Gives the scout camp its speed, scout number, view and two costs by level; the level, not ID, is
 * the key.
 */
namespace Tables;

/// <summary>Scout-camp values per level.</summary>
[Numbered]
public class BuildingScoutCampDefine : IComputedKey
{
    public int ID;
    public int level;
    public int scoutspeedmulti;
    public int scoutnumber;
    public int scoutview;
    public int costcurrencytype1;
    public int number1;
    public int costcurrencytype2;
    public int number2;

    int IComputedKey.Key => level;
}
