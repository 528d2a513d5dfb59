namespace Tables;

/// <summary>Chat share kinds.</summary>
public class ChatShareDefine
{
    [Member("EnumChatShareDetailType")]
    public int ID;
    public int l_titleID;
    public int l_desID;
    [Text]
    public int chatShow; // text id used as the format of the share message's one-line text
    [Sprite]
    public string iconID = "";
    [Colour]
    public string color = "";
    [Refers<ChatChannelDefine>]
    public List<int> chatChannel = null!;
}
