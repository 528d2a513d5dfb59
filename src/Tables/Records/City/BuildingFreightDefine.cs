namespace Tables;

/// <summary>Trading-post values per level.</summary>
public class BuildingFreightDefine
{
    public int ID;
    public int level;
    public int capacity;
    public int tax;
    public int transportSpeedMulti;
}
