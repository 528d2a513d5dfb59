namespace Tables;

/// <summary>Community entrances.</summary>
public class SnsEntranceDefine
{
    public int ID;
    public string name = "";
    public List<int> ActiveLanguage = null!;
    public int nameID; // text id of the caption
    public int hyperlink;
    public int order;
    public string icon = "";
}
