/*
 * Fills the view with one civilisation's hero, landscape, banner, special troop and sounds. Show
 * runs these parts in turn for a row; the hero's skeleton is finished later, when its loading
 * calls Greet. The state kept between calls is the last landscape's sprite, which lies behind the
 * next one. PreloadHeroes works apart from Show and loads the heroes of unlocked rows in a chain.
 */
using System.Globalization;
using Engine.UI;

namespace Client;

/// <summary>What is seen and heard of the selected civilisation.</summary>
internal sealed class CivilisationPage(CreateCharView view)
{
    /// <summary>The clip that brings the page up.</summary>
    public const string ShowClip = "UA_CreateCharView_CharShow";

    private const string Greeting = "greet";
    private const string Idle = "idle";
    private const float WelcomeSeconds = 0.35f;

    /// <summary>
    /// The sprite shown last, or null before the first landscape.
    /// </summary>
    private string? m_landscape;

    /// <summary>
    /// A missing record is logged and returned as null, so a caller must test the result before
    /// using it.
    /// </summary>
    private static T? Find<T>(int id) where T : class, new()
    {
        var record = CoreUtils.dataService.QueryRecord<T>(id);
        if (record == null)
            Log.Error($"not finder arm {id}");
        return record;
    }

    /// <summary>One after the other, while the player reads the welcome.</summary>
    public void PreloadHeroes(List<ChooseInfluenceDefine> table, int from = 0)
    {
        // Each finished load starts the search for the next. With ifLock values 0, 1, 0 it loads
        // row 0, searches from 1, loads row 2, then searches from 3, where FindIndex gives -1 and
        // the chain ends.
        var index = table.FindIndex(from, row => row.ifLock == 0);
        if (index >= 0)
            ClientUtils.PreLoadRes<SkeletonData>(view.gameObject, [table[index].heroRes], _ => PreloadHeroes(table, index + 1));
    }

    public void Show(ChooseInfluenceDefine row)
    {
        AudioManager.Instance.PlayCivilizationSound(row.id, isCreate: true);
        ShowHero(row);
        ShowBanner(row);
        ShowSpecialTroop(row);

        // The land comes over the welcome, whose dusk goes with it.
        if (view.m_pl_welcome.Object.Active)
            Tween.Fade(view.m_pl_welcome.Object.Get<CanvasGroup>()!, 0, WelcomeSeconds).OnComplete(() => view.m_pl_welcome.SetVisible(false));
        view.m_img_charCountryFlag_PolygonImage.SetVisible(true);
        view.m_pl_charChoose_Animator.SetVisible(true);
        // Starting at time 0 replays the clip from its beginning even if it has been played for an
        // earlier civilisation.
        view.m_pl_charChoose_Animator.Play(ShowClip, normalizedTime: 0);
    }

    private void ShowHero(ChooseInfluenceDefine row)
    {
        var figure = view.m_pl_heroOffset_SkeletonGraphic;
        // Hidden while the new skeleton loads, so the hero before is not seen at the new place;
        // Greet shows the figure again.
        figure.Object.SetActive(false);
        // Fewer than two coordinates leave the figure where it is, further ones are ignored, and Z
        // is kept.
        if (row.heroCoords is [var x, var y, ..])
            figure.Object.LocalPosition = figure.Object.LocalPosition with { X = x, Y = y };
        ClientUtils.LoadSkeleton(figure, row.heroRes, Greet);

        ClientUtils.TextSetColor(view.m_lbl_horeName_LanguageText, row.heronameColour);
        ClientUtils.TextSetColor(view.m_lbl_init_LanguageText, row.herotitleColour);
        ClientUtils.ImageSetColor(view.m_icon_point_PolygonImage, row.herotitleColour);
        view.m_lbl_cvName_LanguageText.Set(row.l_CV);
        if (Find<HeroDefine>(row.hero) is not { } hero)
            return;

        view.m_lbl_horeName_LanguageText.Set(hero.l_nameID);
        AudioManager.Instance.PlaySound(hero.voiceOpening);
        ShowLandscape(hero.heroScene);
    }

    private void Greet()
    {
        // The load may end after the figure has gone, so that is tested before anything is
        // touched.
        var figure = view.m_pl_heroOffset_SkeletonGraphic;
        if (figure.IsMissing())
            return;

        figure.Object.SetActive(true);
        // The greeting plays once and its end starts the idle loop.
        if (figure.Skeleton is { } skeleton)
            skeleton.Play(Greeting, false, () => skeleton.Play(Idle, true));
    }

    /// <summary>The new landscape fades in over the one before, or over the welcome. A change begins with the player's own.</summary>
    private void ShowLandscape(string sprite)
    {
        // Without the welcome, a first call puts the same sprite in front and behind, so nothing
        // seems to change. Later, with A shown and B chosen, A goes behind, B in front, and B is
        // remembered. Show starts the fade of the welcome only after this, so Active still holds
        // on the first choice made under it.
        if (!view.m_pl_welcome.Object.Active)
            m_landscape ??= sprite;
        var (front, back) = (view.m_img_scene_PolygonImage, view.m_img_sceneBefore_PolygonImage);
        ClientUtils.LoadSprite(back, m_landscape);
        m_landscape = sprite;
        ClientUtils.LoadSprite(front, sprite);
    }

    private void ShowBanner(ChooseInfluenceDefine row)
    {
        ClientUtils.ImageSetColor(view.m_img_charCountryFlag_PolygonImage, row.floorColour);
        ClientUtils.ImageSetColor(view.m_img_charCountryIcon_PolygonImage, row.markColour);
        ClientUtils.ImageSetColor(view.m_img_countrybg_PolygonImage, row.markColour);
        ClientUtils.ImageSetColor(view.m_img_countrybg_right_PolygonImage, row.markColour);
        ClientUtils.LoadSprite(view.m_img_charCountryIcon_PolygonImage, row.civilizationMark);
        ClientUtils.LoadSprite(view.m_img_font_PolygonImage, row.campIcon);
        ClientUtils.LoadSprite(view.m_img_charBuildBg_PolygonImage, row.cityShow);
        view.m_lbl_countryName_LanguageText.Set(row.l_civilizationID);
        view.m_lbl_spName_LanguageText.Set(row.l_addNameID);
        // Writes the sign out and counts zero as positive: 5 becomes "+5", -3 becomes "-3" and 0
        // becomes "+0".
        view.m_lbl_spDes_LanguageText.Set(
            row.l_addDesID, [.. row.addData.Select(percents => percents.ToString("+0;-0", CultureInfo.InvariantCulture))]);
    }

    private void ShowSpecialTroop(ChooseInfluenceDefine row)
    {
        ClientUtils.LoadSprite(view.m_img_spUnitIcon_PolygonImage, row.featureArmsShow);
        // An armsName of 1 or more takes the place of the first entry: with featureArms [7, 8],
        // armsName 0 looks up 7 and armsName 9 looks up 9. An empty featureArms leaves the name
        // alone in either case.
        if (row.featureArms is [var first, ..] && Find<TroopDefine>(row.armsName >= 1 ? row.armsName : first) is { } troop)
            view.m_lbl_spUnitName_LanguageText.Set(troop.name);
    }
}
