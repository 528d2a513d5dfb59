/*
 * Presents one hero with a figure, a card and a greeting by voice, and tells the tavern when the
 * window has been removed. InitData settles the parameter first, then ShowStage loads the picture
 * and the figure, and ShowCard fills in the texts and talents. The hero screen's stage is switched
 * off after the opening animation and on again when the closing one starts.
 */
namespace Client;

/// <summary>Which hero is presented, and for whom.</summary>
public sealed class CaptainSummonParam
{
    public const int Tavern = 1;

    public int Source;
    public int HeroId;
    public bool IsNew;

    /// <summary>The tavern hears when the window is gone.</summary>
    public Action? Callback;

    /// <summary>A hero who was owned already stands before whatever is behind the window.</summary>
    public bool IsHideBG;
}

/// <summary>Presents a hero who has been won. It is opened with a <see cref="CaptainSummonParam"/> or the hero's id.</summary>
public sealed class CaptainSummonMediator(SceneObject go) : WindowMediator<CaptainSummonView>(go)
{
    private const double FreezeTime = 0.35, ThawTime = 1;

    /// <summary>
    /// Set in the first step of InitData. Hero, ShowStage, ShowCard and OnRemove read it, so none
    /// of them may run earlier.
    /// </summary>
    private CaptainSummonParam m_param = null!;

    private HeroDefine Hero => Data.Get<HeroDefine>(m_param.HeroId);

    /// <summary>The hero screen's stage rests while it is covered.</summary>
    public override void OpenAniEnd() => Notify(CmdConstant.HeroSceneVisible, false);

    /// <summary>
    /// The stage returns before the animation has run, so that it is there as the window goes.
    /// WinClose sends the same message, so a listener must bear hearing it twice.
    /// </summary>
    public override void CloseAniStart()
    {
        base.CloseAniStart();
        Notify(CmdConstant.HeroSceneVisible, true);
    }

    public override void WinClose() => Notify(CmdConstant.HeroSceneVisible, true);

    public override void OnRemove()
    {
        base.OnRemove();
        // Other sources get no call, even with a Callback set. TavernResults relies on this call
        // to present its next hero.
        if (m_param.Source == CaptainSummonParam.Tavern)
            m_param.Callback?.Invoke();
    }

    protected override void InitData()
    {
        // Opened with a bare id, the window treats the hero as new and leaves Source at 0, so the
        // hero's own background shows and no callback runs.
        m_param = view.data as CaptainSummonParam ?? new CaptainSummonParam { HeroId = OpenData<int>(), IsNew = true };
        AudioManager.Instance.PlaySound(Hero.voiceOpening);
        ShowStage(Hero);
        ShowCard(Hero);
    }

    protected override void BindUIEvent()
    {
        view.m_pl_modelIF.OnClick(Close);
        view.m_pl_modelIF.SetVisible(!GuideLimits.RulesScreen);
        view.m_UI_Model_StandardButton_Blue_sure.OnClick(Close);
        view.m_btn_title_GameButton.OnClick(() => HeroTips.ShowCivilisation(Hero, view.m_btn_title_GameButton));
    }

    private static ColorEnumType ColorOf(int quality) => quality switch
    {
        2 => ColorEnumType.Excellent,
        3 => ColorEnumType.Elite,
        4 => ColorEnumType.Epic,
        5 => ColorEnumType.Legend,
        _ => ColorEnumType.Ordinary,
    };

    private void ShowStage(HeroDefine hero)
    {
        // Hidden only for a hero already owned whose caller has set IsHideBG.
        view.m_img_bg_PolygonImage.SetVisible(m_param.IsNew || !m_param.IsHideBG);
        view.m_img_hero_bg_PolygonImage.SetVisible(m_param.Source != CaptainSummonParam.Tavern);
        ClientUtils.LoadSprite(view.m_img_hero_bg_PolygonImage, hero.heroScene);
        // Quality 2 takes the first effect. Quality 1 gives index -1, for which ElementAtOrDefault
        // returns null, so no effect is added.
        if (RS.SummonArise.ElementAtOrDefault(hero.hero_quality - 2) is { } arise)
            ClientUtils.UIAddEffect(arise, view.m_pl_effect.Object);

        // The figure stands still for a moment as a shadow, before the light falls on it.
        var figure = view.m_spin_hero_SkeletonGraphic;
        ClientUtils.LoadSkeleton(figure, hero.heroModel, () =>
        {
            // Loading ends later, and the figure may be gone by then.
            if (figure.IsMissing())
                return;

            figure.Skeleton?.Play("idle", loop: true);
            // Both waits count from the end of loading: the figure moves for 0.35 seconds, stands
            // frozen until 1 second, and then goes on.
            After(ThawTime, () => figure.Freeze = false);
            After(FreezeTime, () =>
            {
                figure.Freeze = true;
                AudioManager.Instance.PlaySound(AudioEvent.UILotterSonvelEvent_ShowHeroShadow);
            });
        });
    }

    private void ShowCard(HeroDefine hero)
    {
        view.m_UI_Item_CaptainHead.SetHeroID(hero.hero_id);
        view.m_lbl_name_LanguageText.Set(hero.l_nameID);
        view.m_lbl_title_LanguageText.Set(hero.l_appellationID);
        view.m_lbl_text_LanguageText.Set(hero.l_desID);
        view.m_lbl_words_LanguageText.Set(hero.l_heroLanguage[0]);
        // The names of the qualities have consecutive text ids: quality 1 uses rareLanguage
        // itself, quality 5 uses rareLanguage + 4.
        view.m_lbl_quality_LanguageText.Set(Data.Config.rareLanguage + hero.hero_quality - 1);
        view.m_pl_qualityBg_PolygonImage.Color = ColorHelper.Instance?.GetColor(ColorOf(hero.hero_quality)) ?? Color.White;
        view.m_UI_Model_CaptainTalent.Repeat(hero.talent.Count, (cell, i) => cell.SetTalentId(hero.talent[i]));
        view.m_lbl_tipOnBtn_LanguageText.SetVisible(!m_param.IsNew);
        view.m_pl_new.SetVisible(m_param.IsNew);
        ShowIfAny(view.m_img_img_PolygonImage, Data.Find<ChooseInfluenceDefine>(hero.country)?.civilizationMark);
        ShowIfAny(view.m_img_cv_PolygonImage, hero.VoiceName);

        static void ShowIfAny(PolygonImage image, string? sprite)
        {
            // Without a sprite name the image is hidden, and the check below then skips the
            // loading.
            image.SetVisible(!string.IsNullOrEmpty(sprite));
            if (image.Object.Active)
                ClientUtils.LoadSprite(image, sprite);
        }
    }
}
