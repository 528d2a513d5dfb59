namespace Client;

/// <summary>The private talks, the pinned ones first. At most one row shows the buttons that a swipe uncovers.</summary>
internal sealed class ChatContactList(UI_Win_ChatView view, Action<ChatContact> open)
{
    /// <summary>Takes a talk's weight below that of all others.</summary>
    private const int PinWeight = 10000;

    private ChatContact? m_curShowOptionBar;

    /// <returns>How many are listed.</returns>
    public int Show(bool isShown)
    {
        view.m_sv_contacts_ListView.SetVisible(isShown);
        if (!isShown)
        {
            m_curShowOptionBar = null;
            return 0;
        }

        var talks = Proxy<ChatProxy>().PrivateContactList.FindAll(talk => !talk.IsHide());
        talks.Sort(Conversations.Compare);
        view.m_sv_contacts_ListView.Fill<UI_Item_Contact_SubView, ChatContact>(talks, InitContactListItem);
        return talks.Count;
    }

    private void InitContactListItem(UI_Item_Contact_SubView row, ChatContact talk)
    {
        row.SetInfo(talk, isOpen: talk == m_curShowOptionBar);
        row.Listen(view.m_sv_contacts_ScrollRect, tapped: () => open(talk), swiped: isOpen => SetOptionBarStatus(isOpen ? talk : null));
        row.m_btn_delete_GameButton.OnClick(() => Proxy<ChatProxy>().RemoveContact(talk));
        row.m_btn_top_GameButton.OnClick(() =>
        {
            talk.SetIsTop((int)talk.channelType - (talk.isTop < 0 ? 0 : PinWeight));
            SetOptionBarStatus(null);
        });
    }

    private void SetOptionBarStatus(ChatContact? talk)
    {
        m_curShowOptionBar = talk;
        Show(true);
    }
}
