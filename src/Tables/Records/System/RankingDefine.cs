namespace Tables;

/// <summary>Rankings.</summary>
public class RankingDefine
{
    public int id;
    public int type;
    public int nameID; // text id of the board's name
    public List<int> typeNameID = null!; // two text ids, score column title and own-score format
    public int recordLimit;
    public int showLimit;
    public List<int> level = null!;
    public string icon = "";
    public int l_desID;
}
