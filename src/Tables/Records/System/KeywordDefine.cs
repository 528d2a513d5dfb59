namespace Tables;

/// <summary>Keywords (one text column).</summary>
public class KeywordDefine
{
    public string ID = ""; // The loader keys rows by their row number, since the first column is not a number
}
