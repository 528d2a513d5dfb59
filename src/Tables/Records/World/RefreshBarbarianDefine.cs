namespace Tables;

/// <summary>Barbarian refresh weights per type and parameter.</summary>
public class RefreshBarbarianDefine
{
    public int id;
    public int type;
    public int parameter;
    public int kingdom_refresh_id;
    [Parts("level*weight")]
    public List<string> weight = null!;
}
