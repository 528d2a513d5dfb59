namespace Tables;

/// <summary>Alliance depot limits and conversion per type.</summary>
public class AllianceDepotDefine
{
    public int type;
    public int limit;
    public int conversion;
    public string name = "";
    public string icon = "";
}
