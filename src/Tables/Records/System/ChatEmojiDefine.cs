namespace Tables;

/// <summary>Chat emoji.</summary>
public class ChatEmojiDefine
{
    public int ID;
    [Among(1, 2)]
    public int type;
    [Among(1, 2, 3)]
    public int group;
    public string emojiKey = ""; // the emoji's code points in hexadecimal, separated by "_"
    public int l_nameId;
    [Sprite]
    public string imgPath = "";
    [Skeleton]
    public string spine = "";
}
