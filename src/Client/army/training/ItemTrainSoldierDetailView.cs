/*
 * Fills a panel with seven values and up to three skills of one kind of soldier, and opens a help
 * tip for the one tapped. BindEvent has to run before ShowAttrDetail, as it gives the skill
 * buttons the slots by which their skills are found. ShowAttrDetail keeps the kind in m_kind, from
 * which later taps find the skill again.
 */
using static Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>The panel that describes a kind of soldier. Each value and each skill explains itself on a tap.</summary>
public partial class ItemTrainSoldierDetailView
{
    private const int FirstAttributeTip = 1000, WithBonusText = 180356, WithLossText = 180365;
    private const float TipWidth = 500;

    /// <summary>
    /// Null until the first ShowAttrDetail; SkillIn reads it, so no skill may be looked up earlier.
    /// </summary>
    private TroopDefine m_kind = null!;

    private UI_Model_TrainSoldierAttr_SubView[] Attributes => field ??=
    [
        m_UI_Model_TrainSoldierAttr_1, m_UI_Model_TrainSoldierAttr_2, m_UI_Model_TrainSoldierAttr_3, m_UI_Model_TrainSoldierAttr_4,
        m_UI_Model_TrainSoldierAttr_5, m_UI_Model_TrainSoldierAttr_6, m_UI_Model_TrainSoldierAttr_7,
    ];

    private UI_Model_TrainSoldierSkill_SubView[] Skills => field ??=
        [m_UI_Model_TrainSoldierSkill_1, m_UI_Model_TrainSoldierSkill_2, m_UI_Model_TrainSoldierSkill_3];

    public void ShowAttrDetail(TroopDefine kind)
    {
        // Types count from 1 and the icons from 0.
        ClientUtils.LoadSprite(m_img_army_type_icon_PolygonImage, RS.ArmyTypeIcon[kind.type - 1]);
        m_lbl_desc_name_LanguageText.Set(kind.name);
        m_lbl_desc_content_LanguageText.Set(kind.desc);
        m_btn_outside_GameButton.SetVisible(false);
        // The order binds values, rows and tips together: attack is values[1], stands in the
        // second row and is explained by tip 1001. GetAttrFormat adds a bonus to three of them,
        // looked up by type: type 3 reads the attribute two after the infantry's. The bonus is cut
        // to a whole number, so 150 at 0.25 gives 37, while 2 at 0.25 gives 0 and shows the plain
        // value.
        string[] values =
        [
            TrainProxy.GetAgeStr(kind.age), GetAttrFormat(kind, kind.attack, KExtendBattleAttrTroopAttackInfantry),
            GetAttrFormat(kind, kind.defense, KExtendBattleAttrTroopDefenceInfantry),
            GetAttrFormat(kind, kind.hp, KExtendBattleAttrTroopHpInfantry), $"{kind.speed}", $"{kind.capacity}", $"{kind.power}",
        ];
        Attributes.Fill(values.Length, (row, i) => row.SetNum(values[i]));
        // Has to be set before the loop, since SkillIn reads it; otherwise the buttons would show
        // the skills of the previous kind.
        m_kind = kind;
        foreach (var button in Skills)
        {
            var skill = SkillIn(button.index);
            button.SetVisible(skill != null);
            button.SetSkillIcon(skill?.skillIcon ?? "");
        }
    }

    protected override void BindEvent()
    {
        foreach (var (i, row) in Attributes.Index())
        {
            row.SetTipId(FirstAttributeTip + i);
            row.AddBtnListener(OnDetailAttrTip);
        }

        foreach (var (slot, button) in Skills.Index())
        {
            button.index = slot;
            button.AddBtnListener(OnDetailSkillTip);
        }

        // The text lies on a button that covers the window, so any tap puts it away.
        m_pl_restraint_GameButton.OnClick(() => m_btn_outside_GameButton.SetVisible(true));
        m_btn_outside_GameButton.OnClick(() => m_btn_outside_GameButton.SetVisible(false));
    }

    /// <param name="ofInfantry">The bonus of the first type; those of the others follow it.</param>
    private static string GetAttrFormat(TroopDefine kind, int value, Protomsg.PlayerExtendAttribute ofInfantry) =>
        (int)(Proxy<PlayerAttributeProxy>().GetCityAttribute((int)ofInfantry + kind.type - 1).value * value) is not 0 and var bonus
            ? Text(bonus > 0 ? WithBonusText : WithLossText, value, bonus)
            : $"{value}";

    private static void OnDetailAttrTip(int tipId, SceneObject anchor)
    {
        // An id without a row in the table opens no tip.
        if (Data.Find<HelpTipsDefine>(tipId) is { } tip)
            ShowTip(Text(tip.l_data1), anchor, offset: 23);
    }

    private static void ShowTip(string text, SceneObject anchor, float offset) =>
        HelpTip.CreateTip(text, anchor).SetStyle(HelpTipData.Style.arrowDown).SetOffset(offset).SetWidth(TipWidth).Show();

    private TroopSkillDefine? SkillIn(int slot) => Data.Find<TroopSkillDefine>(SoldierProxy.GetSkillIndex(m_kind, slot));

    private void OnDetailSkillTip(int slot, SceneObject anchor)
    {
        // The skill is looked up again at the tap, so it belongs to the kind shown now. The tip's
        // l_typeID is the frame, and its two data texts are put into it as arguments.
        if (Data.Find<HelpTipsDefine>(SkillIn(slot)?.tipsID ?? 0) is { } tip)
            ShowTip(Text(tip.l_typeID, Text(tip.l_data1), Text(tip.l_data2)), anchor, offset: 30);
    }
}
