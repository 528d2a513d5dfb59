/*
 * Keeps a resource point's pop-up in step with the point until it closes. BindUIData finds the
 * point by name, fills in what depends on its kind and starts a one-second timer. Refresh, called
 * by that timer and by OnChanged, fetches the point again by id and redraws lines, buttons and
 * height. The single button can recall, lead to research or gather; Refresh picks its caption and
 * OnBtnGatherClick its action by the same order of tests, so change both together.
 */
namespace Client;

/// <summary>The pop-up of a resource point. It is opened with the name of the point's scene object.</summary>
public sealed class UI_Pop_WorldObjectInfoMediator(SceneObject go) : WindowMediator<UI_Pop_WorldObjectInfoView>(go)
{
    private const int GatherText = 500007, ResearchText = 770207, RecallText = 500010, ResearchHint = 500101;
    private const int ResourcePointGuide = 23, JumpToResearch = 10005007;
    /// <summary>
    /// Indexes into the recorded heights of the window's content.
    /// </summary>
    private const int WithButtons = 0, WithoutButtons = 1, WithGemCount = 2;
    private const double WayIntoCity = 0.81;

    private RssCollectLandObjData m_point = null!;
    /// <summary>
    /// Null until BindUIData has found a point. OnChanged uses that as the sign that m_point is set
    /// as well.
    /// </summary>
    private ResourceGatherTypeDefine? m_kind;

    private UI_Item_WorldObjectPopBtns_SubView Buttons => view.m_UI_Item_WorldObjectPopBtns;

    /// <summary>
    /// The stored state counts just while somebody gathers; otherwise the point is treated as
    /// uncollected, whatever rssPointStateType says.
    /// </summary>
    private RssPointState State => m_point.IsBeingGathered ? m_point.rssPointStateType : RssPointState.Uncollected;

    public override void WinClose() => Notify(CmdConstant.OnCloseSelectMainTroop);

    internal void OnChanged(HashSet<long> ids)
    {
        if (m_kind != null && ids.Contains(m_point.objectId))
            Refresh(isFirst: true);
    }

    protected override void Listen() => On(CmdConstant.LandObjHUDUpdate, OnChanged);

    protected override void BindUIData()
    {
        // The name must lead to a resource point that has its kind row. Otherwise the window
        // closes and the timer is not started.
        if (LandObjUtil.DataByName(view.data as string) is not RssCollectLandObjData { resourceGatherTypeDefine: { } kind } point)
        {
            After(0, Close);
            return;
        }

        (m_point, m_kind) = (point, kind);
        Notify(CmdConstant.FuncGuideTrigger, ResourcePointGuide);
        var plate = view.m_pl_pos;
        plate.m_lbl_name_LanguageText.Set(kind.l_nameId);
        plate.Describe(kind.l_descId, view.m_UI_Item_WorldObjInfoTCollect.m_UI_Item_IconAndTime.m_img_icon_PolygonImage);
        plate.m_lbl_position_LanguageText.text = PosHelper.FormatClientPosToUnit(point.objectPos);
        plate.m_UI_Common_PopFun.InitSubView(point);
        view.m_UI_Item_WorldObjInfoTCollect.ShowKind(kind);
        // Comes before PlaceBeside because it sets the height of the content that is then placed.
        Refresh(isFirst: true);
        plate.PlaceBeside(point.gameobject);
        Every(1, () => Refresh(isFirst: false));
    }

    protected override void BindUIEvent()
    {
        view.m_pl_pos.AfterBarAction(Close);
        Buttons.m_UI_Model_2gbtn1.OnClick(
            () => CloseAnd(() => FightHelper.Instance.Scout(m_point.objectPos.X, m_point.objectPos.Y, m_point.objectId)));
        Buttons.m_UI_Model_2gbtn2.OnClick(() => CloseAnd(() => FightHelper.Instance.Attack(m_point.objectId)));
        view.m_UI_Item_WorldObjInfoTCollect.m_UI_Item_line2.m_btn_more_GameButton.OnClick(
            () => UIHelper.ShowPlayer(m_point.playerRid));
    }

