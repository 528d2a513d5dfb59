/*
 * Describes the shop whose shelves and refresh prices are lists of "*"-separated pairs.
 */
namespace Tables;

/// <summary>Shops.</summary>
public class ShopTypeDefine
{
    [Among(1)]
    public int id;
    public int exist_time;
    public int cooling_time;
    public int num;
    /// <summary>
    /// The part before "*" must be a group of ShopBasicDefine, which mirrors the rule on that
    /// column.
    /// </summary>
    [Parts("shelf*count")]
    [Refers<ShopBasicDefine>(nameof(ShopBasicDefine.group))]
    public List<string> commodity_num = null!;
    public int refresh;
    public int time;
    [Parts("currency*amount")]
    [Refers<CurrencyDefine>]
    public List<string> refresh_price = null!;
}
