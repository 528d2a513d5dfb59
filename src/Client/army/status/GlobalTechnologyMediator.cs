/*
 * Recomputes what stands over the academy from the state of ResearchProxy: a bar with an effect
 * while research runs, a bubble to collect it, or a hint that something can be researched. Refresh
 * does this on the notices in Listen, on changes in m_covered and when the bar's countdown ends.
 * Between two refreshes it carries over just m_wasRunning, which tells a fresh end from one that
 * was already waiting. Collecting goes from the bubble's click or the GetBuildResources notice
 * through SendEndTechnology and m_lock to the reply.
 */
using Engine.UI;
using Protomsg;

namespace Client;

/// <summary>Shows at the academy the running research, the finished one to collect, or that something could be researched.</summary>
public sealed class GlobalTechnologyMediator : GameMediator
{
    private const int DoneText = 402001, CollectedText = 402002, IdleText = 402015;
    private const string Effect = "build_3001";

    private readonly BuildingBubbles<UI_Tip_BuildingBarView> m_technologyBarHuds;
    private readonly BuildingBubbles<UI_Pop_IconOnResearchView> m_techHarvestHud;
    private readonly BuildingBubbles<UI_Pop_TextOnBuildingView> m_techIdleHud;
    private readonly BuildingEffects m_techEffect = new(Effect);
    private readonly RequestLock m_lock = new();
    private readonly CoveredBuildings m_covered;

    /// <summary>A research has been seen running. Only then is its end news, and not at every start until it is collected.</summary>
    private bool m_wasRunning;

    /// <summary>
    /// The bubbles and m_covered are made here because their callbacks use this instance, which a
    /// field initializer cannot do.
    /// </summary>
    public GlobalTechnologyMediator()
    {
        m_technologyBarHuds = new(UI_Tip_BuildingBarView.VIEW_NAME, new Vector2(0, -50), OnTechnologyHudDetail);
        m_techHarvestHud = new(UI_Pop_IconOnResearchView.VIEW_NAME, new Vector2(0, 50), FillHarvest);
        m_techIdleHud = new(UI_Pop_TextOnBuildingView.VIEW_NAME, new Vector2(0, 100), FillIdle);
        m_covered = new(_ => Refresh(), _ => Refresh());
    }

    private static ResearchProxy Research => Proxy<ResearchProxy>();

    private static CityBuildingInfo? Academy => Proxy<CityBuildingProxy>().GetBuildingInfoByType(EnumCityBuildingType.Academy);

    /// <summary>The technology that is being researched or waits to be collected.</summary>
    private static ScienceDefine? Subject => Research.GetTechnologyByLevel(Research.GetCrrTechnologying()?.technologyType ?? 0, 1);

    /// <summary>
    /// A subject remains while no work is left. As long as Running still returns a work whose time
    /// is over, this is false and the bar is hidden too, so neither of the two shows.
    /// </summary>
    private static bool IsFinished => Subject != null && Research.Running == null;

    public override void OnRemove()
    {
        base.OnRemove();
        m_lock.Release();
    }

    protected override void Listen()
    {
        On(
            [
                CmdConstant.CityBuildingDone, CmdConstant.technologyQueueChange, CmdConstant.technologyChange,
                CmdConstant.CityBuildingLevelUP, CmdConstant.InstantResearchTechnology, CmdConstant.ResearchAward,
                CmdConstant.OnCityLoadFinished, CmdConstant.buildQueueChange,
            ],
            Refresh);
        On(CmdConstant.GetBuildResources, SendEndTechnology);
        On(CmdConstant.BuidingMenuOpen, m_covered.MenuOpened);
        On(CmdConstant.OnCloseBuildingHudMenu, m_covered.MenuClosed);
        On(CmdConstant.ShowVipFreeBuild, m_covered.VipShown);
        On(CmdConstant.CloseVipFreeBuild, m_covered.VipClosed);
    }

    /// <summary>
    /// Looks for a row that is exactly the next level of its technology, that the academy's level
    /// allows, and for which CheckPreAllTechnology lists nothing. For a technology at level 3 just
    /// the row with lv 4 can pass. The list is asked for last, so rows that fail the simpler tests
    /// never reach it.
    /// </summary>
    private static bool CanResearchAnything(CityBuildingInfo academy) => Research.Technologys().Any(row =>
        Research.GetCrrTechnologyLv(row.id) + 1 == row.lv && row.request_college_lv <= academy.level
        && Research.CheckPreAllTechnology(row).Count == 0);

    private static void FillIdle(UI_Pop_TextOnBuildingView bubble, long index)
    {
        bubble.m_lbl_languageText_LanguageText.Set(IdleText);
        bubble.m_btn_click_GameButton.OnClick(() => UI.s_ResearchMain.Show(Research.m_MapGuideToResearchType));
    }

