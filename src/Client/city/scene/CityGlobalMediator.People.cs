/*
 * Starts, stops and steers the people of the cities in the scene. The player's own are reached
 * through m_npcManager, those of other cities through their CityObjData, and events about the
 * building queue and training are passed on as they come. While HidesPeople is set, StartBuilder
 * starts nobody.
 */
namespace Client;

// Tells the builders, citizens and soldiers what happens in the city.
public sealed partial class CityGlobalMediator
{
    /// <summary>Nobody comes out while the city changes its age.</summary>
    internal bool HidesPeople { get; set; }

    /// <summary>
    /// Looked up at each use, with null allowed at each step: ClearScene calls clearBuilder even at
    /// a reload, when the proxies have gone, and that call must then do nothing.
    /// </summary>
    private static CityNPC? m_npcManager => FindProxy<CityBuildingProxy>()?.MyCityObjData?.m_cityNPCManager;

    public void StartBuilder()
    {
        if (HidesPeople || CityBuildingContainer == null)
            return;

        m_npcManager?.StartNPC();
        foreach (var rid in View.m_isViewCityID.Where(rid => rid != Player.Rid))
            ForCity(rid, city => ShowPeopleOf(city, true));
    }

    public void StopBuilder()
    {
        foreach (var city in City.OtherCityDic.Values)
            city.StopBuilder();
    }

    public void clearBuilder() => m_npcManager?.ClearNPC();

    public void CreateRunCitizen() => m_npcManager?.CreateRunCitizen();

    public void CreateFIREFIGHTINGCitizen() => m_npcManager?.CreateFireFightingCitizen();

    public int GetWorkerNum() => m_npcManager?.GetWorkerNum() ?? 0;

    public int GetSoliderNum() => m_npcManager?.GetPatrolsNum() ?? 0;

    private void ShowPeopleOf(CityObjData city, bool isShown)
    {
        // Stopping is not held back by HidesPeople. Starting is, but here only for the player's
        // own city; another city whose go is not null still gets its people.
        if (!isShown)
            city.StopBuilder();
        else if (city.go != null && !(HidesPeople && city.rid == Player.Rid))
            city.StartBuilder();
    }

    private void ListenToPeople()
    {
        On(CmdConstant.buildQueueChange, () =>
        {
            RefreshUpgradeBoard();
            m_npcManager?.WorkAssign(fromFireFighting: false);
        });
        Hear<long>(CmdConstant.ArmyTrainStart, building => m_npcManager?.BeginTraining(building));
        Hear<long>(CmdConstant.ArmyTrainEnd, building => m_npcManager?.StopTraining(building));
    }

    private void ShowCellsToPeople()
    {
        if (m_cells != null && CityBuildingContainer is { } root)
            root.Get<CityGridPathFinder>()?.SetMapData(m_cells.GridState, m_cells.Layout.Side, root);
    }
}
