namespace Tables;

/// <summary>Search range per search type.</summary>
public class SearchDefine
{
    [Member("MapSearchType")]
    public int type;
    public int range;
}
