/*
 * Runs the hero screen by joining three helpers: CaptainRoll for the list, CaptainStage for the
 * figure and StageCamera for camera moves and swipes. InitData creates them and calls Rebuild,
 * which sorts the list, settles on a hero and shows him. After that a tap or a swipe goes through
 * Select, while roster and bag changes go through Rebuild again. m_hero and m_nHeroIndex hold the
 * choice that these paths share, and m_crrSubPanel holds the windows lying over the screen. Those
 * windows report through notes, to which MakeRoom and Enter answer by moving camera, list and
 * details.
 */
using static Client.HeroProxy;

namespace Client;

/// <summary>The hero screen: the list on the left, the chosen hero on the stage, and the details on the right.</summary>
public sealed class CaptainMediator(SceneObject go) : WindowMediator<CaptainView>(go)
{
    private const int EquipmentSystem = 11000;

    private const float HeroStoryCameraPos = 2, HeroStarCameraPos = 2.3f, HeroSkillCameraPos = 2.1f, HeroTalentCameraPos = 5.1f;
    private const int SkillGuide = 1, TalentGuide = 2;
    private const string talentHeroBg = "ui_hero[img_talent_bg]";

    private static readonly UIInfo[] s_subWindows =
        [UI.s_captainStory, UI.s_captainStarUp, UI.s_captainSkillUp, UI.s_captainTalent, UI.s_captainEquip];

    private CaptainRoll m_roll = null!;
    private CaptainStage m_stage = null!;
    private StageCamera m_camera = null!;
    /// <summary>
    /// Null until Rebuild finds somebody to show. Later sorts keep the same hero, whatever place he
    /// moves to.
    /// </summary>
    private Hero? m_hero;
    /// <summary>
    /// The place of m_hero in m_roll.Heroes. Rebuild looks it up again after each sort, because
    /// swipes step from it and the slide direction is measured against it.
    /// </summary>
    private int m_nHeroIndex;
    private bool m_isClosed;

    private readonly HashSet<CaptainSubPanel> m_crrSubPanel = [];

    private UI_Item_CaptainData_SubView Details => view.m_UI_Item_CaptainData;

    /// <summary>
    /// The camera is updated before its FigureAlpha is read, so the figure fades with the position
    /// of this frame and not of the last.
    /// </summary>
    public override void Update()
    {
        m_roll.Update();
        m_stage.FitToScreen();
        m_camera.Update();
        m_stage.Alpha = m_camera.FigureAlpha;
    }

    public override bool onMenuBackCallback()
    {
        // Swallowed while the camera moves: the window manager would close the screen by force.
        if (!m_camera.IsMoving)
            AskToClose();
        return true;
    }

    /// <summary>
    /// From here on Open and Enter refuse, so a window that reports during the closing animation no
    /// longer moves the screen.
    /// </summary>
    public override void CloseAniStart()
    {
        base.CloseAniStart();
        m_isClosed = true;
        Details.Close(CaptainPanelAnimationType.CloseToMain);
        m_roll.Play("UA_IFCaptain_Left_Off");
    }

    /// <summary>
    /// Sets m_isClosed as well, so it holds even if CloseAniStart has not run. CanAndroidBack is
    /// static and must be turned on again, or it would stay off after the screen has gone.
    /// </summary>
    public override void WinClose()
    {
        (m_isClosed, CanAndroidBack) = (true, true);
        Proxy<HeroProxy>().OpenHeroPanel();
        Notify(CmdConstant.RefreshEquipRedPoint);
        AudioManager.Instance.PlaySound(AudioEvent.ExitWujiang);
        AudioManager.Instance.PlaySound(AudioEvent.ControlOutHeroShow);
    }

    public override void OpenAniEnd()
    {
        // The finger waits for the end of the opening animation. Data other than a task is ignored
        // here.
        if (view.data is GOScrptGuide guide)
            Guide(guide);
    }

