namespace Client;

/// <summary>A round button with a caption, which leads to another window or to a page.</summary>
public partial class UI_Item_PlayerDataBtn_SubView
{
    public void AddClickEvent(Action action) => m_bg_btn_GameButton.AddClickEvent(action);

    public void SetAgreement(TessivAgreement agreement)
    {
        m_lbl_Text_LanguageText.text = agreement.localizedName();
        m_bg_btn_GameButton.OnClick(() => HotfixUtil.OpenBrowser(agreement.url(), agreement.localizedName()));
    }
}
