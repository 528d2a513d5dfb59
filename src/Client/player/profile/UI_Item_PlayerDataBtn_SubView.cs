namespace Client;

/// <summary>A round button with a caption, which leads to another window or to a page.</summary>
public partial class UI_Item_PlayerDataBtn_SubView
{
    public void OnClick(Action action) => m_bg_btn_GameButton.OnClick(action);

    public void SetAgreement(TessivAgreement agreement)
    {
        m_lbl_Text_LanguageText.text = agreement.localizedName();
        m_bg_btn_GameButton.OnClick(() => HotfixUtil.OpenBrowser(agreement.url(), agreement.localizedName()));
    }

    /// <summary>Leads to one of the community's pages.</summary>
    /// <param name="page">Which.</param>
    /// <param name="visited">Runs at each visit.</param>
    public void SetPage(SnsEntranceDefine page, Action? visited = null)
    {
        ClientUtils.LoadSprite(m_btn_btn_PolygonImage, page.icon);
        m_lbl_Text_LanguageText.Set(page.nameID);
        m_bg_btn_GameButton.OnClick(() =>
        {
            visited?.Invoke();
            LocalPages.Visit(HotfixUtil.getLanguageLink(page.hyperlink));
        });
    }
}
