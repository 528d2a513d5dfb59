using Engine.UI;

namespace Client;

/// <summary>A march in the list of an expedition's battle.</summary>
public partial class UI_Item_MainIFArm_SubView
{
    public void Show(ArmyData? army, Action? clicked)
    {
        if (army == null || Proxy<HeroProxy>().GetHeroByID(army.heroId) is not { } hero)
            return;

        m_UI_Model_CaptainHead.SetHero(hero, isAddM: true);
        if (TroopHelp.IsHaveState(army.armyStatus, ArmyStatus.FAILED_MARCH))
            m_UI_Item_MainIFArm_MakeChildrenGray.Gray();
        else
            m_UI_Item_MainIFArm_MakeChildrenGray.Normal();
        ClientUtils.LoadSprite(m_img_collect_PolygonImage, TroopHelp.GetIcon(army.armyStatus));
        m_UI_Item_MainIFArm_GameButton.OnClick(clicked);
    }

    /// <param name="mask">The list, out of which the head can be dragged.</param>
    /// <param name="pressed">Runs when the head is touched.</param>
    /// <param name="draggedOut">Runs once when the pointer leaves the list.</param>
    /// <param name="released">Runs when the pointer is lifted.</param>
    public void AddLongTouchListener(RectTransform mask, Action? pressed, Action? draggedOut, Action? released)
    {
        var press = m_UI_Item_MainIFArm_UIPressBtn;
        press.RemoveAllPressClick();
        press.Register(0, isBgActived: true);
        press.OnPointUpCallback = released;
        press.AddPressClick(() =>
        {
            pressed?.Invoke();
            DragOut.Watch(mask, float.MaxValue, () => draggedOut?.Invoke());
        });
    }
}
