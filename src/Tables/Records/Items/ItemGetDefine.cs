namespace Tables;

/// <summary>Ways to get an item.</summary>
public class ItemGetDefine
{
    public int ID;
    public int l_nameID;
    public int l_desID;
    [Sprite]
    public string icon = "";
    [Refers<OpenUiDefine>]
    public int openUi;
}
