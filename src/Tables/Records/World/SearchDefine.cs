namespace Tables;

/// <summary>Search range per search type.</summary>
public class SearchDefine
{
    public int type;
    public int range;
}
