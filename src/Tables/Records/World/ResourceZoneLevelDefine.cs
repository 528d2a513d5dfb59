namespace Tables;

/// <summary>Zone level per resource zone.</summary>
public class ResourceZoneLevelDefine
{
    public int id;
    public int zoneLevel;
}