    protected override void Listen()
    {
        // A change in the bag can bring the crests that make a hero ready to summon, so it
        // regroups the list just as a new hero does.
        On([CmdConstant.GetNewHero, CmdConstant.ItemInfoChange], Rebuild);
        On(CmdConstant.UpdateHero, OnHeroChanged);
        On(CmdConstant.RefreshEquipRedPoint, ShowEquipmentDot);
        On(CmdConstant.HeroSceneVisible, isVisible => view.m_UI_3D_Scene_RawImage.SetVisible(isVisible));
        On(CmdConstant.HeroListVisible, ShowList);
        ListenToSubPanels();
    }

    /// <summary>
    /// The order matters: the camera needs the stage's camera object, and Rebuild uses both the
    /// roll and the stage. Select and Rebuild are handed over as callbacks, so they find the fields
    /// filled by the time the player can act.
    /// </summary>
    protected override void InitData()
    {
        IsOpenUpdate = true;
        AudioManager.Instance.PlaySound(AudioEvent.ControlInHeroShow);
        Proxy<HeroProxy>().OpenHeroPanel();
        m_stage = new CaptainStage(view.m_UI_3D_Scene_RawImage, view.m_UI_Item_CharVoice);
        m_camera = new StageCamera(m_stage.Camera.Object, view.gameObject.Get<UIAnimationCurve>(), IsStageGrip, SelectNeighbour);
        m_roll = new CaptainRoll(view, Select, Rebuild);
        m_roll.Play("OpenNoArb");
        Details.Open(CaptainPanelAnimationType.OpenFromMain);
        Rebuild();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Interface.OnClick(AskToClose);
        view.m_UI_Item_CharVoice.SetInfo(OnFigureTapped);
        BindSubPanels();
    }

    /// <summary>
    /// Climbs from the widget, itself included, to the nearest object with a ViewBinder, or null if
    /// there is none. IsStageGrip uses it to tell widgets of equal name in different windows apart.
    /// </summary>
    private static SceneObject? WindowOf(SceneObject? widget)
    {
        while (widget != null && widget.Get<ViewBinder>() == null)
            widget = widget.Parent;
        return widget;
    }

    /// <summary>
    /// While a window is counted as open over the screen, neither the back button nor the menu key
    /// closes the screen.
    /// </summary>
    private void AskToClose()
    {
        if (m_crrSubPanel.Count == 0)
            Close();
    }

    private void OnHeroChanged(int heroId)
    {
        Rebuild();
        // The equipment window is told only about the hero on show, after the list and the details
        // have been renewed.
        if (heroId == m_hero?.config.hero_id)
            Notify(CmdConstant.HeroEquipSwitchHero, m_hero);
    }

    /// <summary>The figure stays as it is, unless this chooses the first hero.</summary>
    private void Rebuild()
    {
        var before = m_hero;
        m_roll.Sort();
        // An earlier choice wins, then the hero whom the opening task is about, then the first of
        // the list. It must follow Sort, which fills Heroes; an empty list leaves null.
        m_hero ??= HeroOfTask() ?? m_roll.Heroes.FirstOrDefault();
        m_roll.Show(m_hero);
        if (m_hero == null)
            return;

        m_nHeroIndex = m_roll.Heroes.IndexOf(m_hero);
        ShowDetails(m_hero);
        if (before == null)
            ShowFigure(m_hero, speaks: false);
    }

    /// <summary>The screen opens on whom the task is about.</summary>
    private Hero? HeroOfTask() =>
        view.data is GOScrptGuide task ? CaptainGuide.For(task, Details)?.Pick(m_roll.Heroes) : null;

