using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Writes a letter, a circular or a decree. What has not been sent is kept as the draft.</summary>
public sealed class UI_Win_WriteAMailMediator(SceneObject go) : WindowMediator<UI_Win_WriteAMailView>(go)
{
    private const int CounterText = 300001, DecreeCounterText = 762118;
    private const int AllianceText = 570069, KingdomText = 570116;
    private const int RestoreDraftText = 570102;
    private const int SentText = 570056;

    private WriteMailParam m_letter = null!;
    private string m_title = "";
    private string m_content = "";
    private bool m_isSent;

    private static EmailProxy Mail => Proxy<EmailProxy>();

    /// <summary>A decree that is being changed has nothing to do with the draft.</summary>
    private bool IsEditing => m_letter.mailId > 0;

    private string Addressee => m_letter switch
    {
        { writeType: WriteMailType.Person } => m_letter.receiverInfo?.stableName ?? "",
        { writeType: WriteMailType.Decree, decreeType: Enum_DecreeType.KEnumDecreeTypeKing } => Text(KingdomText),
        _ => ClientUtils.ClearRichText(Text(AllianceText))!,
    };

    public override void WinClose() => SaveDraftInfo();

    protected override void BindUIData()
    {
        // Later(mail): without a receiver from the opener, a typed name that "PlayerNameCheck" confirms, or the chips
        // (UI_Item_WriteAMailTarget) of those chosen in UI.s_mailContactList ("OnSelectEmailTarget").
        m_letter = OpenData<WriteMailParam>();
        var isDecree = m_letter.writeType == WriteMailType.Decree;
        view.m_lbl_target_LanguageText.text = Addressee;
        view.m_pl_decree.SetVisible(isDecree);
        if (isDecree)
        {
            view.m_lbl_decreeCount_LanguageText.Set(
                DecreeCounterText, Mail.GetDecreeCount(m_letter.decreeType), MailRations.MostDecrees(m_letter.decreeType));
        }

        Write(m_letter.subTitle, m_letter.content);
        if (!IsEditing && Mail.GetDraftInfo(EmailDraftType.Write) is { } draft)
        {
            Alert.CreateAlert(RestoreDraftText).SetLeftButton(() => Mail.ClearDraftInfo(EmailDraftType.Write))
                .SetRightButton(() => Write(draft.Title ?? "", draft.Content ?? "")).Show();
        }
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_ipt_title_GameInput.onValueChanged.AddListener(title => Write(title, m_content));
        view.m_ipt_content_GameInput.onValueChanged.AddListener(content => Write(m_title, content));
        view.m_ipt_title_GameInput.onEndEdit.AddListener(_ => SaveDraftInfo());
        view.m_ipt_content_GameInput.onEndEdit.AddListener(_ => SaveDraftInfo());
        view.m_btn_send.AddClickEvent(OnSend);
    }

    private static void Show(InputField input, string text)
    {
        if (input.text != text)
            input.SetTextWithoutNotify(text);
    }

    /// <summary>Takes each text unless it is too long.</summary>
    private void Write(string title, string content)
    {
        var config = Data.Config;
        m_title = title.Length <= config.emailTitleLimit ? title : m_title;
        m_content = content.Length <= config.emailContentLimit ? content.Replace(' ', '\u00a0') : m_content;
        Show(view.m_ipt_title_GameInput, m_title);
        Show(view.m_ipt_content_GameInput, m_content.Replace('\u00a0', ' '));
        view.m_lbl_count_LanguageText.Set(
            CounterText, ClientUtils.FormatComma(m_content.Length), ClientUtils.FormatComma(config.emailContentLimit));
        view.m_btn_send.Enable(m_title.Length > 0 && m_content.Length > 0);
    }

    private void SaveDraftInfo()
    {
        if (!m_isSent && !IsEditing && m_title.Length + m_content.Length > 0)
            Mail.SaveDraftInfoToFile(new EmailDraftData { Title = m_title, Content = m_content }, EmailDraftType.Write);
    }

    private void OnSend()
    {
        if (m_isSent || IsWaiting || (IsEditing && m_title == m_letter.subTitle && m_content == m_letter.content))
            return;

        if (MailRations.Objection(m_letter) is { } objection)
            Tip.CreateTip(objection).Show();
        else if (m_letter.writeType == WriteMailType.Guild)
            SendCircular();
        else if (m_letter.writeType == WriteMailType.Decree)
            SendDecree();
        else if (m_letter.receiverInfo is { } receiver)
            Request<MsgGS2CLMailSendPrivateReply>(() => SendLetter(receiver), reply => OnSent(reply.ErrorCode));
        else
            CoreUtils.logService.Error("目标不存在");
    }

    private void SendCircular() => Request<MsgGS2CLGuildSendMailReply>(
        () => Mail.SendAllianceMailRequest(Addressee, m_title, m_content), reply => OnSent(reply.ErrorCode));

    private void SendDecree()
    {
        if (IsEditing)
        {
            Request<MsgCL2GSChangeDecreeReply>(
                () => Mail.UpdateDecreeMailRequest(m_letter.mailId, m_letter.index, m_letter.decreeType, Addressee, m_title, m_content),
                reply => OnSent(reply.ErrorCode));
            return;
        }

        Request<MsgGS2CLIssueDecreeReply>(
            () => Mail.SendDecreeMailRequest(m_letter.decreeType, Addressee, m_title, m_content), reply => OnSent(reply.ErrorCode));
    }

    private void SendLetter(WriteMailReceiverInfo receiver)
    {
        if (receiver.stableRid != Proxy<PlayerProxy>().Rid)
            Mail.SaveNewContactInfo([receiver]);
        Mail.SendPrivateMailRequest([receiver.stableRid], EmailProxy.GetNameFormat(receiver.GuildAbbName ?? "", Addressee), m_title,
            m_content, isReply: false, isGuildReply: false);
    }

    // The window waits for the server's word, so that a refused letter is not lost. The mail's message handler shows the refusal.
    private void OnSent(long errorCode)
    {
        if (errorCode != 0)
            return;

        m_isSent = true;
        if (!IsEditing)
            Mail.ClearDraftInfo(EmailDraftType.Write);
        Tip.CreateTip(SentText).Show();
        Close();
    }
}
