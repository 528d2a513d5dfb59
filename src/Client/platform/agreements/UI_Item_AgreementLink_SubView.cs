namespace Client;

/// <summary>The name of one agreement, which opens its page.</summary>
public partial class UI_Item_AgreementLink_SubView
{
    public void SetAgreement(TessivAgreement agreement)
    {
        m_UI_Model_Link.SetLinkText(agreement.localizedName());
        m_UI_Model_Link.RemoveAllClickEvent();
        m_UI_Model_Link.OnClick(() => HotfixUtil.OpenBrowser(agreement.url(), agreement.localizedName()));
    }
}
