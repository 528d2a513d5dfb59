/*
 * Offers one way out of a lack of gems: the buy button, hidden while recharging is, closes this
 * window and the expedition store before it opens the recharge window at the gem shop.
 */
namespace Client;

/// <summary>Says that gems are lacking, and leads to their shop.</summary>
public sealed class GemShortMediator(SceneObject go) : WindowMediator<GemShortView>(go)
{
    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_UI_Model_buy.SetVisible(!RechargeProxy.HideRecharge);
        view.m_UI_Model_buy.OnClick(GoGemShop);
    }

    private void GoGemShop()
    {
        Close();
        UI.s_expeditionStore.Close();
        UI.s_Charge.Show((int)EnumRechargeListPageType.ChargeGemShop);
    }
}
