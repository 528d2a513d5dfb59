namespace Tables;

/// <summary>Rows of the watch-tower window.</summary>
public class CityArrowtowerBuildingDefine
{
    public int rank;
    public int des; // text id of the state name
    public int hp_pct;
    public int protection;
    public int attackPer;
    public string color = "";
}
