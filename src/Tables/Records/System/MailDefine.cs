/*
 * Describes one mail kind per row, to which battle, newcomer, marker and resource tables refer.
 */
namespace Tables;

/// <summary>Mail kinds.</summary>
public class MailDefine
{
    /// <summary>
    /// The pattern matches any key except 200000 to 200099: 200015 fails it, while 2000150 has a
    /// digit more and passes.
    /// </summary>
    [Member("MailType", Like = "^(?!2000[0-9]{2}$).*")]
    public int key;
    [Member("EmailType")]
    public int tab;
    [Member("MailGroup")]
    public int group;
    public List<int> l_nameID = null!;
    public int l_subheadingID;
    public int l_mesID;
    public int receiveAuto;
    public int deleteAuto;
    public int l_senderID;
    [Among(1, 2, 3, 4, 5)]
    public List<int> operate = null!;
    [Among(1, 2)]
    public List<int> regulations_operate = null!;
    [Text]
    public int message;
    [Text]
    public List<int> messageName = null!;
    [Colour]
    public string messageNameColor = "";
    public string image = "";
    [Sprite]
    public string icon = "";
    [Sprite]
    public string poster = "";
}
