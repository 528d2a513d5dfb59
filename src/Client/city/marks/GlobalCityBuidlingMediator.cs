/*
 * Keeps the marks over the city's buildings in line with the build queue, the wall's state and the
 * open menu. Listen ties notifications to a few refresh methods, each of which works out its marks
 * afresh from the proxies instead of from what the notification carries. RefreshSites reconciles
 * m_sites with the queue, while RefreshBuilderHut and RefreshWall decide where the three bubbles
 * stand or pass null for nowhere. Both of these first ask m_covered, whose callbacks lead back to
 * them when a building is covered or released. Clear takes everything down on removal and on
 * reconnecting.
 */
using Protomsg;
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>Keeps the bars and scaffolds of building work, the idle builder's bubble and those of the wall in step with the city.</summary>
public sealed class GlobalCityBuidlingMediator : GameMediator
{
    private const int LevelReachedText = 180502, BuilderFreeText = 180520, RepairText = 181165;
    private const float TextHeight = 100, HutTextHeight = 66, FireHeight = 40;

    /// <summary>A server may leave a finished work in its queue, with this end time.</summary>
    private const long Finished = -1;

    /// <summary>
    /// Keyed by building index. An entry outlives its visible bar: it stays until RefreshSites
    /// finds no unfinished work for it or CloseSites empties the map, so that the end of the work
    /// can still be announced.
    /// </summary>
    private readonly Dictionary<long, BuildingSite> m_sites = [];
    private readonly BuildingBubble<UI_Pop_TextOnBuildingView> m_builderHutHud = new("UI_Pop_TextOnBuilding", HutTextHeight, FillBuilderFree);
    private readonly BuildingBubble<UI_Pop_TextOnBuildingView> m_serviceHud = new("UI_Pop_TextOnBuilding", TextHeight, FillDamage);
    private readonly BuildingBubble<UI_Pop_IconOnTheWallView> m_extinguishingHud = new("UI_Pop_IconOnTheWall", FireHeight, FillFire);
    private readonly CoveredBuildings m_covered;

    /// <summary>
    /// Built here because a field initializer cannot refer to instance methods. CoveredBuildings
    /// changes its own state before it calls either one, so the refreshes already see the new
    /// answer from Contains.
    /// </summary>
    public GlobalCityBuidlingMediator() => m_covered = new CoveredBuildings(RefreshBubblesOf, OnUncovered);

    public override void OnRemove()
    {
        base.OnRemove();
        Clear();
    }

    protected override void Listen()
    {
        On(
            [
                CmdConstant.CityBuildingDone, CmdConstant.CityBuildingStart, CmdConstant.buildQueueChange,
                CmdConstant.ShowBuildAfterRemoveBuildFail,
            ],
            RefreshSites);
        On([CmdConstant.CityBuildingDone, CmdConstant.CityFireStateChange, CmdConstant.CityWallDataChange], RefreshWall);
        On([CmdConstant.CityBuildingDone, CmdConstant.buildQueueChange], RefreshBuilderHut);
        On(CmdConstant.RemoveBuildHud, CloseSites);
        // A building without a site, such as one that is moved while no work goes on, is passed
        // over.
        On(CmdConstant.BuildingMoving_ShowStaging, index => m_sites.GetValueOrDefault(index)?.ShowScaffold(true));
        On(CmdConstant.BuildingMoving_HideStaging, index => m_sites.GetValueOrDefault(index)?.ShowScaffold(false));
        On(CmdConstant.EnterCityShow, () => ShowScaffolds(true));
        On(CmdConstant.ExitCityHide, () => ShowScaffolds(false));
        On(CmdConstant.CityBuildingObjDestroy, OnModelGone);
        On(CmdConstant.BuidingMenuOpen, m_covered.MenuOpened);
        On(CmdConstant.OnCloseBuildingHudMenu, m_covered.MenuClosed);
        On(CmdConstant.ShowVipFreeBuild, m_covered.VipShown);
        On(CmdConstant.CloseVipFreeBuild, m_covered.VipClosed);
        // Forgetting the sites also means that work which ends while the connection is down brings
        // no tip afterwards, since RefreshSites announces only what is in m_sites.
        On(CmdConstant.NetWorkReconnecting, Clear);
    }

    private static void FillBuilderFree(UI_Pop_TextOnBuildingView bubble)
    {
        bubble.m_lbl_languageText_LanguageText.Set(BuilderFreeText);
        bubble.m_btn_click_GameButton.OnClick(() =>
        {
            // The hut is looked up at the click, so a bubble filled earlier does not act on an
            // outdated building.
            if (City.GetBuildingInfoByType(BuilderHut) is not { } hut || BuildingAnchor.Of(hut.buildingIndex) is not { } target)
                return;

            BuildingSelection.MakeRoomForMenu(hut, target.Position);
            Notify(CmdConstant.ShowBuildingMenuOnly, hut);
        });
    }

