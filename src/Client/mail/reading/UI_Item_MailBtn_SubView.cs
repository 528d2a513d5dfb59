/*
 * Draws one mail as a row: its selection, marks, texts, time and picture. BindEvent has to run
 * before the first selection, because it records the labels' usual colours that SwitchSelectState
 * later restores; until then m_texts is empty and no label changes colour. Refresh fills the row
 * from a mail, and a click hands the row itself to BtnClickEvent, whose receiver can ask GetIndex
 * for the position.
 */
namespace Client;

/// <summary>A mail in the mailbox's list.</summary>
public partial class UI_Item_MailBtn_SubView
{
    public Action<UI_Item_MailBtn_SubView>? BtnClickEvent;

    private (LanguageText Label, Color Usual, ColorEnumType Selected)[] m_texts = [];
    private int m_index;

    /// <summary>The row that it shows now.</summary>
    public int GetIndex() => m_index;

    /// <param name="emailInfo">The mail.</param>
    /// <param name="index">Its row.</param>
    /// <param name="selectIndex">The id of the selected mail; -1 for none.</param>
    public void Refresh(EmailInfo emailInfo, int index, long selectIndex)
    {
        // Set ahead of the check below, so that GetIndex is right even for a mail whose kind is
        // not found.
        m_index = index;
        if (MailTexts.KindOf(emailInfo) is not { } kind)
        {
            Log.Error("mailDefine为空！");
            return;
        }

        SwitchSelectState(selectIndex == emailInfo.emailIndex);
        m_img_redpot_PolygonImage.SetVisible(!emailInfo.IsRead);
        m_img_bag_PolygonImage.SetVisible(emailInfo.HasUntakenAttachment);
        ClientUtils.FormatBeyondText(m_lbl_title_LanguageText, MailTexts.TitleOf(emailInfo, kind));
        m_lbl_desc_LanguageText.SetVisible(kind.l_subheadingID != 0);
        if (kind.l_subheadingID != 0)
            ClientUtils.FormatBeyondText(m_lbl_desc_LanguageText, MailTexts.SubtitleOf(emailInfo, kind));
        m_lbl_time_LanguageText.text = UIHelper.FormatEmailSendTime(MailTexts.TimeOf(emailInfo));

        // Mails of these three types show the sender's head, others an icon. Both are switched at
        // each refresh, so a row that showed the other sort before changes over fully.
        var isFromPerson = (EmailType)kind.tab is EmailType.personal or EmailType.sent or EmailType.decree;
        m_UI_Model_PlayerHead.SetVisible(isFromPerson);
        m_img_icon_PolygonImage.SetVisible(!isFromPerson);
        if (isFromPerson)
            m_UI_Model_PlayerHead.LoadPlayerIcon(emailInfo.headId, emailInfo.headFrameId);
        else
            ClientUtils.LoadSprite(m_img_icon_PolygonImage, MailTexts.IconOf(emailInfo, kind));
    }

    public void SwitchSelectState(bool selected)
    {
        m_img_bgActive_PolygonImage.SetVisible(selected);
        // A chosen label falls back on black when there is no ColorHelper to ask.
        foreach (var (label, usual, chosen) in m_texts)
            label.Color = selected ? ColorHelper.Instance?.GetColor(chosen) ?? Color.Black : usual;
    }

    protected override void BindEvent()
    {
        m_btn_click_GameButton.OnClick(() => BtnClickEvent?.Invoke(this));
        m_texts =
        [
            (m_lbl_title_LanguageText, m_lbl_title_LanguageText.Color, ColorEnumType.MailBtn_SelectedTitle),
            (m_lbl_desc_LanguageText, m_lbl_desc_LanguageText.Color, ColorEnumType.MailBtn_SelectedDesc),
            (m_lbl_time_LanguageText, m_lbl_time_LanguageText.Color, ColorEnumType.MailBtn_SelectedTime),
        ];
    }
}
