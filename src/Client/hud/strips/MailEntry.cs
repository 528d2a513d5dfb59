/*
 * Keeps the mail button's count, opens the mail window, and runs the bubble for a new mail. The
 * bubble goes through two timed phases, first standing and then playing its closing clip, after
 * which it is hidden. Both phases share one timer, so a newer mail takes over from whichever phase
 * is running.
 */
namespace Client;

/// <summary>The mail button with its count, and the bubble that announces a new mail.</summary>
public sealed class MailEntry
{
    private const int NotYetText = 570013;
    private const double TipSeconds = 2;

    private readonly MainInterfaceView m_view;
    private Timer? m_tipTimer;

    public MailEntry(MainInterfaceView view)
    {
        m_view = view;
        view.m_UI_Model_mail.AddListener(ShowEmail);
    }

    private static EmailProxy Mail => Proxy<EmailProxy>();

    public void OnEmailUpdate()
    {
        m_view.m_UI_Model_mail.SetRedCount(Mail.RedPointsIndex.Count);
        // The sound needs both an unread mark and a newly added mail, so an update that merely
        // lowers the count stays silent.
        if (Mail.IsEmailHasRedPoint() && Mail.m_isAddEmail)
            AudioManager.Instance.PlaySound(AudioEvent.Maininterface_email_zy_tip);
    }

    public void ShowNewMailTip(EmailBubblesData? mail)
    {
        // Nothing is announced without a mail, or when the map's view level is beyond Tactical.
        if (mail == null || Global<GlobalViewLevelMediator>().GetViewLevel() > MapViewLevel.Tactical)
            return;

        // Switched off and on, it pops up anew.
        var tip = m_view.m_UI_Pop_MailGetNew;
        tip.SetVisible(false);
        tip.SetVisible(true);
        tip.LeaveRoomFor(m_view.m_pl_warn.Object);
        tip.m_btn_click_GameButton.OnClick(() => UI.s_Email.Show(mail.emailID));
        ClientUtils.LoadSprite(tip.m_img_icon_PolygonImage, mail.icon);
        tip.m_lbl_name_LanguageText.text = mail.messageName;
        // Line breaks become spaces, so the preview runs on as one text before it is shortened.
        UIHelper.SetTextWithEllipsis(tip.m_lbl_desc_LanguageText, mail.message.ReplaceLineEndings(" "), isRich: true);
        StartTimer(TipSeconds, () =>
        {
            tip.m_offset_Animator.Play("Close");
            // Hiding waits for the length of the closing clip; hidden at once, the bubble would
            // vanish without it.
            StartTimer(tip.m_offset_Animator.GetClipLength("UA_TextTipAnime_Off"), () => tip.SetVisible(false));
        });
    }

    private static void ShowEmail()
    {
        if (SystemOpen.IsSystemClose(EnumSystemOpen.mail))
            return;

        if (Mail.EmailReceived)
            UI.s_Email.Show();
        else
            Tip.CreateTip(NotYetText).Show();
    }

    private void StartTimer(double seconds, Action action)
    {
        // A second mail after 1 second cancels the first one's timer and gets its full 2 seconds.
        // Without this, the old timer would close the new bubble early.
        m_tipTimer?.Cancel();
        m_tipTimer = Timer.Start(seconds, action, owner: m_view.gameObject);
    }
}
