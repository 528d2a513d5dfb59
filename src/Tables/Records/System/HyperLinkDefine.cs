namespace Tables;

/// <summary>Localised hyperlinks per language with a comment text.</summary>
public class HyperLinkDefine
{
    public int ID;
    public int l_comment;
    public string cn = "";
    public string en = "";
    public string jp = "";
    public string tw = "";
    public string idn = "";
    public string kr = "";
}
