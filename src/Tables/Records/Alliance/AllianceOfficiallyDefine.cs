namespace Tables;

/// <summary>Alliance officers.</summary>
public class AllianceOfficiallyDefine
{
    public int id;
    public int l_officiallyID;
    public int l_desID;
    public List<int> l_addDesID = null!; // text id followed by the numbers put into it
    public List<string> addData = null!; // attribute id and an amount joined by "*"
    public string icon = "";
}
