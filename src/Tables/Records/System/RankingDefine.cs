namespace Tables;

/// <summary>Rankings.</summary>
public class RankingDefine
{
    public int id;
    [Among(1, 2, 3, 4)]
    public int type;
    [Text]
    public int nameID; // text id of the board's name
    [Text]
    public List<int> typeNameID = null!; // two text ids, score column title and own-score format
    public int recordLimit;
    public int showLimit;
    public List<int> level = null!;
    [Sprite]
    public string icon = "";
    public int l_desID;
}
