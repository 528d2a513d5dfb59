/*
 * Turns the sorted roster into rows of up to two heroes and keeps the list view, the marked hero
 * and the menu of orders in step. Sort must run before Show: it rebuilds Heroes and the rows, and
 * Show hands the row count to the list view, which calls Fill for each row it displays. Mark and
 * ScrollTo find a hero's row in the same data. Choosing an order saves it and calls back to the
 * screen, which sorts and shows again.
 */
using static Client.HeroProxy;

namespace Client;

/// <summary>The hero screen's list: those who can be summoned, the owned, and under a divider those whose crests are short.</summary>
internal sealed class CaptainRoll
{
    private const int HeroesInRow = 2;
    private const int QualityText = 200026, StarsText = 200027, LevelText = 200028, PowerText = 300005;
    private const int NotRecruitedText = 145015;

    private readonly CaptainView m_view;
    private readonly Action<Hero> m_chosen;
    private readonly (SortType Type, UI_Item_CaptionArrType_SubView Toggle, int TextId)[] m_orders;
    private List<ItemData> m_itemsData = [];
    /// <summary>
    /// Read once at creation under the player's own key; without a saved choice the order is Rare.
    /// </summary>
    private SortType m_sortType = (SortType)Preferences.GetInt(PreferenceKey, (int)SortType.Rare);
    private Hero? m_marked;
    /// <summary>
    /// Tells whether the next release may close the menu. Opening sets it to false, so the release
    /// of that same tap leaves the menu open and sets it to true; the release after that closes it.
    /// </summary>
    private bool m_bCheckArr;

    /// <param name="view">The screen.</param>
    /// <param name="chosen">Gets the hero whose head is tapped.</param>
    /// <param name="reordered">Runs when the player has picked another order.</param>
    public CaptainRoll(CaptainView view, Action<Hero> chosen, Action reordered)
    {
        (m_view, m_chosen) = (view, chosen);
        m_orders =
        [
            (SortType.Rare, view.m_UI_Item_CaptionArrType_Quality, QualityText),
            (SortType.Star, view.m_UI_Item_CaptionArrType_star, StarsText),
            (SortType.Level, view.m_UI_Item_CaptionArrType_level, LevelText),
            (SortType.Power, view.m_UI_Item_CaptionArrType_power, PowerText),
        ];
        view.m_btn_arr_GameButton.OnClick(ToggleOrders);
        foreach (var (type, toggle, _) in m_orders)
        {
            toggle.AddClickEvent(() =>
            {
                // The new order is set before the callback, because the callback sorts by
                // m_sortType.
                Preferences.SetInt(PreferenceKey, (int)(m_sortType = type));
                reordered();
            });
        }
    }

    /// <summary>In the order of the list, which a swipe follows too.</summary>
    public List<Hero> Heroes { get; private set; } = [];

    private static string PreferenceKey => $"{Proxy<PlayerProxy>().StoredName}_{PlayerPrefsName}";

    private ListView List => m_view.m_sv_captainHead_ListView;

    private SceneObject Orders => m_view.m_UI_Pop_arrType.Object;

    /// <summary>
    /// Builds the rows. With 2 summonable, 3 owned and 4 others there are 3 rows for the first
    /// five, the divider and 2 rows more, 6 in all. The divider is left out if nobody would stand
    /// below it.
    /// </summary>
    public void Sort()
    {
        Proxy<HeroProxy>().GetHerosBySort(out var owned, out var summonable, out var others, m_sortType);
        Heroes = [.. summonable, .. owned, .. others];
        m_itemsData = [.. Pairs([.. summonable, .. owned], UI_LC_Captain_SubView.VIEW_NAME)];
        if (others.Count > 0)
            m_itemsData.Add(new ItemData(UI_Item_CaptainPartline_SubView.VIEW_NAME, []));
        m_itemsData.AddRange(Pairs(others, UI_LC_CaptainUnSum_SubView.VIEW_NAME));

        m_view.m_lbl_count_LanguageText.text = $"{owned.Count}";
        // Find returns a default tuple for an order without a toggle; its TextId is 0, so the
        // label keeps its text.
        if (Array.Find(m_orders, order => order.Type == m_sortType) is { TextId: not 0 } known)
            m_view.m_lbl_arrtext_LanguageText.Set(known.TextId);
    }

    public void Show(Hero? marked)
    {
        m_marked = marked;
        List.Fill(
            m_itemsData.Count, new ListView.FuncTab { GetItemPrefabName = item => m_itemsData[item.index].prefabName, ItemEnter = Fill });
    }

    public void Mark(Hero hero)
    {
        // Looked up before m_marked changes, since the old row has to be redrawn to lose its mark.
        var before = RowOf(m_marked);
        m_marked = hero;
        List.RefreshItem(before);
        List.RefreshItem(RowOf(hero));
    }

    public void ScrollTo(Hero hero, bool isGliding) => List.ScrollList2IdxCenter(RowOf(hero), isGliding);

    public void Play(string state)
    {
        Orders.SetActive(false);
        m_view.m_UI_Item_CaptainList_Animator.Play(state);
    }

    /// <summary>Any release closes the orders, except the one that has opened them.</summary>
    public void Update()
    {
        if (!Orders.Active || !Input.PointerReleased)
            return;

        Orders.SetActive(!m_bCheckArr);
        m_bCheckArr = true;
    }

    private static IEnumerable<ItemData> Pairs(List<Hero> heroes, string template) =>
        heroes.Chunk(HeroesInRow).Select(pair => new ItemData(template, pair));

    /// <summary>
    /// Gives -1 for a hero who is in no row. The divider's array is empty, so it never matches.
    /// </summary>
    private int RowOf(Hero? hero) => m_itemsData.FindIndex(row => row.heros.Contains(hero));

    private void ToggleOrders()
    {
        m_bCheckArr = Orders.Active;
        Orders.SetActive(!Orders.Active);
        foreach (var (type, toggle, _) in m_orders)
            toggle.SetSelected(type == m_sortType);
    }

    private void Fill(ListView.ListItem item)
    {
        // An array without a first element is the divider, which gets only its text. Rows of both
        // hero templates are filled through UI_LC_Captain_SubView.
        if (m_itemsData[item.index].heros is not [_, ..] heroes)
        {
            item.go!.ViewAs<UI_Item_CaptainPartline_SubView>().m_lbl_text_LanguageText.Set(NotRecruitedText);
            return;
        }

        var row = item.go!.ViewAs<UI_LC_Captain_SubView>();
        row.SetHero(heroes);
        row.SelecteHero(m_marked);
        row.AddClickEvent(m_chosen);
    }

    /// <summary>A row; the divider has no heroes.</summary>
    private sealed record ItemData(string prefabName, Hero[] heros);
}
