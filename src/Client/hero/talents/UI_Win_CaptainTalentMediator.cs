/*
 * Runs the window in which a hero's talents are viewed, raised and reset. Opening it fills the
 * headers and tabs at once, while the trees are built later, when their drawings have loaded.
 * After that, notifications drive it: changed talents, a chosen page or a new name lead to a full
 * refresh, while a marked way or a change of zoom only repaints the trees. Taps on nodes open the
 * cards, which answer through notifications too. Switching and resetting pages go through a shared
 * queue of orders, and their conditions are looked at again when their turn comes.
 */
using Google.Protobuf;
using Protomsg;

namespace Client;

/// <summary>A hero's three trees of talents, on one of three pages.</summary>
public sealed class UI_Win_CaptainTalentMediator(SceneObject go)
    : CaptainSubPanelMediator<UI_Win_CaptainTalentView>(go, CmdConstant.HeroTalentVisible)
{
    private const int PointsText = 175016, RenamedText = 175027, WasResetText = 179000, AskSwitchText = 175028, AskResetText = 128020;

    /// <summary>
    /// Empty until the drawings have loaded; painting does nothing before then.
    /// </summary>
    private readonly List<TalentTree> m_trees = [];
    private HeroProxy.Hero m_hero = null!;
    private TalentGestures m_gestures = null!;
    /// <summary>
    /// The page viewed, from 1 to 3, which need not be the one in use; the talent to which the way
    /// is marked, or 0; and the power that the upgrade under way will add.
    /// </summary>
    private int m_curIndex, m_pathGoal, m_upPower;
    private bool m_isPageShow, m_minState, m_isUpSkillWillMax;

    protected override GameButton BackButton => view.m_UI_Model_Interface.m_btn_back_GameButton;

    private UI_Item_TalentTop_SubView[] Headers => field ??=
        [view.m_UI_Item_TalentTop1, view.m_UI_Item_TalentTop2, view.m_UI_Item_TalentTop3];

    private (PolygonImage Cloth, PolygonImage Sign)[] Banners => field ??=
    [
        (view.m_img_banner1_PolygonImage, view.m_img_sign1_PolygonImage), (view.m_img_banner2_PolygonImage, view.m_img_sign2_PolygonImage),
        (view.m_img_banner3_PolygonImage, view.m_img_sign3_PolygonImage),
    ];

    public override void Update() => m_gestures.Update();

    /// <summary>An open card goes first.</summary>
    public override bool onMenuBackCallback()
    {
        if (!view.m_UI_Item_TalentSkillplus.gameObject.Active && !view.m_UI_Item_TalentSkillPop.gameObject.Active)
            return base.onMenuBackCallback();

        ClosePopWin();
        return true;
    }

    public override void CloseAniStart()
    {
        AudioManager.Instance.PlaySound(AudioEvent.WindowCloseLevel2);
        ClosePopWin();
        base.CloseAniStart();
    }

    /// <summary>
    /// The offer's own Close also clears the marked way, so hiding its object directly would leave
    /// the marks on the tree.
    /// </summary>
    public void ClosePopWin()
    {
        view.m_UI_Item_TalentSkillplus.Close();
        view.m_UI_Item_TalentSkillPop.Close();
    }

    public void RefreshTalentList()
    {
        foreach (var tree in m_trees)
            tree.Paint(m_hero, m_curIndex, m_pathGoal, showsLevels: !m_minState);
    }

    protected override void Listen()
    {
        base.Listen();

        // The points come last, and they decide what the open card offers.
        On([CmdConstant.RefreshTalentInfo, CmdConstant.RefreshTalentPoint], Refresh);
        // Only the view changes here; the server hears of a page when the player switches to it.
        On(CmdConstant.ClickTalentPage, page =>
        {
            m_curIndex = page;
            Refresh();
        });
        On(CmdConstant.TalentUpLevel, Celebrate);
        On(CmdConstant.ResetTalentPage, () => Tip.CreateTip(WasResetText).Show());
        On(CmdConstant.RefreshTalentPageName, () =>
        {
            Tip.CreateTip(RenamedText).Show();
            Refresh();
        });
        // Talent.Ask sends this and the next notice just before its request, so both values are
        // ready when the upgrade is announced.
        On(CmdConstant.SetTalentPowerUp, power => m_upPower = power);
        On(CmdConstant.SetTalentSkillState, willSound => m_isUpSkillWillMax = willSound);
        On(CmdConstant.SetTalentPanelDrag, isAllowed => m_gestures.IsAllowed = isAllowed);
        On(CmdConstant.ShowTalentInvalidPop, data => view.m_UI_Item_TalentSkillplus.SetInfo(data));
        On(CmdConstant.ShowTalentUnlockPath, ShowUnlockPath);
        On(CmdConstant.HideTalentUnlockPath, () => ShowUnlockPath(0));
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_gestures = new TalentGestures(view.m_pl_bg, view.m_pl_left, OnGesture);
        m_gestures.ShowWhole();
        PlaceKeeper.Keep(view.m_pl_bg.ParentRect!, OnScreenResized);
        m_hero = OpenData<HeroProxy.Hero>();
        m_curIndex = m_hero.talentIndex;
        view.m_UI_Model_CaptainHead.SetHero(m_hero, isAddM: true);

        var trees = m_hero.GetTalentDefines().OfType<HeroTalentTypeDefine>().ToList();
        foreach (var tree in trees)
        {
            // A tree's type runs from 1 to 3 and picks its header, banner and root. This must come
            // before Refresh, as a header without a hero shows 0 points.
            Headers[tree.type - 1].InitData(m_hero, tree);
            ClientUtils.LoadSprite(Banners[tree.type - 1].Sign, tree.icon);
        }

        Refresh();
        ClientUtils.PreLoadRes(view.gameObject, [.. trees.Select(tree => tree.prefabricate)], drawings => Build(trees, drawings));
    }

    protected override void BindUIEvent()
    {
        base.BindUIEvent();
        view.m_btn_back_GameButton.OnClick(TogglePages);
        view.m_btn_reset.OnClick(ResetPage);
        view.m_btn_change.OnClick(SwitchPage);
    }

    private void Build(List<HeroTalentTypeDefine> trees, Dictionary<string, SceneObject> drawings)
    {
        SceneObject[] roots = [view.m_pl_PrefabRoot1.Object, view.m_pl_PrefabRoot2.Object, view.m_pl_PrefabRoot3.Object];
        // A tree whose drawing did not load is left out, and the others still appear.
        foreach (var tree in trees.Where(tree => drawings.ContainsKey(tree.prefabricate)))
        {
            var drawing = drawings[tree.prefabricate].Copy(roots[tree.type - 1]);
            drawing.Name = $"{tree.ID}_TalentTree";
            m_trees.Add(new TalentTree(drawing, tree.ID, Banners[tree.type - 1].Cloth.Color, OnNodeTapped));
        }

        // The Refresh at opening found no trees to paint, so the new ones get their first paint
        // here.
        RefreshTalentList();
    }

    private void Refresh()
    {
        view.m_lbl_talentPoint_LanguageText.Set(PointsText, m_hero.GetCurPageRemainPoint(m_curIndex));
        view.m_btn_reset.Enable(m_hero.TalentsOn(m_curIndex).Any());
        view.m_btn_change.SetVisible(m_curIndex != m_hero.talentIndex);
        foreach (var header in Headers)
            header.Refresh(m_curIndex);
        UI_Item_TalentPage_SubView[] tabs = [view.m_UI_TalentPage0, view.m_UI_TalentPage1, view.m_UI_TalentPage2];
        foreach (var (i, tab) in tabs.Index())
            tab.Init(m_hero, i + 1, m_curIndex);

        RefreshTalentList();
        view.m_UI_Item_TalentSkillPop.Refresh();
    }

    /// <summary>A node follows the finger that drags it, so the end of a drag is a click too.</summary>
    private void OnNodeTapped(HeroTalentGainTreeDefine row, SceneObject node)
    {
        // The talent keeps the page on which it was tapped, and its card goes on reading that
        // page.
        if (!m_gestures.IsMoving)
            view.m_UI_Item_TalentSkillPop.SetInfo(new TalentPopData(new Talent(m_hero, m_curIndex, row), node));
    }

    private void OnScreenResized()
    {
        m_gestures.ShowWhole();
        OnGesture();
    }

    private void OnGesture()
    {
        // The cards were placed beside nodes that have now moved.
        ClosePopWin();
        // The shade grows with the zoom: none at the smallest size, half at 1.1 times that, and
        // full from 1.2 times.
        view.m_img_dusk_PolygonImage.Color = view.m_img_dusk_PolygonImage.Color with { A = Math.Clamp((m_gestures.Nearness - 1) * 5, 0, 1) };
        // A gesture has many steps, but the nodes change only when their level labels come or go,
        // so the trees are repainted just then.
        if (m_minState == m_gestures.IsSmallest)
            return;

        m_minState = m_gestures.IsSmallest;
        RefreshTalentList();
    }

    private void ShowUnlockPath(int talentId)
    {
        // No node has the id 0, so it clears the marks in all trees; any other id marks a way only
        // in the tree that holds it.
        m_pathGoal = talentId;
        RefreshTalentList();
    }

    private void Celebrate()
    {
        if (m_isUpSkillWillMax)
            AudioManager.Instance.PlaySound(AudioEvent.TalentFull);
        // The gain is 0 for a talent on a page that is not in use, and then no effect is shown.
        // Both values are cleared afterwards, so that one upgrade's effects are not played for
        // another.
        if (m_upPower > 0)
            GrowthEffects.ShowPowerGain(view.gameObject, m_upPower);
        (m_isUpSkillWillMax, m_upPower) = (false, 0);
    }

    private void TogglePages()
    {
        m_isPageShow = !m_isPageShow;
        AudioManager.Instance.PlaySound(m_isPageShow ? AudioEvent.WindowSideMissonOpem : AudioEvent.WindowSideMissonClose);
        view.m_pl_talentPage_Animator.Play($"UA_Item_CaptainTalent_pl_talentPage_{(m_isPageShow ? "On" : "Off")}");
    }

    private void SwitchPage()
    {
        // The page is held here because the player may view another one before the order's turn
        // comes.
        var page = m_curIndex;
        Offer(AskSwitchText, new MsgCL2GSTalentSwitchIndexRequest { HeroId = (uint)m_hero.config.hero_id, TalentIndex = (uint)page },
            isWanted: () => m_hero.talentIndex != page);
    }

    /// <summary>A page that is not in use is reset for nothing, and without a question. It may be just being put to use.</summary>
    private void ResetPage()
    {
        var page = m_curIndex;
        var request = new MsgCL2GSResetTalentRequest { HeroId = (uint)m_hero.config.hero_id, TalentIndex = (uint)page };
        // InTurn gives back an action, and the last brackets run it at once. Reset compares the
        // pages only when its turn comes, so a switch that was ordered earlier already counts.
        InTurn(request, Reset, HasTalents)();

        void Reset()
        {
            if (page != m_hero.talentIndex)
                Request(request);
            else
                Offer(AskResetText, request, HasTalents);
        }

        bool HasTalents() => m_hero.TalentsOn(page).Any();
    }

    /// <summary>Shows the price first. If an order before this one has taken the last item, the player sees the new price.</summary>
    private void Offer(int questionId, IMessage request, Func<bool> isWanted)
    {
        // The price shown is remembered for Pay to compare with the one that holds when the
        // order's turn comes.
        var gems = TalentChangeData.GemPrice;
        UI.s_talentChangeAlert.Show(new TalentChangeData(Text(questionId), InTurn(request, Pay, isWanted)));

        void Pay()
        {
            if (TalentChangeData.GemPrice != gems)
                Offer(questionId, request, isWanted);
            else if (gems is not { } price || !Proxy<CurrencyProxy>().ShortOfDenar(price))
                Request(request);
        }
    }
}
