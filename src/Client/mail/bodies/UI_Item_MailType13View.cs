namespace Client;

/// <summary>A letter or a decree: what a player has written, which can be translated and reported.</summary>
public partial class UI_Item_MailType13View : IMailBody
{
    private const int ReportQuestionText = 300141;

    private EmailInfo? m_mail;

    public void Refresh(MailDefine kind, IReadOnlyList<EmailInfo> mails)
    {
        var mail = mails[0];
        if (mail != m_mail)
            m_pl_pop.SetVisible(false);
        m_mail = mail;
        m_UI_Item_MailTitle.Refresh(kind, mail);

        // A letter's spaces are sent as no-break spaces, at which this label would not wrap.
        m_lbl_Content_LanguageText.text = MailTexts.BodyOf(mail, kind).Replace('\u00a0', ' ');
        m_btn_careful_GameButton.SetVisible(MailTexts.IsWrittenByPlayers(kind) && mail.senderId != 0);
        m_btn_careful_GameButton.OnClick(() => m_pl_pop.SetVisible(true));
        m_btn_report.m_btn_languageButton_GameButton.OnClick(() =>
        {
            m_pl_pop.SetVisible(false);
            UIHelper.Reporting(mail.senderId, mail.senderName, m_lbl_Content_LanguageText.BaseText, Text(ReportQuestionText));
        });
    }

    public void CloseReportOnPressOutside()
    {
        if (Input.PointerPressed && !m_pl_pop.ContainsScreenPoint(Input.PointerPosition, CoreUtils.uiManager.GetUICamera()))
            m_pl_pop.SetVisible(false);
    }

    /// <summary>The translation stays until the mail is drawn again. One that comes for another mail is dropped.</summary>
    public void Translate()
    {
        var mail = m_mail;
        LanguageText[] labels = [m_UI_Item_MailTitle.m_lbl_desc_LanguageText, m_lbl_Content_LanguageText];
        GameHelper.GetTranslator().translateTexts([.. labels.Select(label => new TessivTranslationSource(label.BaseText))], translations =>
        {
            foreach (var (i, label) in labels.Index())
            {
                if (mail == m_mail && label.Exists() && translations.getByIndex(i) is var translation && !translation.isNull())
                    label.text = translation.getText();
            }
        }, static (error, _) => ClientUtils.TellNotTranslated(error));
    }
}
