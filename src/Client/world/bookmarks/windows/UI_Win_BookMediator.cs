/*
 * Shows one page of map bookmarks at a time, with their count against the limit. The page index,
 * which is the toggle's place in BindUIEvent, picks the markers, the progress and the empty text
 * in RefreshView. Opening the window or switching pages rewinds the list; a notice of changed
 * markers refills it without rewinding.
 */
namespace Client;

/// <summary>The list of bookmarks: all, the three personal kinds, and the alliance's.</summary>
public sealed class UI_Win_BookMediator(SceneObject go) : WindowMediator<UI_Win_BookView>(go)
{
    private const int CountText = 181104;
    private const int AllPage = 0, GuildPage = 4;

    /// <summary>
    /// Indexed by page, so the order must match the toggles in BindUIEvent: page 4, the alliance's,
    /// takes 910016. A further page needs an entry here too, or RefreshView reads past the end.
    /// </summary>
    private static readonly int[] s_emptyTexts = [910015, 910018, 910019, 910020, 910016];

    private int m_currentPageIndex;

    private static MapMarkerProxy Markers => Proxy<MapMarkerProxy>();

    public override void WinClose() => FindProxy<MapMarkerProxy>()?.UpdateMapMarker();

    protected override void Listen() =>
        On([CmdConstant.MapMarkerInfoChangedFromOwner, CmdConstant.MapMarkerInfoChangedFromGuild], () => RefreshView(rewind: false));

    protected override void BindUIData() => RefreshView(rewind: true);

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_Type3.setCloseHandle(Close);
        UI_Item_BookGroup_SubView[] pages = [view.m_img_all, view.m_img_special, view.m_img_friends, view.m_img_enemy, view.m_img_alliance];
        pages[AllPage].m_ck_languageCheckBox_GameToggle.IsOn = true;
        foreach (var (index, page) in pages.Index())
            page.m_ck_languageCheckBox_GameToggle.OnChosen(() => SwitchPage(index));
    }

    private void SwitchPage(int page)
    {
        if (page == m_currentPageIndex)
            return;

        // Tests the page being left, so it must come before the index changes: going from 0 to 2
        // updates the markers, from 2 to 3 does not.
        if (m_currentPageIndex is AllPage or GuildPage)
            Markers.UpdateMapMarker();
        m_currentPageIndex = page;
        RefreshView(rewind: true);
    }

    private void RefreshView(bool rewind)
    {
        var markers = Markers.GetMapMarkerInfoListByPageIndex(m_currentPageIndex);
        var (count, limit) = Markers.CalMapMarkerProgress(m_currentPageIndex);
        view.m_sv_list_ListView.FillSteadily<UI_Item_BookList_SubView, MapMarkerCoord>(
            markers, marker => ((marker.markerIndex, marker.markerId), null), (row, marker) => row.Refresh(marker), rewind,
            view.m_lbl_none_LanguageText);
        view.m_lbl_num_LanguageText.Set(CountText, count, limit);
        view.m_lbl_none_LanguageText.Set(s_emptyTexts[m_currentPageIndex]);
    }
}
