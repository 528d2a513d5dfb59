/*
 * Runs the window in which a letter, a circular or a decree is written, or an issued decree is
 * changed. The title is kept here, the body in LetterSheet and the receivers in MailReceivers;
 * each reports changes to SetSendBtnStatus, which enables the send button once all three are
 * filled. OnSend checks the rations and picks the request by writeType. Whichever way is taken,
 * OnSent handles the reply: an error leaves the window open, success clears the draft and closes
 * it.
 */
using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>Writes a letter, a circular or a decree. What has not been sent is kept as the draft.</summary>
public sealed class UI_Win_WriteAMailMediator(SceneObject go) : WindowMediator<UI_Win_WriteAMailView>(go)
{
    private const int DecreeCounterText = 762118;
    private const int AllianceText = 570069, KingdomText = 570116;
    private const int RestoreDraftText = 570102;
    private const int SentText = 570056;

    private WriteMailParam m_letter = null!;
    private MailReceivers m_receivers = null!;
    private LetterSheet m_sheet = null!;
    private string m_title = "";
    private bool m_isSent;

    /// <summary>Whether to go on with the draft. It falls silent if the draft turns out to be a letter that has arrived.</summary>
    private Alert? m_question;

    private static EmailProxy Mail => Proxy<EmailProxy>();

    /// <summary>A decree that is being changed has nothing to do with the draft.</summary>
    private bool IsEditing => m_letter.mailId > 0;

    /// <summary>
    /// Serves both as the addressee shown in the window and as the title of circulars and decrees.
    /// Only a king's decree names the kingdom; circulars and other decrees fall to the last case
    /// and name the alliance, stripped of rich text.
    /// </summary>
    private string Addressee => m_letter switch
    {
        { writeType: WriteMailType.Person } => m_letter.receiverInfo?.stableName ?? "",
        { writeType: WriteMailType.Decree, decreeType: Enum_DecreeType.KEnumDecreeTypeKing } => Text(KingdomText),
        _ => ClientUtils.ClearRichText(Text(AllianceText))!,
    };

    public override void WinClose() => SaveDraftInfo();

    protected override void Listen()
    {
        // The answer to a typed name and the choice made in the contact window both arrive as
        // notifications and go straight to MailReceivers.
        On(CmdConstant.PlayerNameCheck, reply => m_receivers.OnNameChecked(reply));
        On(CmdConstant.OnSelectEmailTarget, chosen => m_receivers.Choose(chosen));
    }

    protected override void BindUIData()
    {
        m_letter = OpenData<WriteMailParam>();
        // The sheet has to exist before the receivers and the title, since their reports to
        // SetSendBtnStatus read its content. A report from inside this constructor does no harm:
        // m_title is still empty, so the test stops before it reaches m_sheet.
        m_sheet = new LetterSheet(view.m_ipt_content_GameInput, view.m_lbl_count_LanguageText, SetSendBtnStatus);
        var isDecree = m_letter.writeType == WriteMailType.Decree;
        view.m_pl_decree.SetVisible(isDecree);
        if (isDecree)
        {
            view.m_lbl_decreeCount_LanguageText.Set(
                DecreeCounterText, Mail.GetDecreeCount(m_letter.decreeType), MailRations.MostDecrees(m_letter.decreeType));
        }

        m_receivers = new MailReceivers(view, m_letter, Addressee, SetSendBtnStatus);
        Write(m_letter.subTitle, m_letter.content);
        if (!IsEditing && MailDrafts.Load(EmailDraftType.Write) is { } draft)
        {
            // The alert is kept so that TellSent can remove it. Left deletes the stored draft,
            // right puts it into the window in place of what is there.
            m_question = Alert.CreateAlert(RestoreDraftText).SetLeftButton(() => MailDrafts.Clear(EmailDraftType.Write))
                .SetRightButton(() => Write(draft.Title ?? "", draft.Content ?? "")).Show();
        }
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_ipt_title_GameInput.onValueChanged.AddListener(WriteTitle);
        view.m_ipt_title_GameInput.onEndEdit.AddListener(_ => SaveDraftInfo());
        view.m_ipt_content_GameInput.onEndEdit.AddListener(_ => SaveDraftInfo());
        view.m_btn_send.OnOrder(OnSend);
    }

