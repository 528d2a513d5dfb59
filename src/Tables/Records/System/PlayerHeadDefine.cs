namespace Tables;

/// <summary>Player portraits and frames.</summary>
public class PlayerHeadDefine
{
    public int id;
    public int group;
    public int l_nameid;
    public int l_decid;
    public int get;
    public int l_tagid;
    public int initial;
    public int ifshow;
    public string icon = "";
}
