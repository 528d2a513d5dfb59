namespace Client;

/// <summary>Somebody whom a mail is about, with a button to the profile.</summary>
public partial class UI_Item_MailPlayer_SubView
{
    /// <param name="playerId">Whose profile the button opens.</param>
    /// <param name="name">As <see cref="MailBody.PlayerName(string?, string?)"/> makes it.</param>
    /// <param name="head">As the server sends it.</param>
    public void Refresh(ulong playerId, string name, string head)
    {
        m_lbl_name_LanguageText.text = name;
        m_UI_Model_PlayerHead.LoadPlayerIcon2(head);
        m_btn_check.m_btn_languageButton_GameButton.OnClick(() => UIHelper.ShowPlayer((long)playerId));
    }
}
