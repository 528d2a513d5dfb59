namespace Tables;

/// <summary>Chat share kinds.</summary>
public class ChatShareDefine
{
    public int ID;
    public int l_titleID;
    public int l_desID;
    public int chatShow; // text id used as the format of the share message's one-line text
    public string iconID = "";
    [Colour]
    public string color = "";
    public List<int> chatChannel = null!;
}
