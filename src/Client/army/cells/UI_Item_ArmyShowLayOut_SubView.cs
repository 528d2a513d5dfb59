namespace Client;

/// <summary>An army as a grid of heads: one for each kind of soldier, and one for the wounded.</summary>
public partial class UI_Item_ArmyShowLayOut_SubView
{
    private const string WoundedIcon = "troops_head[troops_head0_1]";
    private const int WoundedText = 192034;

    public void SetInfo(PlayerTroopInfo army)
    {
        var kinds = army.soldierInfo;
        m_UI_Item_SoldierHead.Repeat(kinds.Count + (army.woundNum > 0 ? 1 : 0), (head, i) =>
        {
            // The head may have been that of the wounded.
            head.m_btn_head_GameButton.RemoveAllClickEvents();
            head.m_btn_head_GameButton.Interactable = i == kinds.Count;
            if (i < kinds.Count)
                head.SetSoldierInfo(SoldierProxy.GetArmyHeadIcon(kinds[i].ID), kinds[i].num);
            else
                head.SetSoldierInfo(WoundedIcon, army.woundNum, () => head.TipOf(Text(WoundedText)).Show());
        });
    }

    public void HideAllSubview() => SetInfo(new PlayerTroopInfo());
}
