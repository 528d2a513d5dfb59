namespace Tables;

/// <summary>Alliance officers.</summary>
public class AllianceOfficiallyDefine
{
    [Member("GuildOfficial")]
    public int id;
    public int l_officiallyID;
    public int l_desID;
    [Text(Entry = 0)]
    public List<int> l_addDesID = null!; // text id followed by the numbers put into it
    [Parts("attribute*amount")]
    [Refers<BuffTypeDefine>]
    [Signed]
    public List<string> addData = null!;
    [Sprite]
    public string icon = "";
}
