namespace Tables;

/// <summary>Rows of the watch-tower window.</summary>
[Numbered]
public class CityArrowtowerBuildingDefine
{
    public int rank;
    [Text]
    public int des; // text id of the state name
    public int hp_pct;
    public int protection;
    public int attackPer;
    [Sprite]
    public string color = "";
}
