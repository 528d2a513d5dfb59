/*
 * Runs the mailbox window. SwitchMenu builds a MailPage for a tab, SetSelectItemData picks an
 * entry of it, and Draw repaints tabs, list, buttons and pane from these. Actions send requests
 * through the mail proxy, and the UpdateEmail command leads to RefreshView, which builds the page
 * anew and finds the selection again. So m_page must be replaced before the selection is set, and
 * both before Draw. Drawing also marks the selected entry as read, except for gathering reports,
 * which wait until another tab is drawn or the window closes.
 */
using Protomsg;
using static Protomsg.Enum_DecreeType;

namespace Client;

/// <summary>The mailbox: tabs, the list, and the selected mail beside it. It changes no mail itself, and redraws on the reply.</summary>
public sealed class MailMediator(SceneObject go) : WindowMediator<MailView>(go)
{
    public const string NameMediator = nameof(MailMediator);

    private const int DeleteReadText = 570014;
    private const int NoRightText = 730136;

    private const int DeleteButton = 1, SaveButton = 2, ShareButton = 3, TranslateButton = 4, AnswerButton = 5;
    private const int DeleteDecreeButton = 1, EditDecreeButton = 2;
    private const int ClaimBeforeDeletingText = 570011, ClaimBeforeSavingText = 570045;

    /// <summary>Gathering reports keep their dots while they are looked at.</summary>
    private readonly HashSet<long> m_readLater = [];

    private Dictionary<EmailType, UI_Item_MailPageBtn_SubView> m_pages = [];
    private EmailType m_currentPage;
    /// <summary>
    /// The tab on which m_readLater was last added to. MarkRead compares it with the current tab to
    /// learn that the player has moved on.
    /// </summary>
    private EmailType m_readLaterPage;
    private MailPage m_page = null!;
    private MailPane m_pane = null!;
    private EmailInfo? m_selected;
    /// <summary>
    /// Kept beside m_selected, because once that mail has gone only its row tells which neighbour
    /// to select.
    /// </summary>
    private int m_selectedRow;

    /// <summary>The selected mail, if the player had not read it when it came up.</summary>
    private long? m_unseen;

    private static EmailProxy Mail => Proxy<EmailProxy>();

    public override void Update() => m_pane.Update();

    /// <summary>
    /// Gathering reports may still be waiting here if the player never left their tab.
    /// </summary>
    public override void WinClose() => SendDelayRead();

    protected override void Listen()
    {
        On(CmdConstant.UpdateEmail, () => RefreshView());
        // Selects the row before the deleted one: 3 gives 2, and 0 stays 0. Nothing is drawn here,
        // so the choice shows with the next Draw.
        On(CmdConstant.ChangeSelectEmailIndex, () => SetSelectItemData(Math.Max(0, (int)Mail.DeleteEmailListIndex - 1)));
    }

    protected override void InitData() => IsOpenUpdate = true;

    protected override void BindUIData()
    {
        m_pane = new MailPane(view.m_sv_haveMail_ListView);
        // Passed as a function, so that the pane is asked each time and not just once at binding.
        view.vb.HasMenu = () => m_pane.HasMenu;
        m_pages = new()
        {
            [EmailType.system] = view.m_UI_Item_MailPageBtnSys,
            [EmailType.report] = view.m_UI_Item_MailPageBtnReport,
            [EmailType.alliance] = view.m_UI_Item_MailPageBtnGuild,
            [EmailType.decree] = view.m_UI_Item_MailPageBtnPerson,
            [EmailType.collection] = view.m_UI_Item_MailPageBtnCollect,
        };
        // The tab of the newest unread mail replaces the remembered one, provided that the mail
        // has a table row.
        if (Mail.GetEmails.Values.Where(mail => !mail.IsRead).MaxBy(mail => mail.sendTime) is { } newest
            && MailTexts.KindOf(newest) is { } kind)
            Mail.MailCurrentPage = kind.tab;

        // The stored number may name a page without a tab button here, such as the sent mails.
        // Then the system tab is used.
        var remembered = m_pages.ContainsKey((EmailType)Mail.MailCurrentPage) ? (EmailType)Mail.MailCurrentPage : EmailType.system;
        // A mail row passed in on opening takes precedence. Without one the lookup gives null, and
        // the remembered tab applies.
        SwitchMenu((EmailType?)Data.Find<MailDefine>(OpenData(0))?.tab ?? remembered);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        foreach (var (page, tab) in m_pages)
        {
            tab.m_btn_btn_GameButton.OnClick(() =>
            {
                // Stored in the proxy, where BindUIData looks for it when the window is opened
                // again.
                Mail.MailCurrentPage = (int)page;
                SwitchMenu(page);
            });
        }

        view.m_UI_Item_Letter.m_btn_newMail_GameButton.OnClick(OnWriteEmail);
        view.m_UI_Item_Promulgate.m_btn_newMail_GameButton.OnClick(OnWriteEmail);
        // m_page is read at the click and not at binding, as each refresh replaces it.
        view.m_UI_Item_MailBtnOnButtomRead.m_btn_newMail_GameButton.OnClick(() =>
            Mail.MailOperatorRequest(m_page.UnreadOrUnclaimed, OperatorType.ReadGetReward));
        // Only the right button sends anything. The mails to delete are gathered when it is
        // pressed, from the page that is current by then.
        view.m_UI_Item_MailBtnOnButtomDeleteRead.m_btn_newMail_GameButton.OnClick(() => Alert.CreateAlert(DeleteReadText).SetLeftButton()
            .SetRightButton(() => Mail.MailOperatorRequest(m_page.DoneWith, OperatorType.DeleteRead)).SetDestructive().Show());
    }

