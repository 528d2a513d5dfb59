/*
 * Fills a list cell from a hero and lets the list mark it and listen for taps. SetHero keeps the
 * hero and redraws the cell; Selected and the listeners that receive a hero rely on the one kept,
 * so SetHero comes before them. SetHeroID draws head, stars and level from the hero's table row
 * and leaves the kept hero as it was.
 */
namespace Client;

/// <summary>A hero in a list: head, level and stars, or the fragments of one that is not owned; and marks for what can be done.</summary>
public partial class UI_Item_CaptainHead_SubView
{
    private const int FragmentsText = 181104;

    private static readonly Color s_outOfReach = new(0.27450982f, 0.25490198f, 0.25490198f, 1);

    public HeroProxy.Hero? hero { get; private set; }

    /// <summary>
    /// One instance serves the cell throughout, because it remembers the last effect asked for and
    /// uses that to destroy one that finishes loading too late.
    /// </summary>
    private AwakenedGlow Glow => field ??= new(m_pl_effect.Object, m_UI_Model_CaptainHead.m_UI_Model_CaptainHead_PolygonImage);

    /// <summary>
    /// The order matters: ShowHead lights the stars by their index from the left of this list.
    /// </summary>
    private UI_Model_HeadStar_SubView[] Stars => field ??=
    [
        m_UI_Model_HeadStar1, m_UI_Model_HeadStar2, m_UI_Model_HeadStar3, m_UI_Model_HeadStar4, m_UI_Model_HeadStar5, m_UI_Model_HeadStar6,
    ];

    /// <summary>
    /// White stands for a hero that is owned or can be summoned now; others are tinted dark.
    /// </summary>
    public static Color GetHeroHeadImageColor(HeroProxy.Hero hero) => hero.data != null || hero.CanSummon() ? Color.White : s_outOfReach;

    public void SetHero(HeroProxy.Hero hero)
    {
        this.hero = hero;
        var (id, isOwned) = (hero.config.hero_id, hero.data != null);
        // Drops the mark of the hero shown before, so a list that refills its cells calls Selected
        // again afterwards.
        m_img_selected_PolygonImage.Enabled = false;
        ShowHead(id, hero.star, isOwned ? $"{hero.level}" : "");
        SetEffect(hero.config.hero_quality, id);
        m_UI_Model_CaptainHead.m_img_char_PolygonImage.Color = GetHeroHeadImageColor(hero);

        m_img_level_PolygonImage.SetVisible(isOwned);
        m_pl_stars_GridLayoutGroup.SetVisible(isOwned);
        // Ownership is tested first, so talent points and skills are looked at only for a hero
        // that has data.
        m_img_promote_PolygonImage.SetVisible(isOwned && (hero.GetCurPageRemainPoint(hero.talentIndex) >= 1 || hero.IsCanUpSkill()));
        m_img_headDark_PolygonImage.SetVisible(false);
        m_pl_summon_VerticalLayoutGroup.SetVisible(!isOwned);
        m_img_summon_PolygonImage.SetVisible(hero.CanSummon());
        if (!isOwned)
            m_lbl_count_LanguageText.Set(FragmentsText, hero.itemCount, hero.config.hero_debris_num);

        var player = Proxy<PlayerProxy>();
        // Hidden first because SetHeroState can show the badge but does not hide it; a refilled
        // cell would otherwise keep the badge of a former defender.
        m_img_state_defense_PolygonImage.SetVisible(false);
        if (player.MainHeroId == id || player.DeputyHeroId == id)
            SetHeroState(RS.HeroState_defendCity);
    }

    /// <summary>The hero as it is when it is summoned.</summary>
    public void SetHeroID(int id) => ShowHead(id, Data.Get<HeroDefine>(id).initStar, "1");

    public void SetEffect(int rare, int id) => Glow.Show(rare, id, isSmall: true);

    public void LoadEffect(string effectName) => Glow.Load(effectName);

    public void SetHeroState(string? path)
    {
        if (!string.IsNullOrEmpty(path))
            m_img_state_defense_PolygonImage.SetVisible(true);
        ClientUtils.LoadSprite(m_img_state_defense_PolygonImage, path);
    }

    /// <summary>Marks the cell exactly if it shows this hero, and tells whether it does.</summary>
    public bool Selected(HeroProxy.Hero? hero)
    {
        // The null test matters for a cell not yet filled: there both sides are null, and
        // Selected(null) would mark it.
        var isMatch = hero != null && hero == this.hero;
        m_img_selected_PolygonImage.SetVisible(isMatch);
        m_img_selected_PolygonImage.Enabled = isMatch;
        return isMatch;
    }

    /// <summary>Each of these replaces the listener before it.</summary>
    public void AddClickEvent(Action call) => m_UI_Item_CaptainHead_GameButton.OnClick(call);

    /// <summary>
    /// The hero is read at the tap, not when the listener is added, so a refilled cell passes its
    /// new hero. The cell must be filled before it is tapped.
    /// </summary>
    public void AddClickEvent(Action<HeroProxy.Hero> call) => AddClickEvent(() => call(hero!));

    public void AddClickEvent(Action<HeroProxy.Hero, UI_Item_CaptainHead_SubView> call) => AddClickEvent(() => call(hero!, this));

    private void ShowHead(int id, int stars, string level)
    {
        m_UI_Model_CaptainHead.SetHero(id);
        m_lbl_lv_LanguageText.text = level;
        // With 4 stars, indices 0 to 3 are shown and 4 and 5 hidden, which also clears what a
        // former hero left.
        for (var i = 0; i < Stars.Length; i++)
            Stars[i].SetVisible(i < stars);
    }
}
