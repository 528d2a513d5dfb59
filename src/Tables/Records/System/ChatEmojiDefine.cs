namespace Tables;

/// <summary>Chat emoji.</summary>
public class ChatEmojiDefine
{
    public int ID;
    public int type;
    public int group;
    public string emojiKey = ""; // the emoji's code points in hexadecimal, separated by "_"
    public int l_nameId;
    public string imgPath = "";
    public string spine = "";
}
