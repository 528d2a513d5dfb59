namespace Client;

/// <summary>Tells paid gems from free ones, as the law asks in Japan.</summary>
public sealed class UI_win_PurchaseMediator(SceneObject go) : WindowMediator<UI_win_PurchaseView>(go)
{
    protected override void BindUIData()
    {
        view.m_lbl_paynum_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(Proxy<PlayerProxy>().PayDenar);
        view.m_lbl_freenum_LanguageText.text = HotfixUtil.CurrencyFormatByLanguage(Proxy<PlayerProxy>().Denar);
    }

    protected override void BindUIEvent() => view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
}
