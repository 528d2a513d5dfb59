namespace Tables;

/// <summary>Reserved names (one text column).</summary>
public class NameonlyDefine
{
    public string ID = ""; // Rows keyed by row number, as for KeywordDefine
}
