/*
 * Sends a city's workers to building sites, or lets them stroll. Assign settles who goes where: a
 * fire takes all precedence, then each site gets an equal run of worker numbers through SendTo.
 * Follow instead keeps the present jobs and only gives new routes after a building has moved. Both
 * walk workers along the ring of cells from OutlineOf, and an empty ring means that nobody is
 * sent.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;
using Carried = Client.CityNpc.ENMU_CARRY_RESOURCE_TYPE;

namespace Client;

/// <summary>Which worker goes to which building site.</summary>
internal sealed class BuilderCrews(CityNPC people, CityObjData city)
{
    private const int CarrierEvery = 3;

    /// <summary>The cells whose corners are a building's outline, anticlockwise from its nearest corner; none for an unknown one.</summary>
    public List<Vector2> OutlineOf(long building)
    {
        if (city.GetBuldingObjData(building) is not { buildingInfoEntity: var info, buildingTypeConfigDefine.size: var size })
            return [];

        // A cell stands for its far corner, so the ring starts one cell before the building. At
        // (2, 2) with size 3 it runs from (1, 1) by (4, 1), (4, 4) and (1, 4) to (1, 2): 12 cells,
        // the start not repeated.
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
    public void Assign(bool fromFireFighting)
    {
        if (people.Workers.Count == 0)
            return;

        if (people.IsFightingFire())
        {
            Log.Info("Not End!!!!!!!!");
            return;
        }

        if (city.buildingList.Values.Any(building => building is { type: not CityWall, fireState: FireState.FIRED }))
        {
            people.CreateFireFightingCitizen();
            return;
        }

        // Only the player's own city has a build queue here; in another's there are no sites, so
        // its workers stroll.
        var sites = city.rid == Proxy<PlayerProxy>().Rid ? Proxy<PlayerProxy>().GetBuildQueue().Values.Where(IsSite).ToList() : [];
        // Whole division: 5 workers on 2 sites make a share of 2, so numbers 0 and 1 go to the
        // first, 2 and 3 to the second, and 4 gets no site. With fewer workers than sites the
        // share is 0 and no one is sent.
        var share = sites.Count == 0 ? 0 : people.Workers.Count / sites.Count;
        foreach (var (number, site) in sites.Index())
        {
            Log.Info($"{site.EndTime} 分配建筑工人 {site.StartTime}  {site.BuildingId}  {ServerNow}");
            SendTo(site.BuildingId, number * share, (number + 1) * share);
        }

        // After a fire the idle workers stroll, whether or not there are sites. Otherwise workers
        // are called off only when no site is left.
        if (fromFireFighting)
            SendStrolling(working: false);
        else if (sites.Count == 0)
            SendStrolling(working: true);
    }

    /// <summary>The workers from one number up to before another. Every third carries from the storehouse.</summary>
    public void SendTo(long site, int start, int end)
    {
        var storage = people.IndexOf(Storage);
        var (ring, storageRing) = (OutlineOf(site), OutlineOf(storage));
        // Without a storehouse nobody goes, not even those who carry nothing. The ring is tested
        // first because the indexer throws for a building that the city lacks.
        if (ring.Count == 0 || storageRing.Count == 0 || LoadsFor(city.buildingList[site]) is not { } loads)
            return;

        // Workers already on this site are passed over, so that a repeated call doesn't restart
        // them.
        foreach (var worker in people.Workers.Where(worker => worker.index >= start && worker.index < end && !worker.IsWorkForBuild(site)))
        {
            if (worker.index % CarrierEvery == 0)
                worker.GoGetResToBuild(storageRing, ring, site, storage, loads);
            else
                worker.GoOnAroundBuild(ring, site);
        }
    }

    /// <summary>A building was put down elsewhere: its soldiers and its workers follow.</summary>
    public void Follow(long moved)
    {
        if (city.GetBuldingObjData(moved)?.buildingInfoEntity is not { } building || CityNPC.IsDecorativeBuilding(building.type))
            return;

        // Comes before the storehouse test, since soldiers follow even in a city without one.
        people.TrainSoldiersFindHome(moved, building.pos.x, building.pos.y);
        var storage = people.IndexOf(Storage);
        var (ring, storageRing) = (OutlineOf(moved), OutlineOf(storage));
        if (ring.Count == 0 || storageRing.Count == 0)
            return;

        foreach (var worker in people.Workers)
        {
            // The site's ring is passed only if the worker builds on the moved building; otherwise
            // it is null.
            if (worker.IsWorkResBuildMove(storage, moved))
                worker.GoGetResToBuild(storageRing, worker.IsWorkForBuild(moved) ? ring : null, worker.buildIndex, storage, null);
            else if (!worker.IsWorkFireBuildMove(people.IndexOf(TownCenter), moved) && worker.IsWorkForBuild(moved))
                worker.GoOnAroundBuild(ring, moved);
        }
    }

    public void SendStrolling(bool working)
    {
        foreach (var worker in people.Workers.Where(worker => worker.IsWorking() == working))
        {
            Log.Info($"{worker.index} 建筑工人{worker.buildIndex}");
            worker.GoOnWalkAround();
        }
    }

    /// <summary>What the next level of a building costs.</summary>
    private static List<Carried>? LoadsFor(BuildingObjData site)
    {
        // Null when the tables have no next level, which makes SendTo send nobody.
        if (BuildingRules.Level(Data, site.type, site.level + 1) is not { } level)
            return null;

        var cost = new RequireResourcesData(level);
        (int Amount, Carried Load)[] all =
            [(cost.food, Carried.FOOD), (cost.wood, Carried.WOOD), (cost.stone, Carried.STONE), (cost.coin, Carried.GOLD)];
        // Only resources with a cost are carried: 0 food and 200 wood give wood alone. A free
        // level gives an empty list, not null, so workers still go.
        return [.. all.Where(part => part.Amount > 0).Select(part => part.Load)];
    }

    private bool IsSite(BuildWorkInfo work) => work.EndTime > ServerNow
        && city.GetBuldingObjData(work.BuildingId) is { type: not (CityWall or GuardTower) and var type }
        && !CityNPC.IsDecorativeBuilding(type);
}
