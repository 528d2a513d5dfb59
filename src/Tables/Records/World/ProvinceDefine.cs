/*
 * Describes a province, to which RefreshBarbarianDefine refers through kingdom_refresh_id.
 */
namespace Tables;

/// <summary>Provinces.</summary>
[Numbered]
public class ProvinceDefine
{
    public int id;
    [Text]
    public int name;
    public int isborn;
    public int reflect;
}
