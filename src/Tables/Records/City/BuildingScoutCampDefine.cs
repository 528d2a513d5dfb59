namespace Tables;

/// <summary>Scout-camp values per level.</summary>
public class BuildingScoutCampDefine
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
}
