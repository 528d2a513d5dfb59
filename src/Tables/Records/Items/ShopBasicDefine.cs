namespace Tables;

/// <summary>Shop goods.</summary>
public class ShopBasicDefine
{
    public int id;
    public int shop_type;
    public int group;
    public int item;
    public int currency_type;
    public int price;
    public int astrict;
    public List<int> restrict = null!;
    public int appearing_method;
    public int prob;
    public List<int> discount = null!;
    public List<int> discount_weight = null!;
    public List<int> num = null!;
    public List<int> num_weight = null!;
}
