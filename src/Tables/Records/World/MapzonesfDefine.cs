namespace Tables;

/// <summary>Zone order of map zones.</summary>
public class MapzonesfDefine
{
    public int id;
    public int zoneOrder;
}
