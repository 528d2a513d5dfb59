/*
 * Describes goods that a shop's shelves pick up through group.
 */
namespace Tables;

/// <summary>Shop goods.</summary>
public class ShopBasicDefine
{
    public int id;
    [Member("ShopType")]
    public int shop_type;
    /// <summary>
    /// Where shop_type is 1, the value must come first in some commodity_num entry: group 3 is
    /// matched by "3*8".
    /// </summary>
    [Refers<ShopTypeDefine>(nameof(ShopTypeDefine.commodity_num), If = "shop_type=1")]
    public int group;
    [Refers<ItemDefine>]
    public int item;
    [Refers<CurrencyDefine>]
    public int currency_type;
    public int price;
    public int astrict;
    /// <summary>
    /// Only the first entry is a ShopBuyLimitType member; the rule does not cover later entries.
    /// </summary>
    [Member("ShopBuyLimitType", Entry = 0)]
    public List<int> restrict = null!;
    public int appearing_method;
    public int prob;
    public List<int> discount = null!;
    public List<int> discount_weight = null!;
    public List<int> num = null!;
    public List<int> num_weight = null!;
}
