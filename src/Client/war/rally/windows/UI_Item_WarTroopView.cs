/*
 * Shows the total of each of the four soldier types over all armies of a rally, as grouped by
 * RallySoldiers.ByType, and an arrow for the folded state.
 */
using Protomsg;

namespace Client;

/// <summary>All soldiers of a rally by their type.</summary>
public partial class UI_Item_WarTroopView
{
    public void Show(ItemWarDetialData row, Action toggle)
    {
        var soldiers = RallySoldiers.ByType(row.rallyGuildMarchInfo?.ReenforceInfo.Reenforces ?? []);
        LinkImageText[] totals =
        [
            m_lbl_troopNumber_LinkImageText, m_lbl_troopTwoNumber_LinkImageText, m_lbl_troopThreeNumber_LinkImageText,
            m_lbl_troopFourNumber_LinkImageText,
        ];
        // Types count from 1, so the first label takes type 1. A type without soldiers gives an
        // empty group and shows 0.
        foreach (var (index, total) in totals.Index())
            total.text = ClientUtils.FormatComma(soldiers[(EnumSoldierType)(index + 1)].Sum(troop => (long)troop.TroopUints));

        m_img_arrow_down_PolygonImage.SetVisible(!row.isSelected);
        m_img_arrow_up_PolygonImage.SetVisible(row.isSelected);
        m_btn_Troop_GameButton.OnClick(toggle);
    }
}
