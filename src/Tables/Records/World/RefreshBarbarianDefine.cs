/*
 * Weights barbarian levels for one type, parameter and province.
 */
namespace Tables;

/// <summary>Barbarian refresh weights per type and parameter.</summary>
public class RefreshBarbarianDefine
{
    public int id;
    public int type;
    public int parameter;
    [Refers<ProvinceDefine>]
    public int kingdom_refresh_id;
    /// <summary>
    /// An entry "5*30" gives level 5 a weight of 30.
    /// </summary>
    [Parts("level*weight")]
    [Refers<WorldBarbarianDefine>(nameof(WorldBarbarianDefine.level))]
    public List<string> weight = null!;
}
