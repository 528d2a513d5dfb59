namespace Tables;

/// <summary>Commands of the city building menus.</summary>
public class BuildingMenuDataDefine
{
    public int ID;
    public string func = "";
    public int param;
    public int param1; // text id or a jump id
    public int showType1;
    public int showType2;
    public int showType3;
    public int showLevelMin;
    public int showLevelMax;
    public string btnIcon = "";
}
