/*
 * Divides a city's workers among the buildings under construction and keeps them on the right
 * cells when a building changes or moves. WorkAssign is the centre: it yields to a fire, otherwise
 * gives each site a block of worker numbers, which WorkStartBuilding splits into carriers and
 * people circling the site. Routes are built on the outlines from GetBuildingFinderPosition, where
 * an empty list means there is nowhere to walk. The fire timers and the worker group are shared
 * with the firefighting code, which calls back into WorkAssign when the flames are out.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;
using Carried = Client.CityNpc.ENMU_CARRY_RESOURCE_TYPE;

namespace Client;

// Which worker goes to which building site.
public sealed partial class CityNPC
{
    /// <summary>
    /// Workers numbered 0, 3, 6 and so on carry; the others circle the site.
    /// </summary>
    private const int CarrierEvery = 3;

    /// <summary>The cells whose corners are a building's outline, anticlockwise from its nearest corner; none for an unknown one.</summary>
    public List<Vector2> GetBuildingFinderPosition(long building)
    {
        if (city.GetBuldingObjData(building) is not { buildingInfoEntity: { } info, buildingTypeConfigDefine.size: var size })
            return [];

        // A building of size 2 at (10, 20) starts at (9, 19) and yields (9,19) (10,19) (11,19)
        // (11,20) (11,21) (10,21) (9,21) (9,20): 4 × size cells, with no corner repeated because
        // each side leaves its last corner to the next.
        var corner = new Vector2(info.pos.x - 1, info.pos.y - 1);
        var ring = new List<Vector2>(4 * size);
        foreach (var step in (ReadOnlySpan<Vector2>)[Vector2.UnitX, Vector2.UnitY, -Vector2.UnitX, -Vector2.UnitY])
        {
            for (var cell = 0; cell < size; cell++, corner += step)
                ring.Add(corner);
        }

        return ring;
    }

    /// <summary>Shares the workers out among the building sites; a fire comes first.</summary>
    public void WorkAssign(bool fromFireFighting)
    {
        if (Workers.Count == 0)
            return;

        // The firefighting tick must therefore stop its timers before it calls this, or its own
        // call would be turned away here.
        if (IsFightingFire())
        {
            Log.Info("Not End!!!!!!!!");
            return;
        }

        if (city.buildingList.Values.Any(building => building is { type: not CityWall, fireState: FireState.FIRED }))
        {
            CreateFireFightingCitizen();
            return;
        }

        // Another player's city gets an empty list, so its workers are never sent to build.
        var sites = IsPlayer ? Proxy<PlayerProxy>().GetBuildQueue().Values.Where(IsSite).ToList() : [];
        // Whole division: 5 workers on 2 sites give a share of 2, so numbers 0-1 and 2-3 are sent
        // and 4 is left over. With more sites than workers the share is 0 and nobody is sent.
        var share = sites.Count == 0 ? 0 : Workers.Count / sites.Count;
        foreach (var (number, site) in sites.Index())
        {
            Log.Info($"{site.EndTime} 分配建筑工人 {site.StartTime}  {site.BuildingId}  {ServerNow}");
            WorkStartBuilding(site.BuildingId, number * share, (number + 1) * share);
        }

        // After a fire the released workers who got no site are idle and must be set walking.
        // Otherwise just those still at work need calling away, and only when no site is left.
        if (fromFireFighting)
            WorkStopFireFighting();
        else if (sites.Count == 0)
            WorkStopBuilding();
    }

    /// <summary>The workers from one number up to before another. Every third carries from the storehouse.</summary>
    public void WorkStartBuilding(long site, int start, int end)
    {
        var storage = IndexOf(Storage);
        var (ring, storageRing) = (GetBuildingFinderPosition(site), GetBuildingFinderPosition(storage));
        // Without a storehouse outline or a next level nobody is sent, not even those who would
        // carry nothing. The outline test comes before the indexer, which would throw on an
        // unknown key.
        if (ring.Count == 0 || storageRing.Count == 0 || LoadsFor(city.buildingList[site]) is not { } loads)
            return;

        // Skipping those already on this site lets WorkAssign run repeatedly without restarting
        // their routes.
        foreach (var worker in Workers.Where(worker => worker.index >= start && worker.index < end && !worker.IsWorkForBuild(site)))
        {
            if (worker.index % CarrierEvery == 0)
                worker.GoGetResToBuild(storageRing, ring, site, storage, loads);
            else
                worker.GoOnAroundBuild(ring, site);
        }
    }

    public void WorkStopBuilding() => SendStrolling(working: true);

    public void WorkStopFireFighting() => SendStrolling(working: false);

    public void WorkAssignAfterBuildInfoChange(IEnumerable<CityBuildingInfo> changed)
    {
        if (m_timerFireFighting is { IsDone: false })
            CallOffFrom(changed);
        else if (m_timerRunCitizen is { IsDone: false } && changed.Any(building => building.type == TownCenter))
            RunAgain();
        else
            WorkAssign(false);
    }

    /// <summary>A building was put down elsewhere: its soldiers and its workers follow.</summary>
    public void BuildingMoveDown(long moved)
    {
        if (city.GetBuldingObjData(moved)?.buildingInfoEntity is not { } building || IsDecorativeBuilding(building.type))
            return;

        // Soldiers move before the outlines are checked, so they follow even if the workers
        // cannot.
        TrainSoldiersFindHome(moved, building.pos.x, building.pos.y);
        var storage = IndexOf(Storage);
        var (ring, storageRing) = (GetBuildingFinderPosition(moved), GetBuildingFinderPosition(storage));
        if (ring.Count == 0 || storageRing.Count == 0)
            return;

        foreach (var worker in Workers)
        {
            // A carrier is rerouted whether its site or the storehouse moved; the site's outline
            // is passed only if the site is what moved.
            if (worker.IsWorkResBuildMove(storage, moved))
                worker.GoGetResToBuild(storageRing, worker.IsWorkForBuild(moved) ? ring : null, worker.buildIndex, storage, null);
            else if (!worker.IsWorkFireBuildMove(IndexOf(TownCenter), moved) && worker.IsWorkForBuild(moved))
                worker.GoOnAroundBuild(ring, moved);
        }
    }

    public void BuildingMoveDownAfter() => m_workers.Members.ForEach(worker => worker.CheckWalkAroundEndPoint());

    /// <summary>What the next level of a building costs.</summary>
    private static List<Carried>? LoadsFor(BuildingObjData site)
    {
        // A missing level row gives null, which stops the assignment, while a level that costs
        // nothing gives an empty list, which does not. Wood 100 and stone 50 with no food or coin
        // give WOOD, STONE.
        if (Buildings.BuildingLevelDataBylevel(site.type, (site.buildingInfoEntity?.level ?? 0) + 1) is not { } level)
            return null;

        var cost = Buildings.GetBuildingLevelData(level);
        (int Amount, Carried Load)[] all =
            [(cost.food, Carried.FOOD), (cost.wood, Carried.WOOD), (cost.stone, Carried.STONE), (cost.coin, Carried.GOLD)];
        return [.. all.Where(part => part.Amount > 0).Select(part => part.Load)];
    }

    /// <summary>
    /// Work whose end time equals the server's time no longer counts, nor does work on a building
    /// the city does not know.
    /// </summary>
    private bool IsSite(BuildWorkInfo work) => work.EndTime > ServerNow
        && city.GetBuldingObjData(work.BuildingId) is { type: not (CityWall or GuardTower) and var type } && !IsDecorativeBuilding(type);

    private long IndexOf(EnumCityBuildingType type) => city.GetMaxBuildingObjDataByType(type)?.index ?? 0;

    private void SendStrolling(bool working)
    {
        foreach (var worker in Workers.Where(worker => worker.IsWorking() == working))
        {
            Log.Info($"{worker.index} 建筑工人{worker.buildIndex}");
            worker.GoOnWalkAround();
        }
    }
}
