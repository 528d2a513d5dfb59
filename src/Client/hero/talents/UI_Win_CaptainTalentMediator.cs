using Protomsg;

namespace Client;

/// <summary>A hero's three trees of talents, on one of three pages.</summary>
public sealed class UI_Win_CaptainTalentMediator(SceneObject go)
    : CaptainSubPanelMediator<UI_Win_CaptainTalentView>(go, CmdConstant.HeroTalentVisible)
{
    private const int PointsText = 175016, RenamedText = 175027, WasResetText = 179000, AskSwitchText = 175028, AskResetText = 128020;

    private readonly List<TalentTree> m_trees = [];
    private HeroProxy.Hero m_Hero = null!;
    private TalentGestures m_gestures = null!;
    private int m_CurIndex, m_pathGoal, m_UpPower;
    private bool m_IsPageShow, m_minState, isUpSkillWillMax;

    protected override GameButton BackButton => view.m_UI_Model_Interface.m_btn_back_GameButton;

    private UI_Item_TalentTop_SubView[] Headers => field ??=
        [view.m_UI_Item_TalentTop1, view.m_UI_Item_TalentTop2, view.m_UI_Item_TalentTop3];

    public override void Update() => m_gestures.Update();

    public override void CloseAniStart()
    {
        AudioManager.Instance.PlaySound(AudioEvent.WindowCloseLevel2);
        ClosePopWin();
        base.CloseAniStart();
    }

    public void ClosePopWin()
    {
        view.m_UI_Item_TalentSkillplus.Close();
        view.m_UI_Item_TalentSkillPop.Close();
    }

    public void RefreshTalentList()
    {
        foreach (var tree in m_trees)
            tree.Paint(m_Hero, m_CurIndex, m_pathGoal, showsLevels: !m_minState);
    }

    protected override void Listen()
    {
        base.Listen();

        // The points come last, and they decide what the open card offers.
        On([CmdConstant.RefreshTalentInfo, CmdConstant.RefreshTalentPoint], Refresh);
        On<int>(CmdConstant.ClickTalentPage, page =>
        {
            m_CurIndex = page;
            Refresh();
        });
        On(CmdConstant.TalentUpLevel, Celebrate);
        On(CmdConstant.ResetTalentPage, () => Tip.CreateTip(WasResetText).Show());
        On(CmdConstant.RefreshTalentPageName, () =>
        {
            Tip.CreateTip(RenamedText).Show();
            Refresh();
        });
        On<int>(CmdConstant.SetTalentPowerUp, power => m_UpPower = power);
        On<bool>(CmdConstant.SetTalentSkillState, willSound => isUpSkillWillMax = willSound);
        On<bool>(CmdConstant.SetTalentPanelDrag, isAllowed => m_gestures.IsAllowed = isAllowed);
        On<TalentPopData>(CmdConstant.ShowTalentInvalidPop, data => view.m_UI_Item_TalentSkillplus.SetInfo(data));
        On<int>(CmdConstant.ShowTalentUnlockPath, ShowUnlockPath);
        On(CmdConstant.HideTalentUnlockPath, () => ShowUnlockPath(0));
    }

    protected override void InitData()
    {
        IsOpenUpdate = true;
        m_gestures = new TalentGestures(view.m_pl_bg, view.m_pl_left, OnGesture);
        m_gestures.ShowWhole();
        m_Hero = OpenData<HeroProxy.Hero>();
        m_CurIndex = m_Hero.talentIndex;
        view.m_UI_Model_CaptainHead.SetHero(m_Hero, isAddM: true);

        var trees = m_Hero.GetTalentDefines().OfType<HeroTalentTypeDefine>().ToList();
        foreach (var tree in trees)
            Headers[tree.type - 1].InitData(m_Hero, tree);
        Refresh();
        ClientUtils.PreLoadRes(view.gameObject, [.. trees.Select(tree => tree.prefabricate)], drawings => Build(trees, drawings));
    }

    protected override void BindUIEvent()
    {
        base.BindUIEvent();
        view.m_btn_back_GameButton.OnClick(TogglePages);
        view.m_btn_reset.AddClickEvent(ResetPage);
        view.m_btn_change.AddClickEvent(() => UI.s_talentChangeAlert.Show(new TalentChangeData(Text(AskSwitchText), SwitchPage)));
    }

    private void Build(List<HeroTalentTypeDefine> trees, Dictionary<string, SceneObject> drawings)
    {
        SceneObject[] roots = [view.m_pl_PrefabRoot1.Object, view.m_pl_PrefabRoot2.Object, view.m_pl_PrefabRoot3.Object];
        foreach (var tree in trees.Where(tree => drawings.ContainsKey(tree.prefabricate)))
        {
            var drawing = drawings[tree.prefabricate].Copy(roots[tree.type - 1]);
            drawing.Name = $"{tree.ID}_TalentTree";
            m_trees.Add(new TalentTree(drawing, tree.ID, OnNodeTapped));
        }

        RefreshTalentList();
    }

    private void Refresh()
    {
        view.m_lbl_talentPoint_LanguageText.Set(PointsText, m_Hero.GetCurPageRemainPoint(m_CurIndex));
        view.m_btn_reset.Enable(m_Hero.TalentsOn(m_CurIndex).Any());
        view.m_btn_change.SetVisible(m_CurIndex != m_Hero.talentIndex);
        foreach (var header in Headers)
            header.Refresh(m_CurIndex);
        UI_Item_TalentPage_SubView[] tabs = [view.m_UI_TalentPage0, view.m_UI_TalentPage1, view.m_UI_TalentPage2];
        foreach (var (i, tab) in tabs.Index())
            tab.Init(m_Hero, i + 1, m_CurIndex);

        RefreshTalentList();
        view.m_UI_Item_TalentSkillPop.Refresh();
    }

    /// <summary>A node follows the finger that drags it, so the end of a drag is a click too.</summary>
    private void OnNodeTapped(HeroTalentGainTreeDefine row, SceneObject node)
    {
        if (!m_gestures.IsMoving)
            view.m_UI_Item_TalentSkillPop.SetInfo(new TalentPopData(new Talent(m_Hero, m_CurIndex, row), node));
    }

    private void OnGesture()
    {
        ClosePopWin();
        if (m_minState == m_gestures.IsSmallest)
            return;

        m_minState = m_gestures.IsSmallest;
        RefreshTalentList();
    }

    private void ShowUnlockPath(int talentId)
    {
        m_pathGoal = talentId;
        RefreshTalentList();
    }

    private void Celebrate()
    {
        if (isUpSkillWillMax)
            AudioManager.Instance.PlaySound(AudioEvent.TalentFull);
        if (m_UpPower > 0)
            GrowthEffects.ShowPowerGain(view.gameObject, m_UpPower);
        (isUpSkillWillMax, m_UpPower) = (false, 0);
    }

    private void TogglePages()
    {
        m_IsPageShow = !m_IsPageShow;
        AudioManager.Instance.PlaySound(m_IsPageShow ? AudioEvent.WindowSideMissonOpem : AudioEvent.WindowSideMissonClose);
        view.m_pl_talentPage_Animator.Play($"UA_Item_CaptainTalent_pl_talentPage_{(m_IsPageShow ? "On" : "Off")}");
    }

    private void SwitchPage()
    {
        var request = new MsgCL2GSTalentSwitchIndexRequest { HeroId = (uint)m_Hero.config.hero_id, TalentIndex = (uint)m_CurIndex };
        if (TalentChangeData.GemPrice is { } gems)
            GemSpending.Ask(gems, () => Request(request));
        else
            Request(request);
    }

    /// <summary>A page that is not in use is reset for nothing, and without a question.</summary>
    private void ResetPage()
    {
        var request = new MsgCL2GSResetTalentRequest { HeroId = (uint)m_Hero.config.hero_id, TalentIndex = (uint)m_CurIndex };
        if (m_CurIndex != m_Hero.talentIndex)
        {
            Request(request);
            return;
        }

        UI.s_talentChangeAlert.Show(new TalentChangeData(Text(AskResetText), () =>
        {
            if (TalentChangeData.GemPrice is not { } gems || !Proxy<CurrencyProxy>().ShortOfDenar(gems))
                Request(request);
        }));
    }
}
