namespace Tables;

/// <summary>Localised server names per language (cn, en, jp, tw).</summary>
public class LanguageServerDefine
{
    public int id;
    public string cn = "";
    public string en = "";
    public string jp = "";
    public string tw = "";
}
