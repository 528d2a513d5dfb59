/*
 * Lists a conversation's members under their initials, narrows the list by a search and hands the
 * chosen member to the callback in the window's ChatGroupData. BindUIData fills the list through
 * SearchMember, and each later change of the input starts a timer that calls it again.
 * SearchMember builds its rows anew from the open data, so no filter carries over.
 */
namespace Client;

/// <summary>Chooses one of a conversation's members, from under their initials or by a search.</summary>
public sealed class UI_Win_GroupChatMediator(SceneObject go) : WindowMediator<UI_Win_GroupChatView>(go)
{
    private const double SearchDelay = 1;
    /// <summary>
    /// Heads names that start with anything but 1 to 9 or A to Z, so "0ri" and "bob" stand here
    /// too.
    /// </summary>
    private const char Other = '#';

    private Timer? m_searchTimer;

    /// <summary>1 to 9, A to Z, then all else; under each the members keep their order.</summary>
    public static List<ChatGroupItem> InitItemInfo(IEnumerable<ChatGroupMember> members) =>
    [
        .. members.Where(member => member.name != "")
        .GroupBy(member => member.name[0] is (>= '1' and <= '9') or (>= 'A' and <= 'Z') ? member.name[0] : Other)
            .OrderBy(letter => letter.Key == Other ? char.MaxValue : letter.Key)
            .SelectMany(letter => letter.Select(member => new ChatGroupItem { Type = EnumChatGroupItemType.Member, MemberInfo = member })
                .Prepend(new ChatGroupItem { title = $"{letter.Key}" })),
    ];

    protected override void BindUIData() => SearchMember();

    protected override void BindUIEvent()
    {
        view.m_pl_content.setCloseHandle(Close);
        view.m_ipt_ipt_GameInput.onValueChanged.AddListener(_ =>
        {
            // Cancelling the pending search lets a burst of typing end in one search, SearchDelay
            // after the last change.
            m_searchTimer?.Cancel();
            m_searchTimer = After(SearchDelay, SearchMember);
        });
    }

    private void SearchMember()
    {
        var wanted = view.m_ipt_ipt_GameInput.text;
        // Initials have no MemberInfo, so any wanted text drops them and leaves members alone.
        // Case counts: "an" finds "Dan" but not "Ann".
        var rows = InitItemInfo(OpenData<ChatGroupData>().GroupMembers)
            .FindAll(row => wanted == "" || row.MemberInfo?.name.Contains(wanted) == true);
        view.m_sv_chat_ListView.Fill(rows.Count, new ListView.FuncTab
        {
            GetSelfPrefabsSize = true,
            GetItemPrefabName = item =>
                rows[item.index].MemberInfo == null ? UI_Item_ChatInitial_SubView.VIEW_NAME : UI_Item_ChatMember_SubView.VIEW_NAME,
            ItemEnter = item => OnGroupItemEnter(item.go!, rows[item.index]),
        }, rewind: true);
    }

    private void OnGroupItemEnter(SceneObject row, ChatGroupItem item)
    {
        if (item.MemberInfo is { } member)
            row.ViewAs<UI_Item_ChatMember_SubView>().SetInfo(member, () => OnClickMemberCallback(member));
        else
            row.ViewAs<UI_Item_ChatInitial_SubView>().m_lbl_Spell_LanguageText.text = item.title;
    }

    private void OnClickMemberCallback(ChatGroupMember member)
    {
        // The flag lets one choice through. It is cleared before the callback runs, so a second
        // tap stops here.
        if (OpenData<ChatGroupData>() is not { IsClickClose: true } data)
            return;

        data.IsClickClose = false;
        data.ClickCallback?.Invoke(member);
        Close();
    }
}
