/*
 * Shows the held temples and passes in sections, each made of a title row and one row with all its
 * cards. UpdateListView runs on opening and at each change of the holdings: RowsOf turns the
 * places into rows, and the list's callbacks then look up template, height and content in
 * m_lstViewData by index. Places that the client's tables lack are left out.
 */
namespace Client;

/// <summary>The holy lands and passes that the alliance holds.</summary>
public sealed class UI_Win_GuildHolyMediator(SceneObject go) : WindowMediator<UI_Win_GuildHolyView>(go)
{
    private const int PassTitle = 500774;
    private const float TitleHeight = 50, CardHeight = 168;

    /// <summary>
    /// Passes are missing on purpose of the lookup: their three groups all fall back to PassTitle
    /// and so share one section.
    /// </summary>
    private static readonly Dictionary<StrongHoldGroup, int> s_strongHoldLan = new()
    {
        [StrongHoldGroup.HolyPlace] = 500773,
        [StrongHoldGroup.Chancel] = 500772,
        [StrongHoldGroup.Shrine] = 500771,
        [StrongHoldGroup.Fane] = 500770,
    };

    private List<StrongHoldListData> m_lstViewData = [];

    /// <summary>A row of the list: its place among the list's templates.</summary>
    public enum StrongHoldItemShowType
    {
        /// <summary>
        /// The values 0, 1 and 2 index the list's ItemPrefabDataList, so the order here must match
        /// the order of the templates.
        /// </summary>
        Title,
        GuildHoly,
        /// <summary>
        /// Used for HolyPlace, Chancel and Shrine; Fane and the passes take GuildHoly.
        /// </summary>
        GuildHolyWithBuff,
    }

    protected override void Listen() => On(CmdConstant.AllianceHolyLandUpdate, UpdateListView);

    protected override void BindUIData() => UpdateListView();

    protected override void BindUIEvent() => view.m_UI_Model_Window_Type1.setCloseHandle(Close);

    /// <summary>The sections come in the order of their first places.</summary>
    private static List<StrongHoldListData> RowsOf(IEnumerable<AllianceWonderInfo> places) =>
    [
        .. places.Select(StrongHoldCardData.Of).OfType<StrongHoldCardData>()
            .GroupBy(card => s_strongHoldLan.GetValueOrDefault(card.group, PassTitle))
            .SelectMany(section => new StrongHoldListData[]
            {
                new(StrongHoldItemShowType.Title, section.Key, []),
                new(section.First().group <= StrongHoldGroup.Shrine
                    ? StrongHoldItemShowType.GuildHolyWithBuff
                    : StrongHoldItemShowType.GuildHoly, section.Key, [.. section]),
            }),
    ];

    private void UpdateListView()
    {
        // Must be set before Fill, because the callbacks read the field. A title has no cards and
        // gets a height of 50; a row of three cards gets 3 * 168 = 504.
        m_lstViewData = RowsOf(Proxy<AllianceProxy>().HolyLands.GetGuildHolyLandInfos().Values);
        view.m_lbl_text_LanguageText.SetVisible(m_lstViewData.Count == 0);
        var list = view.m_sv_list_view_ListView;
        list.SetVisible(m_lstViewData.Count > 0);
        list.Fill(m_lstViewData.Count, new ListView.FuncTab
        {
            GetItemPrefabName = item => list.ItemPrefabDataList[(int)m_lstViewData[item.index].showType],
            GetItemSize = item => m_lstViewData[item.index] is { cardDataLst.Count: > 0 and var count }
                ? CardHeight * count
                : TitleHeight,
            ItemEnter = item => ShowRow(item.go!, m_lstViewData[item.index]),
        });
    }

    private void ShowRow(SceneObject go, StrongHoldListData row)
    {
        switch (row.showType)
        {
            case StrongHoldItemShowType.Title:
                go.ViewAs<UI_Item_GuildHolyLine_SubView>().m_lbl_name_LanguageText.Set(row.title);
                break;
            case StrongHoldItemShowType.GuildHoly:
                ShowCards(go.ViewAs<UI_LC_GuildHoly1_SubView>().m_UI_Item_GuildHolyItem);
                break;
            // Only GuildHolyWithBuff is left here.
            default:
                ShowCards(go.ViewAs<UI_LC_GuildHoly2_SubView>().m_UI_Item_GuildHolyItem);
                break;
        }

        // The template holds one card, which Repeat uses for as many as the section has; card i
        // shows place i.
        void ShowCards(UI_Model_GuildHolyItem_SubView first) =>
            first.Repeat(row.cardDataLst.Count, (card, i) => card.Refresh(row.cardDataLst[i]));
    }

    /// <summary>
    /// An empty cardDataLst marks a title for the height calculation, so a card row must have at
    /// least one card. Grouping ensures that, as no group is empty.
    /// </summary>
    public sealed record StrongHoldListData(StrongHoldItemShowType showType, int title, IReadOnlyList<StrongHoldCardData> cardDataLst);
}
