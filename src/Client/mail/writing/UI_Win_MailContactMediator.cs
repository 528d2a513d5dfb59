/*
 * Lets the player tick receivers in two tabs, recent contacts and alliance members by rank, and
 * hands the ticked ones to the writing window. Each tab's people are read once into ContactGroup
 * objects, which also keep the ticks. SwitchTo shows the groups of the active tab, and Show turns
 * them into rows of one list. OnSure gathers the ticks of both tabs, sends them as a notification
 * and closes the window.
 */
using Engine.UI;

namespace Client;

/// <summary>Chooses a mail's receivers from the recent contacts and from the alliance.</summary>
public sealed class UI_Win_MailContactMediator(SceneObject go) : WindowMediator<UI_Win_MailContactView>(go)
{
    private const int RecentTab = 1, AllianceTab = 2;
    private const int RecentText = 570088, RankText = 570089;
    private const int NoContactsText = 570092, NoAllianceText = 570091;
    private const int Columns = 2;

    /// <summary>
    /// Null until the tab's listener first runs, then kept while the window lives. The ticks are in
    /// these groups, so reading them again would lose the player's choice.
    /// </summary>
    private List<ContactGroup>? m_recent;
    private List<ContactGroup>? m_members;

    protected override void BindUIEvent()
    {
        var frame = view.m_UI_Model_Window_Type1;
        frame.setCloseHandle(Close);
        frame.AddPageListener(RecentTab, OnLastContact);
        frame.AddPageListener(AllianceTab, OnAllianceMember);
        frame.ActivePage(RecentTab);
        view.m_btn_sure.OnClick(OnSure);
    }

    private static List<ContactGroup> ReadContactData() =>
        RecentContacts.Load() is { Count: > 0 } contacts ? [new ContactGroup(Text(RecentText), contacts)] : [];

    /// <summary>
    /// The player is left out of his own rank. A rank that holds nobody else still becomes a group,
    /// shown as a heading with the count 0.
    /// </summary>
    private static List<ContactGroup> ReadAllianceData()
    {
        var (alliance, own) = (Proxy<AllianceProxy>(), (ulong)Proxy<PlayerProxy>().Rid);
        return alliance.HasJoinGuild()
            ? [.. alliance.GetGuildMemberLevels().Select(level => new ContactGroup(Text(RankText, level.t_define.lv),
                level.members.Where(member => member.PlayerId != own).Select(member =>
                    WriteMailReceiverInfo.Of(member.PlayerId, member.Name, alliance.GetGuildShortName(), member.Head))))]
            : [];
    }

    /// <summary>
    /// The groups are read before SwitchTo looks at isOn, so the first call fills the field even
    /// when it reports the tab as switched off.
    /// </summary>
    private void OnLastContact(bool isOn) => SwitchTo(isOn, m_recent ??= ReadContactData(), NoContactsText);

    private void OnAllianceMember(bool isOn) => SwitchTo(isOn, m_members ??= ReadAllianceData(), NoAllianceText);

    private void SwitchTo(bool isOn, List<ContactGroup> groups, int emptyText)
    {
        if (!isOn)
            return;

        view.m_lbl_none_LanguageText.Set(emptyText);
        view.m_lbl_none_LanguageText.SetVisible(groups.Count == 0);
        Show(groups, rewind: true);
    }

    /// <summary>Each group's heading, then its people two by two.</summary>
    private void Show(List<ContactGroup> groups, bool rewind)
    {
        // First is the index of a row's first person, or -1 for a heading. A group of 5 gives (5 +
        // 2 - 1) / 2 = 3 rows of people, so its rows carry -1, 0, 2 and 4.
        var rows = groups.SelectMany(group => Enumerable.Range(0, (group.People.Count + Columns - 1) / Columns)
            .Select(row => (Group: group, First: row * Columns)).Prepend((Group: group, First: -1))).ToList();
        view.m_sv_list_ListView.Fill(rows.Count, new ListView.FuncTab
        {
            GetSelfPrefabsSize = true,
            GetItemPrefabName = item =>
                rows[item.index].First < 0 ? UI_Item_MailContactTag_SubView.VIEW_NAME : UI_Item_MailContactList_SubView.VIEW_NAME,
            ItemEnter = item =>
            {
                var (group, first) = rows[item.index];
                // A click on the heading can change the tick of everyone in the group, so the
                // whole list is filled again, without rewinding, to keep the player's place in it.
                if (first < 0)
                    ShowHeading(item.go!.ViewAs<UI_Item_MailContactTag_SubView>(), group, () => Show(groups, rewind: false));
                else
                    ShowPeople(item.go!.ViewAs<UI_Item_MailContactList_SubView>(), group, first);
            },
        }, rewind);
    }

    private static void ShowHeading(UI_Item_MailContactTag_SubView row, ContactGroup group, Action changed)
    {
        row.m_lbl_titleName_LanguageText.text = group.Title;
        row.m_lbl_count_LanguageText.text = $"{group.People.Count}";
        row.m_img_select_PolygonImage.SetVisible(group.IsTicked);
        row.m_btn_select_GameButton.OnClick(() =>
        {
            group.ToggleAll();
            changed();
        });
    }

    private static void ShowPeople(UI_Item_MailContactList_SubView row, ContactGroup group, int first)
    {
        UI_Item_MailContact_SubView[] cells = [row.m_UI_Item_MailContact1, row.m_UI_Item_MailContact2];
        // Here i is an index into the group's people, not into the two cells: the row with first 2
        // shows persons 2 and 3.
        cells.Fill(group.People.Count, (cell, i) =>
        {
            var person = group.People[i];
            cell.m_UI_Model_PlayerHead.LoadPlayerIcon(person.headId, person.headFrameID);
            cell.m_lbl_name_LanguageText.text = MailBody.PlayerName(person.stableName, person.GuildAbbName);
            cell.m_img_select_PolygonImage.SetVisible(group.IsChosen(person));
            cell.m_btn_select_GameButton.OnClick(() =>
            {
                group.Toggle(person);
                // One person's tick alters this cell only, so the list need not be filled again.
                cell.m_img_select_PolygonImage.SetVisible(group.IsChosen(person));
            });
        }, first);
    }

    private void OnSure()
    {
        // A tab that was not read adds nobody. Someone ticked in both tabs is taken once, from the
        // recent contacts, because they come first.
        var chosen = (m_recent ?? []).Concat(m_members ?? []).SelectMany(group => group.Chosen).DistinctBy(person => person.stableRid);
        // An empty list is sent as well; MailReceivers.Choose then goes back to a typed name.
        Notify(CmdConstant.OnSelectEmailTarget, chosen.ToList());
        Close();
    }
}
