using static Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>The panel that describes a kind of soldier. Each value and each skill explains itself on a tap.</summary>
public partial class ItemTrainSoldierDetailView
{
    private const int FirstAttributeTip = 1000, WithBonusText = 180356;
    private const float TipWidth = 500;

    private UI_Model_TrainSoldierAttr_SubView[] Attributes => field ??=
    [
        m_UI_Model_TrainSoldierAttr_1, m_UI_Model_TrainSoldierAttr_2, m_UI_Model_TrainSoldierAttr_3, m_UI_Model_TrainSoldierAttr_4,
        m_UI_Model_TrainSoldierAttr_5, m_UI_Model_TrainSoldierAttr_6, m_UI_Model_TrainSoldierAttr_7,
    ];

    private UI_Model_TrainSoldierSkill_SubView[] Skills => field ??=
        [m_UI_Model_TrainSoldierSkill_1, m_UI_Model_TrainSoldierSkill_2, m_UI_Model_TrainSoldierSkill_3];

    public void ShowAttrDetail(TroopDefine kind)
    {
        ClientUtils.LoadSprite(m_img_army_type_icon_PolygonImage, RS.ArmyTypeIcon[kind.type - 1]);
        m_lbl_desc_name_LanguageText.Set(kind.name);
        m_lbl_desc_content_LanguageText.Set(kind.desc);
        m_btn_outside_GameButton.SetVisible(false);
        string[] values =
        [
            TrainProxy.GetAgeStr(kind.age), GetAttrFormat(kind, kind.attack, KExtendBattleAttrTroopAttackInfantry),
            GetAttrFormat(kind, kind.defense, KExtendBattleAttrTroopDefenceInfantry),
            GetAttrFormat(kind, kind.hp, KExtendBattleAttrTroopHpInfantry), $"{kind.speed}", $"{kind.capacity}", $"{kind.power}",
        ];
        Attributes.Fill(values.Length, (row, i) =>
        {
            row.m_lbl_num_LanguageText.text = values[i];
            OfferTip(row.m_btn_anim_GameButton, FirstAttributeTip + i, offset: 23, tip => Text(tip.l_data1));
        });
        Skills.Fill(Skills.Length, (button, slot) =>
            ShowSkill(button, Data.Find<TroopSkillDefine>(SoldierProxy.GetSkillIndex(kind, slot))));
    }

    protected override void BindEvent()
    {
        // The text lies on a button that covers the window, so any tap puts it away.
        m_pl_restraint_GameButton.OnClick(() => m_btn_outside_GameButton.SetVisible(true));
        m_btn_outside_GameButton.OnClick(() => m_btn_outside_GameButton.SetVisible(false));
    }

    /// <param name="ofInfantry">The bonus of the first type; those of the others follow it.</param>
    private static string GetAttrFormat(TroopDefine kind, int value, Protomsg.PlayerExtendAttribute ofInfantry) =>
        (int)(Proxy<PlayerAttributeProxy>().GetCityAttribute((int)ofInfantry + kind.type - 1).value * value) is >= 1 and var bonus
            ? Text(WithBonusText, value, bonus)
            : $"{value}";

    private static void ShowSkill(UI_Model_TrainSoldierSkill_SubView button, TroopSkillDefine? skill)
    {
        button.SetVisible(skill != null);
        if (skill == null)
            return;

        ClientUtils.LoadSprite(button.m_img_icon_PolygonImage, skill.skillIcon);
        OfferTip(button.m_btn_bottom_GameButton, skill.tipsID, offset: 30, tip => Text(tip.l_typeID, Text(tip.l_data1), Text(tip.l_data2)));
    }

    private static void OfferTip(GameButton button, int tipId, float offset, Func<HelpTipsDefine, string> textOf) => button.OnClick(() =>
    {
        if (Data.Find<HelpTipsDefine>(tipId) is { } tip)
            HelpTip.CreateTip(textOf(tip), button.Object).SetStyle(HelpTipData.Style.arrowDown).SetOffset(offset).SetWidth(TipWidth).Show();
    });
}
