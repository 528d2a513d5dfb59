namespace Tables;

/// <summary>Filtered names (one text column).</summary>
public class NamefilterDefine
{
    public string ID = ""; // Rows keyed by row number, as for KeywordDefine
}
