namespace Tables;

/// <summary>Mail kinds.</summary>
public class MailDefine
{
    public int key;
    public int tab;
    public int group;
    public List<int> l_nameID = null!;
    public int l_subheadingID;
    public int l_mesID;
    public int receiveAuto;
    public int deleteAuto;
    public int l_senderID;
    public List<int> operate = null!;
    public List<int> regulations_operate = null!;
    public int message;
    public List<int> messageName = null!;
    [Colour]
    public string messageNameColor = "";
    public string image = "";
    public string icon = "";
    public string poster = "";
}
