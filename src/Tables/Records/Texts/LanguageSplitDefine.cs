namespace Tables;

/// <summary>A text of the current language.</summary>
public class LanguageSplitDefine
{
    public int id { get; set; }
    public string SplitValue = "";
}
