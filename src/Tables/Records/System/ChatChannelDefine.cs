/*
 * Describes chat channels, to which ChatShareDefine.chatChannel refers by key.
 */
namespace Tables;

/// <summary>Chat channels.</summary>
public class ChatChannelDefine
{
    /// <summary>
    /// Must be a ChatType member, so a new row needs one too.
    /// </summary>
    [Member("ChatType")]
    public int ID;
    public int saveNum;
    public int saveStorageNum;
    public int timeInterval;
    public int lvLimit;
    [Sprite]
    public string icon = "";
    public int IsHeadOpen;
    public int IsChatOpen;
}
