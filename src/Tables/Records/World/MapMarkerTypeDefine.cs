namespace Tables;

/// <summary>One row per map marker (bookmark) type.</summary>
public class MapMarkerTypeDefine
{
    public int id;
    [Among(1, 2)]
    public int type;
    public int l_nameId;
    [Sprite]
    public string iconImg = "";
    [Template]
    public string modelId = "";
    [Template]
    public string effectShow = "";
    [Colour]
    public string effectColor = "";
    [Text]
    public string chatMessage = ""; // two text ids joined by "|"
    [Refers<MailDefine>]
    public int mail;
}
