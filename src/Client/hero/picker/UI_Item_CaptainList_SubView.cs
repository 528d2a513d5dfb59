/*
 * Lists heroes in rows, lets the player change their order, and hands the picked one to the
 * request's callback. SetData stores the request and calls HeroSortRefresh, which builds the whole
 * list again; a tap on an order in the popup leads to the same method. The heroes come from the
 * request's own offer if it has one, otherwise from SortHeroByType. Picking only invokes the
 * callback, so closing the panel is left to the host.
 */
using static Client.HeroProxy;

namespace Client;

/// <summary>The panel in which the player picks one of their heroes for a post.</summary>
public partial class UI_Item_CaptainList_SubView
{
    private const int HeroesInRow = 2;
    private const int QualityText = 200026;
    private const int StarsText = 200027;
    private const int LevelText = 200028;
    private const int PowerText = 300005;
    private const int RecommendedText = 200029;

    /// <summary>
    /// An empty request, so that sorting before SetData finds no null here.
    /// </summary>
    private CaptainListData m_data = new();
    private SortType m_sortType;

    /// <summary>
    /// Built at first use and then kept, because a field initializer cannot read the toggles, which
    /// are instance members.
    /// </summary>
    private (SortType Type, UI_Item_CaptionArrType_SubView Toggle, int TextId)[] Orders => field ??=
    [
        (SortType.Rare, m_UI_Item_CaptionArrType_Quality, QualityText),
        (SortType.Star, m_UI_Item_CaptionArrType_star, StarsText),
        (SortType.Level, m_UI_Item_CaptionArrType_level, LevelText),
        (SortType.Power, m_UI_Item_CaptionArrType_power, PowerText),
        (SortType.Recom, m_UI_Item_CaptionArrType_recom, RecommendedText),
    ];

    public void SetData(CaptainListData data)
    {
        m_data = data;
        m_UI_Item_CaptainPartline.m_lbl_text_LanguageText.text = data.title;
        HeroSortRefresh(data.type);
    }

    public void HeroSortRefresh(SortType type)
    {
        RefreshHeroTitleSortText(type);
        // An offered list is shown as it comes: ignoreHero, ignoreOut and the first place of
        // selectHero are applied only in SortHeroByType.
        var heroes = m_data.offer?.Invoke(type) ?? SortHeroByType(type);
        m_lbl_count_LanguageText.text = ClientUtils.FormatComma(heroes.Count);
        m_lbl_empty_LanguageText.SetVisible(heroes.Count == 0);
        // Five heroes make rows of 2, 2 and 1.
        m_sv_captainHead_ListView.Fill<UI_LC_Captain_SubView, Hero[]>([.. heroes.Chunk(HeroesInRow)], FillRow, rewind: true);
    }

    /// <summary>Those that the request lists, in their order.</summary>
    public List<Hero> SortHeroByType(SortType type)
    {
        Proxy<HeroProxy>().GetHerosBySort(out var owned, out _, out _, type);
        // False sorts before true and OrderBy is stable, so the holder of the post moves to the
        // front and the others keep the order they came in. Heroes are compared by reference, so
        // the request must carry the same objects as the roster.
        return
        [
            .. owned.Where(hero => hero != m_data.ignoreHero)
                .Where(hero => !m_data.ignoreOut || !Proxy<TroopProxy>().IsWarByHero(hero.config.hero_id))
                .OrderBy(hero => hero != m_data.selectHero),
        ];
    }

    public void RefreshHeroTitleSortText(SortType type)
    {
        m_UI_Pop_arrType_ArabLayoutCompment.SetVisible(false);
        m_sortType = type;
        // For an order that is not in the table, Find gives a default tuple with TextId 0, and the
        // label keeps its former text.
        if (Array.Find(Orders, order => order.Type == type) is { TextId: not 0 } known)
            m_lbl_arrtext_LanguageText.Set(known.TextId);
    }

    /// <summary>For a host that has a title of its own.</summary>
    public void InitUI() => m_UI_Item_CaptainPartline.SetVisible(false);

    protected override void BindEvent()
    {
        m_btn_arr_GameButton.OnClick(OfferOrders);
        m_btn_outside_GameButton.OnClick(() => m_UI_Pop_arrType_ArabLayoutCompment.SetVisible(false));
        foreach (var (type, toggle, _) in Orders)
            toggle.AddClickEvent(() => HeroSortRefresh(type));
    }

    private void OfferOrders()
    {
        // The marks are set on opening only, since choosing an order closes the popup.
        m_UI_Pop_arrType_ArabLayoutCompment.SetVisible(true);
        foreach (var (type, toggle, _) in Orders)
            toggle.SetSelected(type == m_sortType);
    }

    private void FillRow(UI_LC_Captain_SubView row, Hero[] heroes)
    {
        // Heroes go in first, because SelecteHero looks at which heads are active.
        row.SetHero(heroes);
        row.SelecteHero(m_data.selectHero);
        row.AddClickEvent(Pick);
    }

    private void Pick(Hero hero)
    {
        if (hero != m_data.selectHero)
            m_data.CloseCallback?.Invoke(hero);
    }
}
