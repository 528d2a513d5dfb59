/*
 * Lays out a successful scout's report: title, text, target, resources, armies and watch tower.
 * Refresh reads the body once, takes the city's extra data from it if the target is a city, and
 * hands both to one method for each section. Each section sets its own visibility from the
 * target's type and the two levels of the report. The levels are first turned into
 * ArmySumShowLevel for the army panels, which decide by it between no number, an estimate and the
 * exact count.
 */
using Protocol;
using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>
/// What a scout has seen. The report's trace level says how much it tells of the target's own army and goods, its camouflage level how much
/// of those who help there.
/// </summary>
public partial class UI_Item_MailType16_SubView : IMailBody
{
    private const int ResourcesTipText = 550124, TowerHealthText = 570109, TowerNameText = 550133;
    private const float TipOffset = 23, TipWidth = 500;
    private const uint KnowsResources = 1, KnowsTower = 4, KnowsRally = 3;

    /// <summary>
    /// The order matters: RefreshRes pairs these one by one with the four resource cells.
    /// </summary>
    private static readonly EnumCurrencyType[] s_resources =
        [EnumCurrencyType.food, EnumCurrencyType.wood, EnumCurrencyType.stone, EnumCurrencyType.gold];

    /// <summary>
    /// Expects at least one mail and shows the first. If its body is missing or of another type, an
    /// empty report stands in, so that the sections still run and overwrite what an earlier mail
    /// left, while the target's panel is hidden.
    /// </summary>
    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        m_UI_Item_MailTitle.Refresh(kind, mails[0]);
        m_lbl_Content_LanguageText.text = MailTexts.BodyOf(mails[0], kind);
        var seen = MailBody.Of(mails[0]).content as ScoutMailContent;
        var report = seen ?? new();
        var city = report.EntityType == KEntityTypeCastle ? report.Extra.Read<ScoutExtraCastle>() : null;
        m_pl_player_message.SetVisible(seen != null);
        m_pl_player_message.Refresh(report, city?.CityWallHp);
        RefreshRes(report, city);
        RefreshArmies(report, city);
        RefreshGuardTower(report, city);
    }

    /// <summary>
    /// The texts of the tip are looked up at the click, not when the button is bound.
    /// </summary>
    protected override void BindEvent() => m_pl_resources_title.m_btn_info_GameButton.OnClick(() =>
        HelpTip.CreateTip(Text(ResourcesTipText), m_pl_resources_title.m_btn_info_GameButton.Object).SetStyle(HelpTipData.Style.arrowUp)
            .SetOffset(TipOffset).SetWidth(TipWidth).Show());

    /// <summary>
    /// Zero counts as Level1, and from 4 upwards the exact number is shown.
    /// </summary>
    private static ArmySumShowLevel LevelOfTrace(uint level) => level switch
    {
        <= 1 => ArmySumShowLevel.Level1,
        2 => ArmySumShowLevel.Level2,
        3 => ArmySumShowLevel.Level3,
        _ => ArmySumShowLevel.Level4,
    };

    /// <summary>
    /// There is no Level2 here: 2 and 3 both give Level3, so the kinds of soldiers appear together
    /// with the first estimate.
    /// </summary>
    private static ArmySumShowLevel LevelOfCamouflage(uint level) => level switch
    {
        <= 1 => ArmySumShowLevel.Level1,
        <= 3 => ArmySumShowLevel.Level3,
        _ => ArmySumShowLevel.Level4,
    };

    private void RefreshRes(ScoutMailContent report, ScoutExtraCastle? city)
    {
        m_pl_resources.SetVisible(report.EntityType == KEntityTypeCastle && report.TraceLevel >= KnowsResources);
        var goods = city?.Resource?.Res ?? [];
        UI_Model_ArmyTrainRes_SubView[] cells =
        [
            m_UI_Model_ResCost.m_UI_Model_ArmyTrainRes_1, m_UI_Model_ResCost.m_UI_Model_ArmyTrainRes_2,
            m_UI_Model_ResCost.m_UI_Model_ArmyTrainRes_3, m_UI_Model_ResCost.m_UI_Model_ArmyTrainRes_4,
        ];
        foreach (var (cell, currency) in cells.Zip(s_resources))
        {
            // If a currency is listed twice, the last entry counts. A missing one shows a dash,
            // which sets it apart from a reported 0.
            var found = goods.LastOrDefault(each => each.SubType == (uint)currency);
            cell.m_lbl_resCost_num_LanguageText.text = found == null ? "-" : HotfixUtil.CurrencyFormatByLanguage((long)found.Value);
        }
    }

    private void RefreshArmies(ScoutMailContent report, ScoutExtraCastle? city)
    {
        var (isCity, isRally) = (report.EntityType == KEntityTypeCastle, report.EntityType == KEntityTypeGuildMarch);
        var (own, helpers) = (LevelOfTrace(report.TraceLevel), LevelOfCamouflage(report.CamouflageLevel));
        var showsSkills = report.CamouflageLevel > 0;
        // A rally's soldiers belong in the rally panel below, so this one is hidden for it, though
        // still filled.
        m_pl_troops.SetVisible(report.EntityType != KEntityTypeNone && !isRally);
        m_pl_troops.RefreshTroops(report.ArmyData, own, showsSkills);
        m_pl_reinforce.SetVisible(isCity);
        m_pl_reinforce.RefreshReinforce(city?.March, helpers);
        m_pl_mass.SetVisible(isRally || (isCity && report.CamouflageLevel >= KnowsRally));
        // For a rally the report's main army goes here, graded by the camouflage level instead of
        // the trace level. For a city it is the rally found in the extra data, visible from
        // camouflage level 3.
        m_pl_mass.RefreshMass(isRally ? report.ArmyData : city?.GuildMarch, helpers, showsSkills, report.Owner ?? new());
    }

    private void RefreshGuardTower(ScoutMailContent report, ScoutExtraCastle? city)
    {
        m_pl_tower.SetVisible(city != null && report.TraceLevel >= KnowsTower);
        // The panel has just been hidden, so its old texts can stay.
        if (city == null)
            return;

        var level = (int)city.WatchTowerLvl;

        // Watch towers are listed among the soldiers.
        var strength = (long)(report.ArmyData?.Troops.FirstOrDefault(kind => TroopCount.TroopIsTower(kind.TroopId))?.TroopUints ?? 0);
        m_lbl_towername_LanguageText.Set(TowerNameText, level);
        m_lbl_towerhp_LanguageText.Set(TowerHealthText, ClientUtils.FormatComma(strength),
            ClientUtils.FormatComma(Data.Find<CityArrowtowerLvDefine>(level)?.troops ?? 0));
        // Picks the last age whose town level the target has reached, which relies on the table
        // being in ascending order. With ages from levels 1, 10 and 20, a target of level 15 gets
        // the picture of the second. If none is reached, the sprite stays as it was.
        if (Data.All<CityAgeSizeDefine>().TakeWhile(age => age.townLevel <= report.Level).LastOrDefault() is { } age)
            ClientUtils.LoadSprite(m_img_tower_PolygonImage, age.towerMail);
    }
}
