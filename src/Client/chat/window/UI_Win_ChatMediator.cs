/*
 * Runs the chat window by keeping one pair of state, the current tab and its contact, and
 * redrawing from it. Tabs, the contact list and outside events all lead to ShowChat, which settles
 * the read state of the contact being left, stores the new pair and then hands the contact to the
 * input and the transcript. A null contact means the list of talks on the private tab and an empty
 * page elsewhere. Later notifications refresh only the affected parts, and closing the window
 * settles the last contact in the same way.
 */
using Protomsg;
using static Protomsg.ChatType;

namespace Client;

/// <summary>The chat's drawer: a tab for each channel, and in it a conversation, the list of private talks, or an empty page.</summary>
public sealed class UI_Win_ChatMediator(SceneObject go) : WindowMediator<UI_Win_ChatView>(go)
{
    private const int KingdomTitle = 730402, AllianceTitle = 730401, PrivateTitle = 751002, GroupTitle = 751003;
    private const int NoAllianceText = 570091, NoTalkText = 751000, NoGroupText = 751001, NoLineText = 751004;

    private ChatTranscript m_transcript = null!;
    private ChatInput m_input = null!;
    private EmojiPanel m_emoji = null!;
    private ChatDetails m_details = null!;
    private ChatContactList m_contacts = null!;
    private ChatContact? m_currentContact;
    private ChatType m_curChatType;
    /// <summary>
    /// True from the moment MarkRead sends a clear request until the contact is left, when one quit
    /// request answers for however many were sent.
    /// </summary>
    private bool m_isSendClearNoticeCount;

    private static ChatProxy Chat => Proxy<ChatProxy>();

    /// <summary>
    /// ShowChat finds the toggle to switch on here, and the red points are counted per entry, so a
    /// channel without an entry gets neither.
    /// </summary>
    private (ChatType Type, UI_Item_ChatTab_SubView Tab)[] Tabs =>
        [(KChatKing, view.m_ck_world), (KChatGuild, view.m_ck_alliance), (KGroupChar, view.m_ck_Group), (KChatPrivate, view.m_ck_Private)];

    public override void LateUpdate() => m_input.OfferMembers();

    public override void WinClose()
    {
        // Everything below needs the chat proxy, so nothing is saved or sent once it is gone.
        if (FindProxy<ChatProxy>() == null)
            return;

        m_input.KeepDraft();
        SendCurContactReadRecord();
        Notify(CmdConstant.OnExitChatPanel, m_curChatType);
    }

    public override bool onMenuBackCallback()
    {
        // Back closes one layer at a time: first the details, and only on the next press the
        // window. Both count as handled.
        if (m_details.IsOpen)
            m_details.Hide();
        else
            Close();
        return true;
    }

    protected override void Listen()
    {
        On(CmdConstant.UpdateChatContact, () => OnContactsChanged(isDeletion: false));
        On(CmdConstant.DeleteChatContact, () => OnContactsChanged(isDeletion: true));
        On(CmdConstant.UpdateChatRedDot, RefreshContactRedPoints);
        On(CmdConstant.UpdateChatMsg, OnMessages);
        On(CmdConstant.BeginChat, contact => ShowChat(contact.channelType, contact));
        // Another window on the same layer takes this one's place; windows on other layers may
        // open over it.
        On(CmdConstant.OnShowUI, window =>
        {
            if (window.info.layer == UILayer.WindowLayer)
                Close();
        });
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        // The order matters. The transcript and the emoji panel take methods of the details and
        // the input as delegates, which needs those objects to exist already. The input's own
        // callbacks are lambdas that read the fields only when run, so they may name parts that
        // are built after it.
        m_details = new ChatDetails(view, RefreshContactRedPoints);
        m_input = new ChatInput(view, clicked: () => m_emoji.Show(false), sending: () => m_transcript.FollowNextMessage());
        m_transcript = new ChatTranscript(view, m_details.ShowPlayer, m_input.OnLongClickPlayerHead);
        m_emoji = new EmojiPanel(view, m_input.OnClickEmojiItem);
        m_contacts = new ChatContactList(view, contact => ShowChat(KChatPrivate, contact));
    }

