/*
 * Describes one portrait or frame per row, with group (1 or 2) telling two sets apart within one
 * table.
 */
namespace Tables;

/// <summary>Player portraits and frames.</summary>
public class PlayerHeadDefine
{
    public int id;
    [Among(1, 2)]
    public int group;
    public int l_nameid;
    public int l_decid;
    [Signed]
    public int get;
    public int l_tagid;
    public int initial;
    public int ifshow;
    [Sprite]
    public string icon = "";
}
