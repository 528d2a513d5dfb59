/*
 * Turns the groups of ranks into one flat list of rows: a head for each rank and, below an
 * unfolded one, rows of several members side by side. Show builds the rows and hands them to the
 * list view, which picks a prefab and fills each row by its index. A click on a head flips the
 * fold in the group itself and calls Show again. The owner of the list can set the order of
 * members and add to the cells through Order, FillWide and FillNarrow.
 */
using System.Globalization;
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>An alliance's members below the heads of their ranks, which fold and unfold.</summary>
internal sealed class MemberList(ListView list, Action<GuildMemberData, SceneObject> openMenu)
{
    /// <summary>
    /// These numbers are also positions in the list view's ItemPrefabDataList, so they must match
    /// the order of the prefabs there.
    /// </summary>
    private const int HeadRow = 0, WideRow = 1, NarrowRow = 2;
    private const int OfficersRank = 4, WideCells = 4, NarrowCells = 2;
    private const int SeatsText = 730117;

    /// <summary>
    /// Rebuilt on every Show; a row's place here is its index in the list view.
    /// </summary>
    private readonly List<GuildMemberLevel> m_rows = [];
    private IReadOnlyList<GuildMemberLevel> m_ranks = [];

    /// <summary>In which order a rank's members stand; as they came without it.</summary>
    public Func<GuildMemberLevel, IEnumerable<GuildMemberData>> Order { get; init; } = rank => rank.members;

    /// <summary>Fills what only the own alliance's list shows of a member of rank 4.</summary>
    public Action<UI_Item_GuildMemR4_SubView, GuildMemberData> FillWide { get; init; } = (_, _) => { };

    /// <inheritdoc cref="FillWide"/>
    public Action<UI_Item_GuildMemR0_SubView, GuildMemberData> FillNarrow { get; init; } = (_, _) => { };

    public void Show(IReadOnlyList<GuildMemberLevel> ranks)
    {
        // Kept for the click on a head, which has to build all rows anew.
        m_ranks = ranks;
        m_rows.Clear();
        foreach (var rank in ranks)
            m_rows.AddRange(RowsOf(rank));
        list.Fill(m_rows.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => list.ItemPrefabDataList[m_rows[item.index].layoutIndex],
            GetSelfPrefabsSize = true,
            ItemEnter = item => FillRow(item.go!, m_rows[item.index]),
        });
    }

    private IEnumerable<GuildMemberLevel> RowsOf(GuildMemberLevel rank)
    {
        // The group itself serves as the head row, as its layoutIndex is left at 0. The click can
        // therefore change the real group and not a copy.
        yield return rank;
        if (!rank.selected)
            yield break;

        // Nine members of an unfolded rank 4 give the head and rows of 4, 4 and 1; five of another
        // rank give the head and rows of 2, 2 and 1.
        var (kind, cells) = rank.t_define.lv == OfficersRank ? (WideRow, WideCells) : (NarrowRow, NarrowCells);
        foreach (var members in Order(rank).Chunk(cells))
            yield return new GuildMemberLevel(rank.t_define) { layoutIndex = kind, subItemsData = [.. members] };
    }

    private void FillRow(SceneObject go, GuildMemberLevel row)
    {
        switch (row.layoutIndex)
        {
            case HeadRow:
                FillHead(go.ViewAs<UI_Item_GuildMemRankView>(), row);
                break;
            case WideRow:
                var wide = go.ViewAs<UI_LC_GuildMemR4View>();
                // As many cells as WideCells, in the order in which they are filled. The last row
                // of a rank may have fewer members than cells, so the count comes from the row.
                UI_Item_GuildMemR4_SubView[] four =
                    [wide.m_UI_Item_GuildMemR40, wide.m_UI_Item_GuildMemR41, wide.m_UI_Item_GuildMemR42, wide.m_UI_Item_GuildMemR43];
                four.Fill(row.subItemsData!.Count, (cell, index) => FillCell(cell, row.subItemsData[index]));
                break;
            default:
                var narrow = go.ViewAs<UI_LC_GuildMemR0View>();
                UI_Item_GuildMemR0_SubView[] two = [narrow.m_UI_Item_GuildMemR00, narrow.m_UI_Item_GuildMemR01];
                // subItemsData is set for every row that RowsOf makes below a head, hence the
                // null-forgiving operator.
                two.Fill(row.subItemsData!.Count, (cell, index) => FillCell(cell, row.subItemsData[index]));
                break;
        }
    }

    private void FillHead(UI_Item_GuildMemRankView head, GuildMemberLevel rank)
    {
        head.m_lbl_name_LanguageText.Set(rank.t_define.l_nameID);
        // Counts the whole group, folded or not. Only rank 4 shows its limit beside the count.
        head.m_lbl_count_LanguageText.text = rank.t_define.lv == OfficersRank
            ? Text(SeatsText, rank.members.Count, rank.t_define.researchersLimit)
            : rank.members.Count.ToString(CultureInfo.InvariantCulture);
        ClientUtils.LoadSprite(head.m_img_icon_PolygonImage, rank.t_define.icon);
        head.m_img_arrow_down_PolygonImage.SetVisible(!rank.selected);
        head.m_img_arrow_up_PolygonImage.SetVisible(rank.selected);
        head.m_btn_bg_GameButton.OnClick(() =>
        {
            // The fold lives in the group, so it outlasts the rows, and also a new list of members
            // where the caller passes the same groups again.
            rank.selected = !rank.selected;
            Show(m_ranks);
        });
    }

    private void FillCell(UI_Item_GuildMemR4_SubView cell, GuildMemberData member)
    {
        cell.m_UI_PlayerHead.LoadHeadCountry(0, member.Head);
        cell.m_lbl_name_LanguageText.text = member.Name;
        cell.m_lbl_pow_LanguageText.text = ClientUtils.FormatComma((long)member.BattlePower);
        // Hidden by default; FillWide runs last so that it can show them again where they apply.
        cell.m_btn_online_GameButton.SetVisible(false);
        cell.m_btn_job_GameButton.SetVisible(false);
        var office = Data.Find<AllianceOfficiallyDefine>((int)member.Official);
        // Set both ways, so a cell filled anew for a member without office does not keep the
        // former badge.
        cell.m_btn_office_GameButton.SetVisible(office != null);
        if (office != null)
            ClientUtils.LoadSprite(cell.m_img_office_PolygonImage, office.icon);
        cell.m_btn_rect_GameButton.OnClick(() => openMenu(member, cell.gameObject));
        // The badge lies on the cell as a button of its own, so it opens the same menu.
        cell.m_btn_office_GameButton.OnClick(() => openMenu(member, cell.gameObject));
        FillWide(cell, member);
    }

    private void FillCell(UI_Item_GuildMemR0_SubView cell, GuildMemberData member)
    {
        cell.m_UI_PlayerHead.LoadHeadCountry(0, member.Head);
        cell.m_lbl_name_LanguageText.text = member.Name;
        cell.m_lbl_pow_LanguageText.text = ClientUtils.FormatComma((long)member.BattlePower);
        cell.m_btn_online_GameButton.SetVisible(false);
        // Here the menu is given the head's button as its object, not the whole cell as in the
        // wide rows.
        cell.m_btn_bg_GameButton.OnClick(() => openMenu(member, cell.m_btn_PlayerHead_GameButton.Object));
        FillNarrow(cell, member);
    }
}
