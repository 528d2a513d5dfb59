namespace Tables;

/// <summary>Watch-tower values per tower level.</summary>
public class CityArrowtowerLvDefine
{
    public int level;
    public int attack;
    public int troops;
    public int troop_id;
    public string towerHead = "";
    public int Domineering;
}
