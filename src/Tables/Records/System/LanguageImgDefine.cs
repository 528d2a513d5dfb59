namespace Tables;

/// <summary>Localised image names per language (cn, en, jp, tw, idn, kr).</summary>
public class LanguageImgDefine
{
    public int id;
    [Sprite]
    public string cn = "";
    [Sprite]
    public string en = "";
    [Sprite]
    public string jp = "";
    [Sprite]
    public string tw = "";
    [Sprite]
    public string idn = "";
    [Sprite]
    public string kr = "";
}