    private static void FillDamage(UI_Pop_TextOnBuildingView bubble)
    {
        bubble.gameObject.Name = "Firetext";
        bubble.m_lbl_languageText_LanguageText.Set(RepairText);
        bubble.m_btn_click_GameButton.OnClick(() => UI.s_theWall.Show());
    }

    private static void FillFire(UI_Pop_IconOnTheWallView bubble)
    {
        bubble.gameObject.Name = "FireIcon";
        bubble.m_btn_click_GameButton.OnClick(() => UI.s_theWall.Show());
        Tween.Scale(bubble.m_img_icon_PolygonImage.Object, 0.8f, 1).PingPong();
    }

    private static void SayFinished(long index)
    {
        // A level of 0 is announced as 1.
        if (City.GetBuildingInfoByindex(index) is { } building && City.GetBuildConfig(building.type) is { } row)
            Tip.CreateTip(LevelReachedText, Math.Max(1, building.level), Text(row.l_nameId)).Show();
    }

    private void RefreshSites()
    {
        // Splits the queue in two: works[true] holds those marked Finished, works[false] the rest.
        // With sites 4 and 7, and a queue of 4 ending at 900 and 7 ending at -1, site 7 is removed
        // and announced while site 4 is refreshed. A lookup gives an empty sequence for a missing
        // key, so neither half needs a check.
        var works = Proxy<PlayerProxy>().GetBuildQueue().Values.ToLookup(work => work.EndTime == Finished);
        foreach (var (index, site) in m_sites.Where(entry => !works[false].Any(work => work.BuildingId == entry.Key)).ToList())
        {
            m_sites.Remove(index);
            site.Close();
            if (site.HasRisen || works[true].Any(work => work.BuildingId == index))
                SayFinished(index);
        }

        foreach (var work in works[false])
            RefreshSite(work);
    }

    /// <summary>
    /// Without an anchor nothing changes, and a later refresh tries again. A work whose end time
    /// equals ServerNow counts as over: its site closes but keeps its entry until the queue lets go
    /// of it.
    /// </summary>
    private void RefreshSite(BuildWorkInfo work)
    {
        if (BuildingAnchor.Of(work.BuildingId) is not { } target)
            return;

        if (!m_sites.TryGetValue(work.BuildingId, out var site))
            m_sites[work.BuildingId] = site = new BuildingSite(work.BuildingId);
        if (work.EndTime > ServerNow)
            site.Show(work, target);
        else
            site.Close();
    }

    private void ShowScaffolds(bool areShown)
    {
        foreach (var site in m_sites.Values)
            site.ShowScaffold(areShown);
    }

    /// <summary>
    /// Closes without any tip, unlike the removal in RefreshSites.
    /// </summary>
    private void CloseSites()
    {
        foreach (var site in m_sites.Values)
            site.Close();
        m_sites.Clear();
    }

    private void OnModelGone(long index)
    {
        // The entry stays, so the next RefreshSites can show the site again over a new model if
        // the work is still running.
        m_sites.GetValueOrDefault(index)?.Close();
        if (City.GetBuildingInfoByindex(index)?.type == BuilderHut)
            m_builderHutHud.Hide();
    }

    /// <summary>The hut stands where the town hall's menu opens, between whose buttons only half a word would show.</summary>
    private void RefreshBuilderHut()
    {
        var isCovered = m_covered.Contains(BuilderHut) || m_covered.Contains(TownCenter);
        var hut = City.IsbuildQueueleisur(0) && !isCovered ? City.GetBuildingInfoByType(BuilderHut) : null;
        m_builderHutHud.ShowOver(hut == null ? null : City.GetBuildObjByID(hut.buildingIndex));
    }

    private void RefreshWall()
    {
        var city = City.MyCityObjData;
        // The bubbles hang on the first collider of the wall. A covered wall, a missing one or one
        // without colliders leaves gate null, and then neither bubble gets a target.
        var gate = m_covered.Contains(CityWall) ? null : City.GetBuldingObjDataByType(CityWall)?.boxCollider.FirstOrDefault().OrNull();
        var isBurning = city is { fireState: FireState.FIRED } && city.IsInFire();
        // Fire goes before damage: a burning wall that has also lost strength shows only the fire
        // icon, and the repair bubble gets its turn once the fire is out.
        m_extinguishingHud.ShowOver(isBurning ? gate?.Object : null);
        m_serviceHud.ShowOver(!isBurning && city is { isLostHp: true } ? gate?.Object : null);
    }

    private void RefreshBubblesOf(EnumCityBuildingType type)
    {
        if (type is BuilderHut or TownCenter)
            RefreshBuilderHut();
        else if (type == CityWall)
            RefreshWall();
    }

    private void OnUncovered(EnumCityBuildingType type)
    {
        RefreshBubblesOf(type);
        // Also runs when another building's menu takes the place of the Academy's, because Cover
        // releases the old type first.
        if (type == Academy)
            Proxy<ResearchProxy>().CancleMapGuide();
    }

    private void Clear()
    {
        CloseSites();
        m_serviceHud.Hide();
        m_builderHutHud.Hide();
        m_extinguishingHud.Hide();
    }
}
