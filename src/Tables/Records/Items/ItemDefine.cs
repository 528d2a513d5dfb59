namespace Tables;

/// <summary>One row per item.</summary>
public class ItemDefine
{
    public int item_id;
    public List<string> name = null!; // text id followed by its format arguments, turned into text by the localisation service
    public List<string> l_tipsID = null!;
    public int tab;
    public List<string> l_typeDes = null!;
    public int priority;
    public int level;
    // the first entry a text id, the rest format arguments, turned into text by LanguageUtils.getTextFormat
    public List<string> description = null!;
    public int maxstack_num;
    public int maxstack_use;
    public List<int> limit_use_lv = null!;
    public int is_use;
    public int l_buttonDes;
    public int type;
    public int subType;
    public List<int> data1 = null!;
    public List<int> data2 = null!;
    public int use_reveal;
    public string icon = "";
    public int icon_time_show;
    public int icon_time_show_value;
    public string icon_season_sign = "";
    public int season_type;
    public int basic_resource;
    public List<int> item_from = null!;
    public int price_gem;
    public int price_food;
    public int price_wood;
    public int price_stone;
    public int price_gold;
    public string role_head = "";
    public int redDotPrompt;
    public int typeGroup;
}
