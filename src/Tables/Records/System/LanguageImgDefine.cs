namespace Tables;

/// <summary>Localised image names per language (cn, en, jp, tw, idn, kr).</summary>
public class LanguageImgDefine
{
    public int id;
    public string cn = "";
    public string en = "";
    public string jp = "";
    public string tw = "";
    public string idn = "";
    public string kr = "";
}
