namespace SprotoTemp;

/// <summary>A building of a city as plain data. It is no record: it has no tags and is never encoded.</summary>
public sealed class CityBuildInfoTemp
{
    public const string HomeBuildInfoChange = "HomeBuildInfoChange";

    public long buildingId;
    public long type;
    public long level;
    public bool isupgrade;
    public long timeStamp;
    public long posx;
    public long posy;
    public string? modelId;
}