    /// <summary>
    /// Showing and wiring go together, so a button's action belongs to the same mail as its
    /// visibility.
    /// </summary>
    private static void Offer(UI_Item_MailBtnOnButtom_SubView button, bool isOffered, Action action)
    {
        button.SetVisible(isOffered);
        button.m_btn_newMail_GameButton.OnClick(action);
    }

    private static Enum_DecreeType DecreeTypeOf(EmailInfo mail) =>
        mail.Type == MailType.KMailGuildDecree ? Enum_DecreeType.KEnumDecreeTypeGuild : Enum_DecreeType.KEnumDecreeTypeKing;

    /// <summary>
    /// A mail with an untaken attachment is refused with a tip, and no request is sent.
    /// </summary>
    private static void Save(EmailInfo mail)
    {
        if (mail.HasUntakenAttachment)
            Tip.CreateTip(ClaimBeforeSavingText).SetStyle(Tip.TipStyle.Middle).Show();
        else
            Mail.MailOperatorRequest([mail.emailIndex], OperatorType.Collect);
    }

    /// <summary>
    /// Both window layers are closed first, so that a chat window is not closed along with them.
    /// </summary>
    private static void Answer(EmailInfo mail)
    {
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowLayer);
        CoreUtils.uiManager.CloseLayerUI(UILayer.WindowPopLayer);
        Proxy<ChatProxy>().BeginChat(mail.senderId, mail.senderName, mail.MailInfo.Head, 0, "");
    }

    // The texts are taken as they were typed: the arguments of the mail's content are escaped.
    private static void EditDecree(EmailInfo mail, DecreeContent decree) => UI.s_writeAMail.Show(new WriteMailParam
    {
        writeType = WriteMailType.Decree,
        decreeType = DecreeTypeOf(mail),
        mailId = mail.emailIndex,
        index = (int)decree.NID,
        subTitle = decree.Subtitle.FirstOrDefault() ?? "",
        content = decree.Content.FirstOrDefault() ?? "",
    });

    /// <summary>
    /// The selection is taken from m_page, so the page is built first. On an empty tab row 0 yields
    /// no mail, and Draw shows the empty state.
    /// </summary>
    private void SwitchMenu(EmailType page)
    {
        m_currentPage = page;
        m_page = new MailPage(page, Mail.GetEmails.Values);
        SetSelectItemData(0);
        Draw(rewind: true);
    }

    private void RefreshView()
    {
        m_page = new MailPage(m_currentPage, Mail.GetEmails.Values);
        // The search goes through whole bundles, not just their entries: a newer report may have
        // become the entry of the bundle that holds the selected mail.
        var row = m_page.Entries.FindIndex(entry => m_page.MailsOf(entry).Exists(mail => mail.emailIndex == m_selected?.emailIndex));
        // If the mail has gone, the row before it is selected. When row 4 of five entries
        // vanishes, four remain, 4 is still within the count, and row 3 is chosen. Row 0, or a row
        // beyond the count, gives 0.
        SetSelectItemData(row >= 0 ? row : m_selectedRow > 0 && m_selectedRow <= m_page.Entries.Count ? m_selectedRow - 1 : 0);
        Draw(rewind: false);
    }

    private void SetSelectItemData(int row)
    {
        var before = m_selected?.emailIndex;
        (m_selectedRow, m_selected) = (row, m_page.Entries.ElementAtOrDefault(row));
        // Settled only when the selection changes. Draw has the mail marked as read, so a later
        // redraw of the same mail would find it read and forget that it was new to the player.
        if (m_selected?.emailIndex != before)
            m_unseen = m_selected != null && m_page.MailsOf(m_selected).Exists(mail => !mail.IsRead) ? m_selected.emailIndex : null;
    }

    private void Draw(bool rewind)
    {
        RefreshTabs();
        view.m_pl_mailNone.SetVisible(m_selected == null);
        view.m_pl_mailcontentbg_PolygonImage.SetVisible(m_selected != null);
        // PlaceOf gives the list a lasting identity for each entry, so a bundle is recognised even
        // when another mail has come to head it.
        view.m_sv_list_view_ListView.FillSteadily<UI_Item_MailBtn_SubView, EmailInfo>(m_page.Entries, m_page.PlaceOf, OnEmailItemEnter, rewind);
        // Relies on the order of EmailType: the tabs up to and including alliance have this
        // button.
        view.m_UI_Item_MailBtnOnButtomRead.SetVisible(m_selected != null && m_currentPage <= EmailType.alliance);
        view.m_UI_Item_MailBtnOnButtomDeleteRead.SetVisible(m_selected != null && m_currentPage != EmailType.decree);
        view.m_UI_Item_MailBtnOnButtomRead.m_btn_newMail_GameButton.SetInteractable(m_page.UnreadOrUnclaimed.Count > 0);
        view.m_UI_Item_MailBtnOnButtomDeleteRead.m_btn_newMail_GameButton.SetInteractable(m_page.DoneWith.Count > 0);
        view.m_UI_Item_Letter.SetVisible(m_currentPage == EmailType.alliance && MayWrite());
        view.m_UI_Item_Promulgate.SetVisible(m_currentPage == EmailType.decree && MayWrite());
        RefreshDownOtherBtn(m_selected);
        if (m_selected == null)
            return;

        MarkRead(m_selected);
        // The pane gets the whole bundle, with the selected mail first, as IMailBody expects.
        m_pane.Show(m_page.MailsOf(m_selected));
    }

    private void RefreshTabs()
    {
        foreach (var (page, tab) in m_pages)
        {
            var colour = page == m_currentPage ? ColorEnumType.LandObjName_White : ColorEnumType.TalentSkillBigGrat;
            tab.m_img_active_PolygonImage.SetVisible(page == m_currentPage);
            tab.m_lbl_languageText_LanguageText.Color = ColorHelper.Instance?.GetColor(colour) ?? Color.White;
            // A MailPage lists the mails of one tab but counts the unread ones of all, so the
            // current page serves every dot.
            tab.m_img_reddot_PolygonImage.SetVisible(m_page.UnreadOn(page) > 0);
            tab.m_lbl_reddotcount_LanguageText.text = UIHelper.NumerBeyondFormat(m_page.UnreadOn(page));
        }
    }

    private void OnEmailItemEnter(UI_Item_MailBtn_SubView cell, EmailInfo mail)
    {
        // -1 stands for no selection.
        cell.Refresh(mail, m_page.Entries.IndexOf(mail), m_selected?.emailIndex ?? -1);
        cell.BtnClickEvent = tapped =>
        {
            // The index is asked of the tapped cell at that moment, since the list may have been
            // filled anew after the cell was wired.
            SetSelectItemData(tapped.GetIndex());
            Draw(rewind: false);
        };
    }

    private void MarkRead(EmailInfo entry)
    {
        var unread = m_page.MailsOf(entry).Where(mail => !mail.IsRead).Select(mail => mail.emailIndex).ToList();
        // The entry's type decides for its whole bundle.
        if (entry.Type == MailType.KMailReportCollect)
        {
            // A set, because each redraw of the same entry brings the same unread ids again.
            m_readLater.UnionWith(unread);
            m_readLaterPage = m_currentPage;
        }
        else
        {
            Read(unread);
        }

        // Must follow the branch above, which makes the two tabs equal for a gathering report. For
        // any other mail they differ once the player has changed tabs, and the waiting ids are
        // sent.
        if (m_currentPage != m_readLaterPage)
            SendDelayRead();
    }

    /// <summary>Nobody waits for that.</summary>
    private static void Read(List<long> mails) => Tap.Aside(() => Mail.MailOperatorRequest(mails, OperatorType.Read));

    private void SendDelayRead()
    {
        // Mails deleted in the meantime are left out. The ids are copied into a new list, so
        // clearing the set below cannot empty a request that is still to run.
        Read([.. m_readLater.Where(Mail.GetEmails.ContainsKey)]);
        m_readLater.Clear();
    }

    /// <summary>
    /// Membership of an alliance comes first, then the right that fits the tab: decrees on the
    /// decree tab, mail on the others.
    /// </summary>
    private bool MayWrite() => Proxy<AllianceProxy>().HasJoinGuild()
        && Proxy<AllianceProxy>().GetSelfRoot(m_currentPage == EmailType.decree ? GuildRoot.Decree : GuildRoot.mail);

    private void OnWriteEmail()
    {
        // Asked again at the click, because the right may have been lost since the button was
        // drawn.
        if (!MayWrite())
            Tip.CreateTip(NoRightText).Show();
        else if (m_currentPage == EmailType.decree)
            UI.s_writeAMail.Show(new WriteMailParam { writeType = WriteMailType.Decree, decreeType = KEnumDecreeTypeGuild });
        else if (SystemOpen.IsSystemOpen(EnumSystemOpen.guild_mail))
            UI.s_writeAMail.Show(new WriteMailParam { writeType = WriteMailType.Guild });
    }

    private void RefreshDownOtherBtn(EmailInfo? mail)
    {
        view.m_pl_buttons.SetVisible(mail != null);
        // Without a table row there are no button lists to go by.
        if (mail == null || MailTexts.KindOf(mail) is not { } kind)
            return;

        // Missing lists count as empty, and decree is null for content of another type.
        var (buttons, decree) = (kind.operate ?? [], MailBody.Of(mail).content as DecreeContent);
        var mayChange = decree != null && Proxy<AllianceProxy>().GetSelfRoot(GuildRoot.Decree);
        var decreeButtons = mayChange ? kind.regulations_operate ?? [] : [];
        var mayDelete = (EmailType)kind.tab == EmailType.decree
            ? decreeButtons.Contains(DeleteDecreeButton)
            : buttons.Contains(DeleteButton);

        // The next mail takes the place of one that has gone from the page. Those that he knows go as fast as he taps.
        var deletion = view.m_UI_Item_MailBtnOnButtomDel;
        deletion.SetVisible(mayDelete);
        // Null if the selected entry held nothing unread when it came up.
        deletion.m_btn_newMail_GameButton.StandsFor = m_unseen;
        // The order is bound to this mail and its decree, not to whatever m_selected holds later.
        deletion.m_btn_newMail_GameButton.OnOrder(() => Tap.Once(() => Delete(mail, decree)));
        Offer(view.m_UI_Item_MailBtnOnButtomedit, decreeButtons.Contains(EditDecreeButton), () => EditDecree(mail, decree!));
        Offer(view.m_UI_Item_MailBtnOnButtomCollect, buttons.Contains(SaveButton) && !mail.isCollect, () => Save(mail));
        Offer(view.m_UI_Item_MailBtnOnButtomShare, buttons.Contains(ShareButton), () => ChatShares.Offer(mail));
        Offer(view.m_UI_Item_MailBtnOnButtomTrans, buttons.Contains(TranslateButton), m_pane.Translate);
        Offer(view.m_UI_Item_MailBtnOnButtomRe, buttons.Contains(AnswerButton) && mail.senderId != Proxy<PlayerProxy>().Rid,
            () => Answer(mail));
    }

    private void Delete(EmailInfo mail, DecreeContent? decree)
    {
        // The refusal comes before the proxy's deletion fields are set, so a refused deletion
        // leaves them as they were. After a valid one, DeleteEmailListIndex is what the
        // ChangeSelectEmailIndex handler starts from.
        if (mail.HasUntakenAttachment)
        {
            Tip.CreateTip(ClaimBeforeDeletingText).SetStyle(Tip.TipStyle.Middle).Show();
            return;
        }

        (Mail.DeleteEmailIndex, Mail.DeleteEmailListIndex) = (mail.emailIndex, m_selectedRow);
        if (decree != null)
            Mail.DeleteDecreeMailRequest(mail.emailIndex, (int)decree.NID, DecreeTypeOf(mail));
        else
            Mail.MailOperatorRequest([mail.emailIndex], OperatorType.Delete);
    }
}