    private void Write(string title, string content)
    {
        WriteTitle(title);
        m_sheet.Write(content);
    }

    private void WriteTitle(string title)
    {
        // A title over the limit is refused whole, not cut: with a limit of 30, a pasted text of
        // 31 characters brings back the title that stood before.
        m_title = title.Length <= Data.Config.emailTitleLimit ? title : m_title;
        view.m_ipt_title_GameInput.Show(m_title);
        SetSendBtnStatus();
    }

    // The parts report their changes while the window is still being made.
    private void SetSendBtnStatus() =>
        view.m_btn_send.Enable(m_title.Length > 0 && m_sheet.Content.Length > 0 && m_receivers is { IsKnown: true });

    private void SaveDraftInfo()
    {
        // One of the two texts is enough to save. The other is then stored as empty, which makes
        // MailFile delete its file, so the draft matches the window.
        if (!m_isSent && !IsEditing && m_title.Length + m_sheet.Content.Length > 0)
            MailDrafts.Save(new EmailDraftData { Title = m_title, Content = m_sheet.Content }, EmailDraftType.Write);
    }

    private void OnSend()
    {
        // A decree opened for changing is not sent while its title and content are the same as
        // before.
        if (m_isSent || IsWaiting || (IsEditing && m_title == m_letter.subTitle && m_sheet.Content == m_letter.content))
            return;

        // Circulars and decrees without a receiver pass 0 here, which Objection counts as one
        // mail.
        if (MailRations.Objection(m_letter, m_receivers.All.Count) is { } objection)
            Tip.CreateTip(objection).Show();
        else if (m_letter.writeType == WriteMailType.Guild)
            SendCircular();
        else if (m_letter.writeType == WriteMailType.Decree)
            SendDecree();
        else
            SendLetter();
    }

    private void SendCircular() =>
        MailPost.SendCircular(Addressee, m_title, m_sheet.Content, Post<MsgGS2CLGuildSendMailReply>);

    private void SendDecree()
    {
        if (IsEditing)
        {
            // ChangeDecree sends its message itself and does not wait for the search for banned
            // words, so it is handed over as an action and does not go through Post.
            Request<MsgCL2GSChangeDecreeReply>(
                () => MailPost.ChangeDecree(
                    m_letter.mailId, m_letter.index, m_letter.decreeType, Addressee, m_title, m_sheet.Content),
                reply => OnSent(reply.ErrorCode), missed: _ => TellSent());
            return;
        }

        MailPost.IssueDecree(m_letter.decreeType, Addressee, m_title, m_sheet.Content, Post<MsgGS2CLIssueDecreeReply>);
    }

    private void SendLetter()
    {
        // The contacts are remembered before sending, so they stay in the recent list even if the
        // letter is refused.
        var receivers = m_receivers.All;
        RecentContacts.Remember(receivers);
        // The title is made of all the receivers' lines with "|" between them, while the player's
        // own title goes out as the subtitle.
        MailPost.SendLetter(receivers.Select(each => each.stableRid), string.Join('|', receivers.Select(each => each.Line)), m_title,
            m_sheet.Content, isReply: false, isGuildReply: false, Post<MsgGS2CLMailSendPrivateReply>);
    }

    /// <summary>While the banned words are looked for, a second click can pass <see cref="OnSend"/>.</summary>
    private void Post<TReply>(IMessage letter) where TReply : IReply
    {
        // The window before this one may still be sending the same.
        if (!m_isSent && !Request<TReply>(letter, reply => OnSent(reply.ErrorCode), missed: _ => TellSent()) && !IsWaiting)
            Close();
    }

    // The window waits for the server's word, so that a refused letter is not lost.
    private void OnSent(long errorCode)
    {
        if (errorCode != 0)
            return;

        // Comes before Close, whose saving of the draft in WinClose would otherwise bring back
        // what TellSent clears.
        m_isSent = true;
        TellSent();
        Close();
    }

    private void TellSent()
    {
        // The change of a decree leaves alone whatever draft is stored for another mail.
        if (!IsEditing)
            MailDrafts.Clear(EmailDraftType.Write);
        // The window is looked up and not taken as this one, because a later window may by now be
        // asking about the draft just cleared.
        FindMediator<UI_Win_WriteAMailMediator>()?.m_question?.DestroySelf();
        Tip.CreateTip(SentText).Show();
    }
}