    private void Refresh()
    {
        // Without an academy there is no index to hang anything on; m_wasRunning keeps its value
        // until there is one.
        if (Academy is not { } academy)
            return;

        UpdateTechnologyBar(academy.buildingIndex);
        OnTechnologyHarvestHud(academy.buildingIndex);
        OnTechnologyIdle(academy);
    }

    /// <summary>
    /// The search through the technologies stands last in the condition, so it is skipped while
    /// research, a covering menu or a building queue rules the hint out anyway.
    /// </summary>
    private void OnTechnologyIdle(CityBuildingInfo academy) =>
        m_techIdleHud.Set(academy.buildingIndex, Subject == null && !m_covered.Contains(academy.type)
            && Proxy<CityBuildingProxy>().GetBuildingQueue(academy.buildingIndex) == null && CanResearchAnything(academy));

    private void UpdateTechnologyBar(long index)
    {
        // With no work the comparison with null is false, so the bar and the effect are taken away
        // in that case as well.
        var isRunning = Research.Running?.EndTime > ServerNow;
        m_technologyBarHuds.Set(index, isRunning, HUDLayer.city_low);
        m_techEffect.Set(index, isRunning);
    }

    private void OnTechnologyHarvestHud(long index)
    {
        m_techHarvestHud.Set(index, IsFinished);
        // Has to be read before the next line overwrites m_wasRunning. A refresh with running work
        // sets it to true; the next one, with the work gone and the subject left, finds news and
        // sets it to false, so a third says nothing.
        var isNews = IsFinished && m_wasRunning;
        m_wasRunning = Research.Running != null;
        if (!isNews)
            return;

        // Subject cannot be null here, as IsFinished has tested it. The level told is one above
        // the present one: at level 3 the tip names 4.
        Tip.CreateTip(DoneText, Research.LooksOf(Subject!).Name, Research.GetCrrTechnologyLv(Subject!.id) + 1).Show();

        // Who has just ended the research himself goes to collect it. Who reads on while time ends it is left in peace.
        if (UI.s_speedUp.IsOpen)
            ResearchMainMediator.CloseAcademy();
    }

    private void OnTechnologyHudDetail(UI_Tip_BuildingBarView bar, long index)
    {
        if (Research.Running is not { } work || Subject == null)
            return;

        var looks = Research.LooksOf(Subject);
        ClientUtils.LoadSprite(bar.m_img_icon_PolygonImage, looks.Icon);
        bar.m_img_researchBg_PolygonImage.SetVisible(true);

        // The name takes turns with the time, in its place.
        bar.m_lbl_name_LanguageText.text = looks.Name;
        bar.m_lbl_name_LanguageText.Object.Rect()!.AnchoredPosition = new Vector2(4, 1);
        // The bar's length runs from start to first end, its rest to the present end. With start
        // 100, first end 200 and an end brought forward to 170, at 120 there are 50 left of 100,
        // so it stands at half. The manager knows a bar by its slider, so filling this one again
        // replaces its entry. At the end Refresh takes the bar away.
        CityHudCountDownManager.Instance.AddQueue(
            bar.m_lbl_name_LanguageText, bar.m_lbl_time_LanguageText, bar.m_pb_rogressBar_GameSlider, EnumQueueType.Studying, index,
            work.FirstEndTime, work.EndTime, work.StartTime, _ => Refresh());
    }

    private void FillHarvest(UI_Pop_IconOnResearchView bubble, long index)
    {
        // The click is bound even without a subject, since SendEndTechnology tests for itself
        // whether there is something to collect.
        if (Subject != null)
            ClientUtils.LoadSprite(bubble.m_img_icon_PolygonImage, Research.LooksOf(Subject).Icon);
        bubble.m_btn_click_GameButton.OnClick(SendEndTechnology);
    }

    private void SendEndTechnology()
    {
        if (!IsFinished)
            return;

        // Both are taken before the request: Subject is worked out anew at each read and may be
        // another or none when the reply comes, and the bubble may be gone from Views. The icon is
        // null if no bubble is shown, and the request is sent all the same.
        var (name, icon) = (Research.LooksOf(Subject!).Name, m_techHarvestHud.Views.FirstOrDefault()?.m_img_icon_PolygonImage);
        m_lock.Send<MsgGS2CLDealResearchReply>(Research.SendEndTechnology, reply =>
        {
            if (reply.ErrorCode != 0 || reply.Info == null)
                return;

            Tip.CreateTip(CollectedText, name, reply.Info.Level).Show();
            // The picture may have been destroyed with its bubble while the request ran; then the
            // tip comes without the flight.
            if (icon != null && icon.Object.Exists())
                Orders.FlyToPower(icon);
        });
    }
}
