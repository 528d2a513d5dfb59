namespace Tables;

/// <summary>Alliance officers.</summary>
public class AllianceOfficiallyDefine
{
    public int id;
    public int l_officiallyID;
    public int l_desID;
    public List<int> l_addDesID = null!; // text id followed by the numbers put into it
    [Parts("attribute*amount")]
    public List<string> addData = null!;
    public string icon = "";
}
