/*
 * Describes one chapter task per row and carries column rules that the daily, side and milestone
 * tasks borrow through SameAs. A new type that puts an id into param1 or param2 needs its number
 * in the If lists here.
 */
namespace Tables;

/// <summary>Main (chapter) tasks.</summary>
public class TaskMainDefine
{
    public int id;
    public int l_nameId;
    public int l_desc;
    [Member("EnumTaskType")]
    public int type;
    /// <summary>
    /// The type selects at most one of these rules: 6 makes param1 a science id, 8 a city building,
    /// 11 a currency. A type in none of the lists leaves it unchecked.
    /// </summary>
    [Refers<WorldBarbarianDefine>(nameof(WorldBarbarianDefine.level), If = "type=1,21,1011,1026")]
    [Refers<ScienceDefine>(nameof(ScienceDefine.id), If = "type=6")]
    [Refers<CityBuildingDefine>(If = "type=8,13,1013,1044,1045")]
    [Among(1, 2, 3, 4, If = "type=9,10")]
    [Refers<CurrencyDefine>(If = "type=11,1024,1025,1047,1055")]
    [Refers<HeroUpDefine>(nameof(HeroUpDefine.lv), If = "type=17")]
    [Refers<HeroStarupDefine>(nameof(HeroStarupDefine.starlv), If = "type=19")]
    [Refers<ItemDefine>(nameof(ItemDefine.type), If = "type=32")]
    public int param1;
    /// <summary>
    /// A building level for the types that name a building in param1, except 1044.
    /// </summary>
    [Refers<CityBuildingLevelDefine>(nameof(CityBuildingLevelDefine.level), If = "type=8,13,1013,1045")]
    public int param2;
    public int param3;
    public int require;
    /// <summary>
    /// An entry 2*15 ties reward group 15 to civilisation 2.
    /// </summary>
    [Parts("civilisation*group")]
    [Refers<ChooseInfluenceDefine>]
    [Refers<RewardGroupDefine>(Part = 1)]
    public List<string> civilizationRewardGroup = null!;
    [Refers<RewardGroupDefine>]
    public int rewardGroup;
    [Sprite]
    public string iconImg = "";
}
