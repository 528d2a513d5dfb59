namespace Tables;

/// <summary>Commands of the city building menus.</summary>
public class BuildingMenuDataDefine
{
    public int ID;
    [KnownToCode("nameof({0})")]
    public string func = "";
    [Text(If = "func=openBuildingUpdataAge")]
    [Refers<OpenUiDefine>(If = "func=openUI")]
    public int param;
    [Text]
    public int param1; // text id or a jump id
    public int showType1;
    public int showType2;
    public int showType3;
    public int showLevelMin;
    public int showLevelMax;
    [Sprite]
    public string btnIcon = "";
}
