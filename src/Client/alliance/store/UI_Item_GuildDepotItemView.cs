/*
 * Fills one row of the depot window's history with its number, the player, the day and what was
 * spent. UI_Win_GuildDepotMediator calls Show for each entry, Describe words the action, and Costs
 * pairs the currencies with their cells. Show sets each cell whether or not something was spent,
 * so nothing of an earlier entry remains.
 */
using Engine.Typography;
using Protomsg;
using static Protomsg.GuildCurrencyType;

namespace Client;

/// <summary>One thing that the alliance's storehouse has paid for.</summary>
public partial class UI_Item_GuildDepotItemView
{
    private const int BuildingText = 732086, ResearchText = 732087;

    /// <summary>
    /// Built on first use and then kept with the view.
    /// </summary>
    private (GuildCurrencyType Currency, UI_Model_ResourcesConsumeInBCB_SubView Cell)[] Costs => field ??=
    [
        (KGuildCurrencyTypeGuildPoint, m_UI_leaguePoints), (KGuildCurrencyTypeFood, m_UI_Food), (KGuildCurrencyTypeWood, m_UI_Wood),
        (KGuildCurrencyTypeStone, m_UI_Stone), (KGuildCurrencyTypeGold, m_UI_Gold),
    ];

    public void Show(int number, GuildStoreActionInfo action)
    {
        m_lbl_num_LanguageText.text = $"{number}";
        m_lbl_name_LanguageText.text = Describe(action);
        m_UI_PlayerHead.LoadPlayerIcon2(action.PlayerHead);
        m_lbl_time_LanguageText.text = Dates.Day(ServerTimeModule.Instance.ConvertToUTCTime(action.Time));
        foreach (var (currency, cell) in Costs)
        {
            // A currency that the action lacks counts as 0, which hides its cell.
            var spent = (long)(action.Resources.FirstOrDefault(resource => resource.Type == (uint)currency)?.Value ?? 0);
            cell.SetVisible(spent > 0);
            cell.m_lbl_languageText_LanguageText.text = $"-{ClientUtils.FormatComma(spent)}";
        }
    }

    /// <summary>
    /// Falls back to the bare name if the kind is another one or its definition is not found. Level
    /// 1 of a technology is looked up for its name, and Param2 goes into the text as it is.
    /// Escaping keeps markup in a player's name from taking effect.
    /// </summary>
    private static string Describe(GuildStoreActionInfo action)
    {
        var name = RichText.Escape(action.PlayerName);
        return action.Type switch
        {
            GuildActionType.KGuildActionTypeSearch
                when Proxy<AllianceResarchProxy>().GetTechnologyByLevel((int)action.Param, 1) is { } technology =>
                Text(ResearchText, name, Text(technology.l_nameID), action.Param2),
            GuildActionType.KGuildActionTypeBuild when Data.Find<AllianceBuildingTypeDefine>((int)action.Param) is { } building =>
                Text(BuildingText, name, Text(building.l_nameId)),
            _ => name,
        };
    }
}
