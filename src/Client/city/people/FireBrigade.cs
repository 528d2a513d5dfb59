using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>A fire: the workers run into the town hall, come out one by one, and carry water from it until the flames are out.</summary>
internal sealed class FireBrigade(CityNPC people, CityObjData city, CityNpcGroup<PeopleFMS> workers)
{
    /// <summary>The cell of the town hall's outline that they run to.</summary>
    private const int Door = 5;

    private static readonly CityNpc.ENMU_CARRY_RESOURCE_TYPE[] s_water = [CityNpc.ENMU_CARRY_RESOURCE_TYPE.BUCKET];

    private Timer? m_fighting, m_running;

    public bool IsBusy => m_fighting is { IsDone: false } || m_running is { IsDone: false };

    /// <summary>False if it is nothing to those who fight the fire.</summary>
    public bool Follow(IEnumerable<CityBuildingInfo> changed)
    {
        if (m_fighting is { IsDone: false })
            CallOffFrom(changed);
        else if (m_running is { IsDone: false } && changed.Any(building => building.type == TownCenter))
            RunAgain();
        else
            return false;

        return true;
    }

    public void Assemble()
    {
        var hall = people.IndexOf(TownCenter);
        var ring = people.GetBuildingFinderPosition(hall);
        if (ring.Count <= Door)
        {
            // Another player's buildings are known only once the camera has come near.
            if (city.rid == Proxy<PlayerProxy>().Rid)
                Log.Error(hall == 0 ? "建筑TownCenter数据为空" : $"建筑TownCenter所占格子小于6个，是否为空：{false}，格子个数：{ring.Count}");
            return;
        }

        Stop();
        if (workers.Members.Count == 0)
            return;

        workers.Members.ForEach(worker => worker.RunToCitizen(ring[Door]));
        m_running = EverySecond(() =>
        {
            if (workers.Members.TrueForAll(worker => worker.IsEndStep()))
                Fight();
        });
    }

    public void Fight()
    {
        if (city.go == null)
            return;

        Stop();
        var indoors = workers.Members.Count;
        m_fighting = EverySecond(() =>
        {
            var hall = people.IndexOf(TownCenter);
            if (people.GetBuildingFinderPosition(hall) is not { Count: > 0 } well)
                return;

            foreach (var worker in workers.Members.Where(worker => !worker.IsWorking()))
            {
                SendWithWater(worker, hall, well);
                if (indoors-- > 0)
                    break;
            }

            if (city.buildingList.Values.Any(building => building is { type: not CityWall, fireObjState: FireState.FIRED }))
                return;

            Stop();
            ReleaseWorkers();
            people.WorkAssign(fromFireFighting: true);
        });
    }

    /// <summary>A worker has emptied its bucket. When all have, the flames sink by one level.</summary>
    public void OnBucketEmptied(long burning, int worker)
    {
        workers.Members.Find(member => member.index == worker)?.Clear();
        if (city.GetBuldingObjData(burning) is not { } building || workers.Members.Count == 0)
            return;

        building.workerNum--;
        if (++building.endWorkNum % workers.Members.Count != 0)
            return;

        if ((building.fireFightingNum = Math.Max(0, building.fireFightingNum - 1)) == 0)
            building.SetfireState(FireState.NONE);
        building.UpdateFireStateShow();
    }

    /// <summary>Trips that are cut short here must not count as under way, or their fire would never be put out.</summary>
    public void Stop()
    {
        m_fighting?.Cancel();
        m_running?.Cancel();
        foreach (var building in city.buildingList.Values)
            building.ClearCurrentWorker();
    }

    private void SendWithWater(PeopleFMS worker, long hall, List<Vector2> well)
    {
        var burning = city.buildingList.Values.FirstOrDefault(building =>
            building is { type: not (CityWall or GuardTower), fireState: FireState.FIRED, fireObjState: FireState.FIRED }
            && !building.IsWorkerEnough(workers.Members.Count));
        if (burning == null || people.GetBuildingFinderPosition(burning.index) is not { Count: > 0 } ring)
            return;

        burning.workerNum++;
        worker.Object.SetActive(people.IsShowNPC());
        worker.GoGetWaterToFireBuild(well, ring, burning.index, hall, s_water, OnBucketEmptied);
    }

    /// <summary>Those on their way to a building that has changed are sent anew by the next tick.</summary>
    private void CallOffFrom(IEnumerable<CityBuildingInfo> changed)
    {
        foreach (var record in changed)
        {
            if (city.GetBuldingObjData(record.buildingIndex) is not { workerNum: not 0 } building)
                continue;

            workers.Members.FindAll(worker => worker.IsWorkForBuild(building.index)).ForEach(worker => worker.Clear());
            building.ClearCurrentWorker();
        }
    }

    private void RunAgain()
    {
        ReleaseWorkers();
        Assemble();
    }

    private void ReleaseWorkers()
    {
        workers.Members.ForEach(worker => worker.Clear());
        workers.Show(people.IsShowNPC());
    }

    private Timer EverySecond(Action tick) => Timer.Start(1, tick, looped: true, realTime: true, owner: city.go);
}