    private void Refresh(bool isFirst)
    {
        if (TroopHelp.GetLandObjData(m_point.objectId) is not RssCollectLandObjData point)
        {
            Close();
            return;
        }

        m_point = point;
        view.m_UI_Item_WorldObjInfoTCollect.Show(point, isFirst);
        var (isOwn, isLocked) = (State == RssPointState.CollectedByMe, point.NeedsResearch);
        // A locked point offers research even when a stranger gathers there, so scouting and
        // attacking need an unlocked one. An unlocked point whose gatherer is neither the player
        // nor CollectedNoByally gets no button.
        var hasOneButton = isOwn || isLocked || State == RssPointState.Uncollected;
        var hasTwoButtons = !isLocked && State == RssPointState.CollectedNoByally;
        // Hides the whole group at an exhausted point, whatever the two flags say.
        Buttons.SetVisible(point.resourceAmount > 0);
        Buttons.m_pl_1g.SetVisible(hasOneButton);
        Buttons.m_pl_2g.SetVisible(hasTwoButtons);
        Buttons.m_UI_Model_1gbtn1.m_lbl_Text_LanguageText.Set(isOwn ? RecallText : isLocked ? ResearchText : GatherText);
        Buttons.m_UI_Model_1gbtn1.OnClick(OnBtnGatherClick);
        Buttons.m_UI_Model_1gbtn1.m_btn_languageButton_GameButton.IsOrder = isOwn;

        view.m_lbl_Research_LanguageText.SetVisible(isLocked && !isOwn);
        if (isLocked && Data.Find<ScienceDefine>(m_kind!.scienceLevReq) is { } study)
            view.m_lbl_Research_LanguageText.Set(ResearchHint, Text(study.name), Text(m_kind.l_nameId));

        // Gems of one's own are tested first, since such a point also has one button and would
        // otherwise get the lower index 0, without the height for the gem count.
        var height = isOwn && point.objectType == RssType.Gem ? WithGemCount : hasOneButton || hasTwoButtons ? WithButtons : WithoutButtons;
        view.m_pl_pos.SetHeight(view.m_pl_content_RecordHeight.HeightList[height]);
    }

    private void OnBtnGatherClick()
    {
        // The point may have vanished since the last refresh, up to a second ago; then the click
        // just closes the window.
        if (TroopHelp.GetLandObjData(m_point.objectId) == null)
            Close();
        else if (State == RssPointState.CollectedByMe)
            Recall();
        else if (m_point.NeedsResearch)
            CloseAnd(GoToResearch);
        else
            CloseAnd(() => FightHelper.Instance.Gather(m_point.objectId));
    }

    private void Recall()
    {
        // If the army can't be found, nothing is sent and the pop-up stays open.
        if (TroopHelp.GetArmyLandObjData(m_point.collectArmyObjectId) is { } army)
            CloseAnd(() => Proxy<TroopProxy>().Recall(army));
    }

    private void GoToResearch()
    {
        // Without an academy there is nothing to jump to: the player is sent into the city, and
        // the build menu opens on the academy 0.81 seconds later, after the way in.
        if (Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.Academy) == null)
        {
            Notify(CmdConstant.ClickEnterCity);
            Timer.Start(WayIntoCity, () => UI.s_buildCity.Show(EnumCityBuildingType.Academy));
            return;
        }

        // Set before the jump, so that the wanted type of research is in place when the building
        // menu opens.
        var research = Proxy<ResearchProxy>();
        (research.m_IsMapGuideToResearch, research.m_MapGuideToResearchType) = (true, m_kind!.scienceReq);
        FunctionJumpManager.JumpToBuildingMenu(Data.Find<JumpTypeDefine>(JumpToResearch));
    }

    /// <summary>
    /// Closes first, so that windows opened by the action come after this one has gone. The actions
    /// still read m_point, which closing does not clear here.
    /// </summary>
    private void CloseAnd(Action next)
    {
        Close();
        next();
    }
}
