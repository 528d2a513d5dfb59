namespace Tables;

/// <summary>Chat channels.</summary>
public class ChatChannelDefine
{
    public int ID;
    public int saveNum;
    public int saveStorageNum;
    public int timeInterval;
    public int lvLimit;
    public string icon = "";
    public int IsHeadOpen;
    public int IsChatOpen;
}
