/*
 * Shows the player's block, without its buffs and arrow, together with the resource bar, and
 * clears the block again when the window closes.
 */
namespace Client;

/// <summary>The player's block and resources above the windows that link it.</summary>
public sealed class UI_IF_PlayerResInfoMediator(SceneObject go) : WindowMediator<UI_IF_PlayerResInfoView>(go)
{
    public override void WinClose() => view.m_UI_Item_PlayerPowerInfo.Clear();

    protected override void BindUIData()
    {
        view.m_UI_Item_PlayerPowerInfo.m_Pl_Buffs_RectMask2D.SetVisible(false);
        view.m_UI_Item_PlayerPowerInfo.m_Pl_Arrow_GameButton.SetVisible(false);
        view.m_UI_Item_PlayerPowerInfo.SetVisible(true);
        view.m_UI_Item_PlayerResources.SetVisible(true);
    }
}