    private void Select(Hero hero)
    {
        if (hero == m_hero)
            return;

        AudioManager.Instance.PlaySound(AudioEvent.GeneralSwitchSlide);
        m_roll.Mark(m_hero = hero);
        // The equipment window belongs to the hero before, so it closes on a change.
        if (m_crrSubPanel.Contains(CaptainSubPanel.Equip))
            UI.s_captainEquip.Close();
        ShowDetails(hero);
        ShowFigure(hero, speaks: true);
        var index = m_roll.Heroes.IndexOf(hero);
        // Compared with the old index, which is replaced only afterwards: from 2 to 5 the new
        // figure slides in from the right, from 5 to 2 from the left.
        m_camera.SlideIn(fromRight: index > m_nHeroIndex);
        m_nHeroIndex = index;
    }

    /// <summary>
    /// Steps along the order of the list. Index -1 or one past the end gives null, so a swipe at
    /// either end does nothing and does not wrap round.
    /// </summary>
    private void SelectNeighbour(int step)
    {
        if (m_roll.Heroes.ElementAtOrDefault(m_nHeroIndex + step) is not { } hero)
            return;

        Select(hero);
        m_roll.ScrollTo(hero, isGliding: true);
    }

    private void ShowDetails(Hero hero)
    {
        Details.setHero(hero);
        // Equipment is offered only for an owned hero and with the system open; autoPopTip is off
        // because this is a mere check, not a tap by the player.
        Details.OfferEquipment(hero.data != null && SystemOpen.IsSystemOpen(EquipmentSystem, autoPopTip: false));
        ShowEquipmentDot();
    }

    private void ShowFigure(Hero hero, bool speaks)
    {
        // A country without a row leaves the music as it is.
        if (Data.Find<ChooseInfluenceDefine>(hero.config.country) is { } civilisation)
            AudioManager.Instance.PlayHeroCivilizationBgm(civilisation.id);
        m_stage.Show(hero.config, speaks);
        view.m_img_cvbg_PolygonImage.SetVisible(hero.config.VoiceName != "");
        ClientUtils.LoadSprite(view.m_img_cv_PolygonImage, hero.config.VoiceName);
    }

    private void ShowEquipmentDot() => Details.m_UI_Common_Redpoint.ShowRedPoint(Proxy<BagProxy>().GetRegionRedPointCount());

    private void ShowList(bool isVisible) => m_roll.Play(isVisible ? "UA_IFCaptain_Left_On_2" : "UA_IFCaptain_Left_Off_2");

    /// <summary>The release of a swipe is a click too.</summary>
    private void OnFigureTapped()
    {
        if (m_hero != null && !m_camera.IsSwiped && !m_crrSubPanel.Contains(CaptainSubPanel.Equip))
            m_stage.React(m_hero.config);
    }

    /// <summary>Other windows have a backdrop of the same name; only the equipment window's lets a drag through.</summary>
    private bool IsStageGrip(SceneObject touched) =>
        touched.Name is "img_mask" or "btn_char" && m_crrSubPanel.All(panel => panel == CaptainSubPanel.Equip)
        && WindowOf(touched) is var window
        && (window == view.gameObject || window == UI.s_captainEquip.uiObj);

    /// <summary>
    /// Scrolls to and selects the best hero for the task before it points, because the button can
    /// depend on him: one held back by his stars needs the star button, another the experience
    /// button. If Pick finds nobody, the finger uses the hero already shown.
    /// </summary>
    private void Guide(GOScrptGuide task)
    {
        if (CaptainGuide.For(task, Details) is not { } guide)
            return;

        if (guide.Pick(m_roll.Heroes) is { } hero)
        {
            m_roll.ScrollTo(hero, isGliding: false);
            Select(hero);
        }

        if (m_hero != null)
            UIHelper.ShowFinger(new FingerTargetParam { AreaTarget = guide.TargetFor(m_hero), ArrowDirection = FingerTargetParam.AtCorner });
    }

