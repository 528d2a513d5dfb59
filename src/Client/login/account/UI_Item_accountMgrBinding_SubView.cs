namespace Client;

/// <summary>One route in the account centre: what is bound to it, or the button that binds it.</summary>
public partial class UI_Item_accountMgrBinding_SubView
{
    public void SetBindInfo(bool bHasBind, string? accountName)
    {
        m_lbl_alreadyBinding_LanguageText.text = accountName;
        m_UI_Binding.SetVisible(!bHasBind);
    }

    public void AddBindClickEvent(Action action) => m_UI_Binding.OnClick(action);
}
