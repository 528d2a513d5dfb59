namespace Tables;

/// <summary>Community entrances.</summary>
public class SnsEntranceDefine
{
    public int ID;
    public string name = "";
    public List<int> ActiveLanguage = null!;
    [Text]
    public int nameID; // text id of the caption
    [Refers<HyperLinkDefine>]
    public int hyperlink;
    public int order;
    [Sprite]
    public string icon = "";
}
