/*
 * Describes each item, with its texts, limits, use and prices. The type column decides how subType
 * is read, and data1 depends on type, subType and is_use, so these columns have to be changed
 * together. Equipment, hero, price and reward data elsewhere refer to items by these ids.
 */
namespace Tables;

/// <summary>One row per item.</summary>
public class ItemDefine
{
    public int item_id;
    [Text(Entry = 0)]
    public List<string> name = null!; // text id followed by its format arguments, turned into text by the localisation service
    public List<string> l_tipsID = null!;
    [Member("BagItemType")]
    public int tab;
    public List<string> l_typeDes = null!;
    public int priority;
    public int level;
    // the first entry a text id, the rest format arguments, turned into text by LanguageUtils.getTextFormat
    [Text(Entry = 0)]
    public List<string> description = null!;
    public int maxstack_num;
    public int maxstack_use;
    public List<int> limit_use_lv = null!;
    [Among(1, 2, 3)]
    public int is_use;
    public int l_buttonDes;
    [Member("ItemType")]
    public int type;
    /// <summary>
    /// Type 1 makes this a currency, type 2 a value from 1 to 3, type 3 a speed-up kind and type 5
    /// an item function. The pattern for type 5 skips exactly 50, while 5, 150 and 500 still match.
    /// </summary>
    [Refers<CurrencyDefine>(If = "type=1")]
    [Among(1, 2, 3, If = "type=2")]
    [Among<EnumSpeedUpType>(If = "type=3")]
    [Member("ItemFunctionSubType", If = "type=5", Like = "^(?!50$).*")]
    public int subType;
    /// <summary>
    /// What the ids mean depends on other columns: type 2 holds reward groups, type 4 statuses, and
    /// type 5 with subType 10 WorldBarbarianDefine rows. The rule for is_use=3 does not look at
    /// type, so check it separately.
    /// </summary>
    [Refers<RewardGroupDefine>(If = "type=2")]
    [Refers<NormalStatusDefine>(If = "type=4")]
    [Refers<WorldBarbarianDefine>(If = "type=5 subType=10")]
    [Refers<HeroDefine>(If = "type=7 subType=401,402,403,404")]
    [Refers<OpenUiDefine>(If = "is_use=3")]
    [Among(1, 2, 3, If = "type=5 subType=3")]
    public List<int> data1 = null!;
    public List<int> data2 = null!;
    public int use_reveal;
    [Sprite]
    public string icon = "";
    [Among(1, 2, 3, 4)]
    public int icon_time_show;
    public int icon_time_show_value;
    public string icon_season_sign = "";
    public int season_type;
    public int basic_resource;
    [Refers<ItemGetDefine>]
    public List<int> item_from = null!;
    public int price_gem;
    public int price_food;
    public int price_wood;
    public int price_stone;
    public int price_gold;
    public string role_head = "";
    public int redDotPrompt;
    [Member("EquipItemType")]
    public int typeGroup;
}
