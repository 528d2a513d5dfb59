namespace Tables;

/// <summary>One row per map marker (bookmark) type.</summary>
public class MapMarkerTypeDefine
{
    public int id;
    public int type;
    public int l_nameId;
    public string iconImg = "";
    public string modelId = "";
    public string effectShow = "";
    [Colour]
    public string effectColor = "";
    public string chatMessage = ""; // two text ids joined by "|"
    public int mail;
}