    protected override void BindUIData()
    {
        // The window may be opened with a contact, with just a channel type, or with neither,
        // which leads to the kingdom's channel.
        var contact = view.data as ChatContact;
        ShowChat(contact?.channelType ?? view.data as ChatType? ?? KChatKing, contact);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        // Without a contact the private tab shows its list, so this is the way back from a talk.
        view.m_btn_chatshrink_GameButton.OnClick(() => ShowChat(KChatPrivate));
        view.m_btn_chatundisturb_GameButton.OnClick(SwitchKingdomMute);
        // The contact cannot be null here, because ShowChat hides this button when there is none.
        view.m_btn_chatsetting_GameButton.OnClick(() => m_details.Show(m_currentContact!));
        foreach (var (type, tab) in Tabs)
        {
            tab.m_ck_tab_GameToggle.OnChosen(() =>
            {
                // ShowChat stores the type before it switches the toggle on, so a toggle that
                // reports that change finds the types equal and does not start ShowChat again.
                if (type != m_curChatType)
                    ShowChat(type);
            });
        }
    }

    /// <param name="type">The tab.</param>
    /// <param name="contact">On the private tab, the talk to show in place of the list.</param>
    private void ShowChat(ChatType type, ChatContact? contact = null)
    {
        // Must come before the fields change, as it reads the contact that is being left.
        SendCurContactReadRecord();
        // Only the private tab keeps a missing contact as null, since that stands for its list.
        // The other tabs look up their channel's contact, which may still be null, as without an
        // alliance.
        contact ??= type == KChatPrivate ? null : Chat.GetChatContact(type);
        (m_curChatType, Chat.CurrentChannelType, m_currentContact) = (type, type, contact);
        // For a type without a tab, Find returns a default pair whose Tab is null, and the toggles
        // stay as they are.
        Array.Find(Tabs, each => each.Type == type).Tab?.m_ck_tab_GameToggle.IsOn = true;
        m_details.Hide();
        m_emoji.Show(false);

        ShowTitle();
        view.m_btn_chatshrink_GameButton.SetVisible(contact != null && type == KChatPrivate);
        view.m_btn_chatsetting_GameButton.SetVisible(contact != null && type != KChatKing);
        view.m_btn_chatundisturb_GameButton.SetVisible(contact != null && type == KChatKing);
        view.m_img_chatundisturb_PolygonImage.SetVisible(contact?.noDisturb == true);
        view.m_pl_talk.SetVisible(contact != null);
        if (contact != null)
        {
            // Comes before the red points are counted at the end, so that they no longer include
            // this contact's messages where it was marked read locally.
            MarkRead(contact);
            m_input.Begin(contact);
            m_transcript.Begin(contact);
        }

        RefreshContactList();
        RefreshContactRedPoints();
    }

    /// <summary>
    /// A private talk is titled with the other player's name, or with nothing while that is
    /// unknown; OnMessages sets the title again.
    /// </summary>
    private void ShowTitle() => view.m_lbl_name_LanguageText.text = m_curChatType switch
    {
        KChatKing => Text(KingdomTitle),
        KChatGuild => Text(AllianceTitle),
        KGroupChar => Text(GroupTitle),
        _ => m_currentContact == null ? Text(PrivateTitle) : Chat.GetContactInfo(m_currentContact.rid)?.name ?? "",
    };

    private void RefreshContactList()
    {
        var listed = m_contacts.Show(m_currentContact == null && m_curChatType == KChatPrivate);
        // An open conversation without a last message gets its own text, ahead of the texts for a
        // missing contact.
        var isSilent = m_currentContact is { lastMsg: null };
        view.m_lbl_chatNone_LanguageText.SetVisible(isSilent || (m_currentContact == null && listed == 0));
        view.m_lbl_chatNone_LanguageText.Set(m_curChatType switch
        {
            _ when isSilent => NoLineText,
            KChatGuild => NoAllianceText,
            KGroupChar => NoGroupText,
            _ => NoTalkText,
        });
    }

