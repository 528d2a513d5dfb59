/*
 * Shows a received mail as a quote and sends the player's answer to it. BindUIData fills the
 * window and offers a stored draft, and OnSend checks the rations before SendReply hands the text
 * to MailPost. The window stays open until OnSent gets a reply without an error. The text is saved
 * as a draft on each end of editing and on closing, until m_isSent is set.
 */
using Protomsg;

namespace Client;

/// <summary>Answers a mail, which it quotes. What has not been sent is kept as the draft of replies.</summary>
public sealed class UI_Win_ReplyAMailMediator(SceneObject go) : WindowMediator<UI_Win_ReplyAMailView>(go)
{
    private const int RestoreDraftText = 570102, SentText = 570056, ToAllText = 570093;

    private EmailInfo m_mail = null!;
    private LetterSheet m_sheet = null!;
    private bool m_isSent;

    private bool IsToCircular => m_mail.Type == MailType.KMailGuildAllPersonNormal;

    public override void WinClose() => SaveDraftInfo();

    protected override void BindUIData()
    {
        m_mail = OpenData<EmailInfo>();
        // The callback reads m_sheet with a null check because it may run before the field is
        // assigned; null > 0 is false, so the button is then disabled.
        m_sheet = new LetterSheet(view.m_ipt_content_GameInput, view.m_lbl_count_LanguageText,
            () => view.m_btn_send.Enable(m_sheet?.Content.Length > 0));
        m_sheet.Write("");
        // For a mail of no known kind neither the quote nor the question about the draft appears.
        if (MailTexts.KindOf(m_mail) is not { } kind)
            return;

        var (sender, subject) = (MailBody.PlayerName(m_mail.senderName, m_mail.guildShortName), MailTexts.SubtitleOf(m_mail, kind));
        view.m_UI_Model_PlayerHead.LoadPlayerIcon(m_mail.headId, m_mail.headFrameId);
        view.m_lbl_sender_LanguageText.text = sender;
        view.m_lbl_subheading_LanguageText.text = subject;
        var from = m_mail.Type switch
        {
            MailType.KMailPrivateNormal or MailType.KMailPrivateNormalReply => sender,
            MailType.KMailGuildAllPersonNormal => Text(ToAllText),
            _ => null,
        };
        string?[] quote = [from, subject, UIHelper.GetClientLongTimeFormat(m_mail.sendTime), MailTexts.BodyOf(m_mail, kind)];
        // Parts that are null are dropped before joining, so a mail type without a "from" line
        // leaves no blank line at the top of the quote.
        view.m_lbl_mes_LanguageText.text = string.Join('\n', quote.OfType<string>()).Replace('\u00a0', ' ');
        if (MailDrafts.Load(EmailDraftType.Reply) is { } draft)
        {
            Alert.CreateAlert(RestoreDraftText).SetLeftButton(() => MailDrafts.Clear(EmailDraftType.Reply))
                .SetRightButton(() => m_sheet.Write(draft.Content ?? "")).Show();
        }
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_ipt_content_GameInput.onEndEdit.AddListener(_ => SaveDraftInfo());
        view.m_btn_send.OnOrder(OnSend);
    }

    private void SaveDraftInfo()
    {
        // An empty sheet is not saved, so opening and closing the window without writing leaves an
        // earlier draft as it was.
        if (!m_isSent && m_sheet.Content.Length > 0)
            MailDrafts.Save(new EmailDraftData { Content = m_sheet.Content }, EmailDraftType.Reply);
    }

    private void OnSend()
    {
        if (m_isSent || IsWaiting)
            return;

        // As a personal letter to one receiver, a reply skips the rules for decrees and meets only
        // those for the pause and the count.
        if (MailRations.Objection(new WriteMailParam { writeType = WriteMailType.Person }, receivers: 1) is { } objection)
            Tip.CreateTip(objection).Show();
        else
            SendReply();
    }

    private void SendReply()
    {
        var sender = new WriteMailReceiverInfo
        {
            stableRid = m_mail.senderId, stableName = m_mail.senderName, GuildAbbName = m_mail.guildShortName,
            headId = m_mail.headId, headFrameID = m_mail.headFrameId,
        };
        // The sender joins the recent contacts before the letter is sent, whatever the answer will
        // be.
        RecentContacts.Remember([sender]);
        // An answer to a circular bears the alliance's name as its title; other answers name the
        // sender.
        MailPost.SendLetter([sender.stableRid], IsToCircular ? Proxy<AllianceProxy>().GetName() : sender.Line,
            (MailBody.Of(m_mail).content as PrivateContent)?.SubTitile ?? "", m_sheet.Content, isReply: true, isGuildReply: IsToCircular, letter =>
            {
                // While the banned words are looked for, a second click can pass the guard.
                if (!m_isSent)
                    Request<MsgGS2CLMailSendPrivateReply>(letter, OnSent);
            });
    }

    private void OnSent(MsgGS2CLMailSendPrivateReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        // Must be set before Close: WinClose calls SaveDraftInfo, which would otherwise write the
        // cleared draft back.
        m_isSent = true;
        MailDrafts.Clear(EmailDraftType.Reply);
        Tip.CreateTip(SentText).Show();
        Close();
    }
}
