/*
 * Switches between two layouts, a table of soldiers with a loss bar, and a single loss figure for
 * a monster. Each method shows its own parts and hides the other's, so the same view can serve
 * either in turn. The table and the bar draw on one TroopCount, which keeps their numbers in line.
 */
using Protomsg;

namespace Client;

/// <summary>What became of one side's soldiers; of a monster, how much of its strength is gone.</summary>
public partial class UI_Item_WarMailWarDetail_SubView
{
    private const string Unknown = "????";
    private const int BadlyWoundedTip = 3004, LightlyWoundedTip = 3005, LossText = 300107;

    /// <param name="side">Whose armies the first row's button lists.</param>
    /// <param name="isUnknown">Shows no figures.</param>
    public void ShowTroops(BREntity side, bool isUnknown)
    {
        var count = TroopCount.Of(side.Army);
        m_pl_data.SetVisible(true);
        m_pl_Specail.SetVisible(false);
        // Hidden with the figures, since the lengths of its parts would tell the proportions.
        m_pl_losses.SetVisible(!isUnknown);
        m_pl_losses.Show(count);
        Show(m_UI_Item_WarMailWarDetailDataTotal, count.Total);
        Show(m_UI_Item_WarMailWarDetailDataHeal, count.Healed);
        Show(m_UI_Item_WarMailWarDetailDataDead, count.Dead);
        Show(m_UI_Item_WarMailWarDetailDataHeart, count.Serious, BadlyWoundedTip);
        Show(m_UI_Item_WarMailWarDetailDataLittlehurt, count.Slight, LightlyWoundedTip);
        Show(m_UI_Item_WarMailWarDetailDataLast, count.Remaining);
        Show(m_UI_Item_WarMailWarDetailDataArrow, count.Towers);
        m_UI_Item_WarMailWarDetailDataArrow.SetVisible(count.Towers > 0);
        // Goes with the figures too, because it opens the armies of this side.
        m_UI_Item_WarMailWarDetailDataTotal.m_btn_more_GameButton.SetVisible(!isUnknown);
        m_UI_Item_WarMailWarDetailDataTotal.m_btn_more_GameButton.OnClick(() => UI.s_ArmyDetail.Show(side));

        void Show(UI_Item_WarMailWarDetailData_SubView row, long soldiers, int tip = 0) =>
            row.Refresh(isUnknown ? Unknown : ClientUtils.FormatComma(soldiers), tip);
    }

    public void ShowMonster(BREntity side)
    {
        m_pl_data.SetVisible(false);
        m_pl_losses.SetVisible(false);
        m_pl_Specail.SetVisible(true);
        // The scale is in tenths, and dividing by 10f keeps the decimal: 385 shows as 38.5.
        m_lbl_specvalL_LanguageText.Set(LossText, (side.DamageScale / 10f).ToString("N1", LanguageUtils.Culture));
    }
}