    // The alliance's channel comes and goes with the membership. A private talk goes when it is deleted; a new one is in no list.
    private void OnContactsChanged(bool isDeletion)
    {
        // Outside the private tab any change of contact counts, in both directions: joining an
        // alliance on its empty page turns null into a contact. A private talk must meet all the
        // conditions, since absence from PrivateContact is also true of one just begun. ShowChat
        // then gets no contact and falls back to the list.
        var isGone = m_curChatType == KChatPrivate
            ? isDeletion && m_currentContact is { lastMsg: null } talk && m_details.IsOpen && !Chat.PrivateContact.ContainsKey(talk.rid)
            : m_currentContact != Chat.GetChatContact(m_curChatType);
        if (isGone)
            ShowChat(m_curChatType);
        RefreshContactList();
        RefreshContactRedPoints();
    }

    /// <summary>
    /// Null news concerns every conversation. Otherwise the type must match, and the target too
    /// unless the contact's rid is 0: a talk with rid 7 ignores news for 8. The title and list are
    /// refreshed before this test, because news of other talks can change them.
    /// </summary>
    private void OnMessages(ChatNotifyData? news)
    {
        ShowTitle();
        RefreshContactList();
        if (m_currentContact is not { } contact
            || (news != null && (news.Type != contact.channelType || (contact.rid != 0 && news.targetID != contact.rid))))
            return;

        // Other channels are marked read when shown and when left, not at each message.
        if (contact.channelType == KChatPrivate)
            MarkRead(contact);
        m_transcript.Refresh();
    }

    /// <summary>
    /// Contacts with a unique index send a read record every time. The rest send a clear request
    /// only if something is unread, and are then marked read locally, so a repeated call sends
    /// nothing more.
    /// </summary>
    private void MarkRead(ChatContact contact)
    {
        if (contact.RedDotType == ChatRedDotType.UniqueIndex)
        {
            Chat.SendReadRecord(contact);
        }
        else if (contact.GetUnreadCountWithoutNoDisturb() > 0)
        {
            m_isSendClearNoticeCount = true;
            Send(new MsgCL2GSClearNoticeCountRequest { SendId = (ulong)contact.rid });
            contact.SetRead();
        }
    }

    private void SendCurContactReadRecord()
    {
        // A contact deleted in the meantime is no longer in AllContact and gets no read record,
        // but the quit request below may still be due for it.
        if (m_currentContact != null && Chat.AllContact.Contains(m_currentContact))
            MarkRead(m_currentContact);
        if (m_isSendClearNoticeCount)
            Send(new MsgCL2GSPrivateChatQuitRequest());
        m_isSendClearNoticeCount = false;
    }

    private void SwitchKingdomMute()
    {
        // ShowChat shows the mute button only on the kingdom's tab and with a contact, which is
        // what this relies on.
        var kingdom = m_currentContact!;
        kingdom.noDisturb = !kingdom.noDisturb;
        AudioManager.Instance.PlaySound(kingdom.noDisturb ? AudioEvent.ChatSecondaryOpen : AudioEvent.ChatSecondaryClose);
        view.m_img_chatundisturb_PolygonImage.SetVisible(kingdom.noDisturb);
        Chat.SendChatNoDisturb(kingdom);
        RefreshContactRedPoints();
    }

    private void RefreshContactRedPoints()
    {
        foreach (var (type, tab) in Tabs)
        {
            // A tab sums all contacts of its type: private talks with 2 and 3 unread show 5. The
            // private tab passes 0 as the second count, so only the first has a say there.
            var contacts = Chat.AllContact.FindAll(contact => contact.channelType == type);
            var muted = type == KChatPrivate ? 0 : contacts.Sum(contact => contact.GetUnreadCountWithoutNoDisturb());
            UI_Item_Contact_SubView.ShowUnread(tab.m_UI_Common_Redpoint, contacts.Sum(contact => contact.GetUnreadCount()), muted);
        }
    }
}
