/*
 * Opening the menu starts the campaign's music through a notice, and closing it stops the music.
 * One button leads on to the tower defence, the other only shows a tip. The red dot on the latter
 * follows the count that BattleMainlMediator works out.
 */
namespace Client;

/// <summary>The campaign's menu: the tower defence, and the expedition, which is not open yet.</summary>
public sealed class UI_IF_BattleMainMediator(SceneObject viewComponent) : WindowMediator<UI_IF_BattleMainView>(viewComponent)
{
    private const int NotOpenText = 145100;

    public override void WinClose() => Notify(CmdConstant.StopExpeditionUIBGM);

    protected override void Listen() => On(CmdConstant.ExpeditionInfoChange, OnExpeditionInfoChanged);

    protected override void InitData()
    {
        Notify(CmdConstant.PlayExpeditionUIBGM);
        // The notice comes only with a change, so the first count has to be filled in here.
        OnExpeditionInfoChanged();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(Close);
        view.m_UI_Item_TowerDefence.m_btn_menu_GameButton.OnClick(OpenTowerDefence);
        view.m_UI_Item_BattleMainMenu1.m_btn_menu_GameButton.OnClick(OpenExpedition);
    }

    private void OpenTowerDefence()
    {
        Close();
        CoreUtils.uiManager.ShowUI(UI.s_TDBattle);
    }

    private static void OpenExpedition() => Tip.CreateTip(NotOpenText, Tip.TipStyle.Top).Show();

    private void OnExpeditionInfoChanged()
    {
        var count = Global<BattleMainlMediator>().GetExpeditionRedPointNumber();
        var entry = view.m_UI_Item_BattleMainMenu1;
        // At zero the dot is hidden together with its meaning, so the text below needs no special
        // case.
        entry.m_img_redpot_PolygonImage.SetVisible(count > 0);
        entry.m_lbl_redCount_LanguageText.text = $"{count}";
    }
}
