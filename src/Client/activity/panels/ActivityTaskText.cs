/*
 * Words a task's goal by choosing, for its condition, which parameters go into the text and in
 * what form. The amount to reach is the last parameter but the first argument; those before it are
 * numbers shown as they are or ids turned into names. The cases are tried from the top, so the
 * general ones at the end catch only conditions not named before.
 */
using static Protomsg.TaskConditionType;

namespace Client;

/// <summary>Words a task's goal. What its parameters mean depends on what it counts.</summary>
internal static class ActivityTaskText
{
    private const int SilverChest = 760032, GoldenChest = 760033;

    private static readonly int[] s_shops = [762259, 180020, 180019, 800116];
    /// <summary>
    /// Indexed by the parameter. The 0 at the front marks an index without a text.
    /// </summary>
    private static readonly int[] s_heroQualities = [0, 300006, 760012, 760003, 760002, 760001];

    public static string Describe(ActivityTaskDefine task)
    {
        // At least one parameter is needed. [10] gives goal 10 and first 0, while [3, 10] gives
        // goal 10 and first 3.
        var (goal, first) = (ClientUtils.FormatComma(task.param[^1]), task.param.Count > 1 ? task.param[0] : 0);
        // With two parameters this is the goal again, which is why the general case below asks for
        // more than two before it uses it.
        var second = task.param.ElementAtOrDefault(1);
        // For KTaskConditionSessionKillBarbarians, [5, 5, 100] shortens to 100 and 5, while [3, 5,
        // 100] gives 100, 3 and 5.
        object[] arguments = (Protomsg.TaskConditionType)task.condition switch
        {
            KTaskConditionBuildingLevel or KTaskConditionSessionBuildingUpTypeTimes or KTaskConditionSessionBuildingUpgradeTimes
                or KTaskConditionSessionCreateBuilding => [goal, Building(first)],
            KTaskConditionSessionBuildingUpTypesLevel => first == 0 ? [goal] : [goal, Building(first)],
            KTaskConditionBuildingTypeLevelCount => [goal, second, Building(first)],
            KTaskConditionRecruitTimes => [goal, Text(first == 1 ? GoldenChest : SilverChest)],
            KTaskConditionSessionKillBarbarians => task.param.Count == 1 ? [goal] : first == second ? [goal, first] : [goal, first, second],
            KTaskConditionSessionCityCollectCount or KTaskConditionSessionAllCollectCounts =>
                first == 0 ? [goal] : [goal, Text(Data.Get<CurrencyDefine>(first).l_desID)],
            KTaskConditionSessionShopBuyTimes => [goal, OneOf(s_shops, first)],
            KTaskConditionSessionGotHeroTimes => first == 0 ? [goal] : [goal, OneOf(s_heroQualities, first)],
            KTaskConditionSessionAssistBuildGuildBuilding => [goal, Text(Data.Get<AllianceBuildingTypeDefine>(first).l_nameId)],
            _ when task.param.Count > 2 && second != 0 => [goal, ClientUtils.FormatComma(first), ClientUtils.FormatComma(second)],
            _ when task.param.Count > 1 && first != 0 => [goal, ClientUtils.FormatComma(first)],
            _ => [goal],
        };
        return Text(task.desc, arguments);
    }

    /// <summary>
    /// Type 0 has no row to look up; the empty string keeps the argument's place in the text.
    /// </summary>
    private static string Building(int type) => type == 0 ? "" : Text(Data.Get<CityBuildingDefine>(type).l_nameId);

    /// <summary>
    /// An index outside the list yields 0 and is treated like an entry of 0: s_shops at 1 gives
    /// text 180020, at 4 an empty string.
    /// </summary>
    private static string OneOf(int[] texts, int index) => texts.ElementAtOrDefault(index) is var text and not 0 ? Text(text) : "";
}
