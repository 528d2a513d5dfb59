/*
 * Shows scout reports in their real view and reads back which sections are visible and what they
 * say. One test runs through targets and trace levels with the same army, and the other covers an
 * army that consists of towers. Show builds the mail and fills the view, and the Text helpers turn
 * a hidden section into an empty string, so one comparison covers both visibility and content.
 */
using Google.Protobuf.WellKnownTypes;
using Protomsg;
using static Protomsg.EntityType;

namespace Client.Tests;

public sealed class ScoutReportTests : PlayerTest
{
    private const uint Footman = 10101, Tower = 30501;

    /// <summary>What is shown: goods, troops, their kinds, reinforcements, the rally and the tower; "" for what is hidden.</summary>
    [Theory]
    [InlineData(KEntityTypeCastle, 0, 0, "", "Unknown", false, "Unknown", "", "")]
    [InlineData(KEntityTypeCastle, 1, 2, "-", "Unknown", false, "About 40", "", "")]
    [InlineData(KEntityTypeCastle, 2, 3, "-", "About 1,500", false, "About 40", "About 70", "")]
    [InlineData(KEntityTypeCastle, 3, 4, "-", "About 1,500", true, "40", "70", "")]
    [InlineData(KEntityTypeCastle, 9, 9, "-", "1,467", true, "40", "70", "Tower health: 600/520")]
    [InlineData(KEntityTypeGuildMarch, 5, 1, "", "", false, "", "Unknown", "")]
    [InlineData(KEntityTypeCollect, 3, 3, "", "About 1,500", true, "", "", "")]
    public void A_report_tells_as_much_as_its_levels_allow(
        EntityType target, uint trace, uint camouflage, string food, string troops, bool kinds, string helpers, string rally, string tower)
    {
        // The same data serves each row, so the differences come from target and levels. For the
        // castle, trace 1 gives rounded helpers, 2 adds rounded troops and the rally, and 3 adds
        // the kinds and exact helpers. At 9 the troops are exact too: 1,467 instead of about
        // 1,500. The 600 units of the tower are left out of that number and appear as the tower's
        // health.
        var body = Show(new ScoutMailContent
        {
            EntityType = target, TraceLevel = trace, CamouflageLevel = camouflage, Level = 1, Owner = new() { PlayerName = "Maud" },
            ArmyData = Army((Footman, 1467), (Tower, 600)),
            Extra = Any.Pack(new ScoutExtraCastle
            {
                March = Army((Footman, 40)), GuildMarch = Army((Footman, 70)), WatchTowerLvl = 2,
                Resource = new() { Res = { new Resource { SubType = (uint)EnumCurrencyType.gold, Value = 900 } } },
            }),
        });

        // The report carries only gold, so this label shows a dash once the section is visible.
        Assert.Equal(food, Text(body.m_pl_resources, body.m_UI_Model_ResCost.m_UI_Model_ArmyTrainRes_1.m_lbl_resCost_num_LanguageText));
        Assert.Equal(troops, Text(body.m_pl_troops));
        Assert.Equal(kinds, body.m_pl_troops.m_UI_Item_SoldierHead.gameObject.ActiveInHierarchy);
        Assert.Equal(helpers, Text(body.m_pl_reinforce));
        Assert.Equal(rally, Text(body.m_pl_mass));
        Assert.Equal(tower, Text(body.m_pl_tower, body.m_lbl_towerhp_LanguageText));
    }

    [Fact]
    public void An_army_of_towers_alone_is_none()
    {
        // Tower units are not counted as troops, so the section says that there are none and does
        // not show 600.
        var body = Show(new ScoutMailContent { EntityType = KEntityTypeCastle, TraceLevel = 5, ArmyData = Army((Tower, 600)) });
        Assert.Equal("None", Text(body.m_pl_troops));
    }

    private static ScoutArmyData Army(params (uint Kind, uint Count)[] troops) =>
        new() { Troops = { troops.Select(each => new Protomsg.TroopData { TroopId = each.Kind, TroopUints = each.Count }) } };

    private static string Text(UI_Item_MailType16Army_SubView army) =>
        army.gameObject.ActiveInHierarchy ? army.m_pl_title.m_lbl_num_LanguageText.text : "";

    /// <summary>
    /// Visibility is asked of the whole hierarchy, as a label can be active itself under a hidden
    /// parent.
    /// </summary>
    private static string Text(Engine.UI.RectTransform section, LanguageText label) => section.Object.ActiveInHierarchy ? label.text : "";

    private static UI_Item_MailType16_SubView Show(ScoutMailContent report)
    {
        var body = Assets.Instantiate(UI_Item_MailType16_SubView.VIEW_NAME).ViewAs<UI_Item_MailType16_SubView>();
        // The mail type stays the same for each target; what differs is the entity type within the
        // body.
        var mail = new EmailInfo(new MailInfo { Id = 1, MailType = (uint)MailType.KMailScoutCastle, Content = Any.Pack(report) });
        body.Refresh(EmailProxy.GetMailDefine(mail)!, [mail]);
        return body;
    }
}