    private void ListenToSubPanels()
    {
        On(CmdConstant.HeroStoryVisible, isOpen => MakeRoom(CaptainSubPanel.Story, isOpen, HeroStoryCameraPos));
        On(CmdConstant.HeroStarUpVisible, isOpen => MakeRoom(CaptainSubPanel.StarUp, isOpen, HeroStarCameraPos));
        On(CmdConstant.HeroSkillUpVisible, isOpen =>
        {
            MakeRoom(CaptainSubPanel.SkillUp, isOpen, HeroSkillCameraPos);
            if (isOpen)
                Notify(CmdConstant.FuncGuideTrigger, SkillGuide);
        });
        On(CmdConstant.HeroTalentVisible, isOpen =>
        {
            if (isOpen)
                Notify(CmdConstant.FuncGuideTrigger, TalentGuide);
            MakeRoom(CaptainSubPanel.Talent, isOpen, HeroTalentCameraPos);
            m_stage.ChangeHeroBg(isOpen ? talentHeroBg : null);
        });
        On(CmdConstant.HeroEquipVisible, isOpen => Enter(CaptainSubPanel.Equip, isOpen));
    }

    private void BindSubPanels()
    {
        view.m_btn_info_GameButton.OnClick(() => Open(UI.s_captainStory, m_hero, CmdConstant.HeroStoryVisible));
        Details.AddTalentButtonClickedEvent(() => Open(UI.s_captainTalent, m_hero, CmdConstant.HeroTalentVisible));
        Details.AddSkillUpButtonClickedEvent(() =>
            Open(UI.s_captainSkillUp, new HeroSkillUpParam(m_hero!, m_stage.SkillBackdrop), CmdConstant.HeroSkillUpVisible));
        Details.AddStarUpButtonClickedEvent(() =>
        {
            // The star window is opened only if RequireLevelForStar agrees; the other windows have
            // no such condition.
            if (m_hero != null && UI_Win_CaptainStarUpMediator.RequireLevelForStar(m_hero))
                Open(UI.s_captainStarUp, m_hero, CmdConstant.HeroStarUpVisible);
        });
        Details.m_btn_changeEquip_GameButton.OnClick(() => Open(UI.s_captainEquip, m_hero, CmdConstant.HeroEquipVisible));
    }

    /// <summary>
    /// Gate for all the windows over the screen. While the camera moves or another one is open the
    /// click is dropped, not queued. Sending the note from the callback keeps the screen in place
    /// until the window is there.
    /// </summary>
    private void Open(UIInfo window, object? data, Note<bool> announcement)
    {
        if (m_hero != null && !m_isClosed && !m_camera.IsMoving && !Array.Exists(s_subWindows, other => other.IsOpen))
            window.Show(data, () => Notify(announcement, true));
    }

    /// <summary>
    /// Enter comes first and can refuse, so a repeated note neither moves the camera nor replays
    /// the animation.
    /// </summary>
    private void MakeRoom(CaptainSubPanel panel, bool isOpen, float cameraPos)
    {
        if (!Enter(panel, isOpen))
            return;

        // The layout is mirrored in Arabic, so the camera moves the other way: 2.3 becomes -2.3.
        // Return needs no sign.
        if (isOpen)
            m_camera.MoveAside(LanguageUtils.IsArabic() ? -cameraPos : cameraPos);
        else
            m_camera.Return();
        ShowList(!isOpen);
        view.m_UI_Item_CharVoice.SetVisible(!isOpen);
        view.m_char_anim_Animator.Play(isOpen ? "Data2Stroy" : "Stroy2Data");
    }

    /// <returns>Whether that has changed anything.</returns>
    private bool Enter(CaptainSubPanel panel, bool isOpen)
    {
        // The set's own answer decides: the first "open" for Talent adds it and goes on, a second
        // finds it there and stops. Once the screen is closing the set is no longer touched.
        if (m_isClosed || !(isOpen ? m_crrSubPanel.Add(panel) : m_crrSubPanel.Remove(panel)))
            return false;

        // Each of these windows has its own way back.
        view.m_UI_Model_Interface.SetVisible(!isOpen);
        if (isOpen)
            Details.Close(CaptainPanelAnimationType.CloseToSubPanel);
        else
            Details.Open(CaptainPanelAnimationType.OpenFromSubPanel);
        return true;
    }
}
