/*
 * Fills and switches the details page that shares the chat window with the conversation. Show
 * handles the alliance's channel itself and hands a private talk to ShowPlayer; both end in
 * RefreshContactDetails, which stores the contact and sets the buttons to suit it. The handlers
 * attached in the constructor work on that stored contact, so they rely on a page having been
 * shown first.
 */
using Protomsg;

namespace Client;

/// <summary>The page about a player or the alliance's channel, in place of the conversation.</summary>
internal sealed class ChatDetails
{
    private const int MostHeads = 7;

    private readonly UI_Win_ChatView m_view;
    private ChatContact? m_contact;

    public ChatDetails(UI_Win_ChatView view, Action muted)
    {
        m_view = view;
        view.m_btn_returnfromdetail_GameButton.OnClick(Hide);
        view.m_btn_detailfunc_GameButton.OnClick(() =>
            Leave(() => (Proxy<AllianceProxy>().HasJoinGuild() ? UI.s_AllianceMain : UI.s_AllianceWelcome).Show()));
        view.m_btn_detailDelete_GameButton.OnClick(() =>
        {
            Chat.RemoveContact(m_contact!);
            Hide();
        });
        // Setting the toggle from code in RefreshContactDetails can raise this event too. The
        // comparison lets through a change by the player alone, so showing a page sends nothing to
        // the server.
        view.m_ck_nodisturb_GameToggle.ValueChanged.AddListener(isOn =>
        {
            if (m_contact!.noDisturb == isOn)
                return;

            m_contact.noDisturb = isOn;
            Chat.SendChatNoDisturb(m_contact);
            muted();
        });
    }

    public bool IsOpen => m_view.m_pl_detail.Object.Active;

    private static ChatProxy Chat => Proxy<ChatProxy>();

    public static List<ChatGroupMember> GetChatGroupMember() => [.. Proxy<AllianceProxy>().GetGuildAllMembers().Values
        .Select(member => new ChatGroupMember { rid = (long)member.PlayerId, headID = member.Head, name = member.Name })];

    public void Show(ChatContact contact)
    {
        if (contact.channelType == ChatType.KChatPrivate)
        {
            // The partner's info must be known already; a private talk without it cannot be shown
            // here.
            ShowPlayer(Chat.GetContactInfo(contact.rid)!);
            return;
        }

        var members = GetChatGroupMember();
        RefreshContactDetails(contact, Proxy<AllianceProxy>().GetGuildName(), [.. members.Select(member => member.headID)],
            () => UI.s_chatGroup.Show(new ChatGroupData { GroupMembers = members, ClickCallback = member => ShowOtherInfo(member.rid) }));
    }

    public void ShowPlayer(ContactInfo player)
    {
        // A player without a talk gets a temporary one, as the page needs a contact to hold the
        // mute setting.
        var talk = Chat.GetChatContact(ChatType.KChatPrivate, player.rid)
            ?? Chat.GetOrCreateTempPrivateContact(player.rid, EnumChatInfoQueryStatus.Completed, 0);
        RefreshContactDetails(talk, player.name ?? "", [player.headID], () => ShowOtherInfo(player.rid));
        m_view.m_btn_detailMsg_GameButton.OnClick(() => Chat.BeginChat(player));
    }

    public void Hide() => Switch(isOpen: false);

    private static void ShowOtherInfo(long playerId) => Leave(() => UIHelper.ShowPlayer(playerId));

    /// <summary>
    /// Closes the chat before the other window opens. Alliance and player pages are reached this
    /// way, while the member list opens over the chat.
    /// </summary>
    private static void Leave(Action open)
    {
        UI.s_chat.Close();
        open();
    }

    private void RefreshContactDetails(ChatContact contact, string title, string?[] heads, Action headsTapped)
    {
        // The contact has to be stored before the toggle is set below, or the toggle's handler
        // would compare with the previous contact and could mute that one.
        m_contact = contact;
        Switch(isOpen: true);
        m_view.m_lbl_detail_LanguageText.text = title;
        // Draws no more than seven heads: an alliance of 30 shows the first 7, a single player 1.
        // The member list behind the tap still holds them all.
        m_view.m_UI_Model_PlayerHead.Repeat(Math.Min(heads.Length, MostHeads), (head, i) => head.LoadPlayerIcon2(heads[i]));
        m_view.m_btn_chatGroupMember_GameButton.OnClick(headsTapped);
        m_view.m_ck_nodisturb_GameToggle.IsOn = contact.noDisturb;
        m_view.m_lbl_profile_LanguageText.SetVisible(contact.channelType == ChatType.KChatPrivate);
        m_view.m_btn_detailMsg_GameButton.SetVisible(contact.channelType == ChatType.KChatPrivate);
        m_view.m_btn_detailfunc_GameButton.SetVisible(contact.channelType == ChatType.KChatGuild);
        // A talk that is not in the private list, such as the alliance's channel, has nothing to
        // delete.
        m_view.m_btn_detailDelete_GameButton.SetVisible(Chat.PrivateContactList.Contains(contact));
    }

    /// <summary>
    /// The page and the conversation are switched together, so one of the two is visible.
    /// </summary>
    private void Switch(bool isOpen)
    {
        m_view.m_pl_detail.SetVisible(isOpen);
        m_view.m_pl_chat.SetVisible(!isOpen);
    }
}
