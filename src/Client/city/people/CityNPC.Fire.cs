using static Tables.EnumCityBuildingType;

namespace Client;

// A fire: the workers run into the town hall, come out one by one, and carry water from it until the flames are out.
public sealed partial class CityNPC
{
    /// <summary>The cell of the town hall's outline that they run to.</summary>
    private const int Door = 5;

    private static readonly CityNpc.ENMU_CARRY_RESOURCE_TYPE[] s_water = [CityNpc.ENMU_CARRY_RESOURCE_TYPE.BUCKET];

    private Timer? m_timerFireFighting, m_timerRunCitizen;

    public bool IsFightingFire() => m_timerFireFighting is { IsDone: false } || m_timerRunCitizen is { IsDone: false };

    public void CreateRunCitizen()
    {
        var hall = IndexOf(TownCenter);
        var ring = GetBuildingFinderPosition(hall);
        if (ring.Count <= Door)
        {
            // Another player's buildings are known only once the camera has come near.
            if (IsPlayer)
                Log.Error(hall == 0 ? "建筑TownCenter数据为空" : $"建筑TownCenter所占格子小于6个，是否为空：{false}，格子个数：{ring.Count}");
            return;
        }

        StopTimers();
        if (Workers.Count == 0)
            return;

        m_workers.Members.ForEach(worker => worker.RunToCitizen(ring[Door]));
        m_timerRunCitizen = EverySecond(() =>
        {
            if (m_workers.Members.TrueForAll(worker => worker.IsEndStep()))
                CreateFireFightingCitizen();
        });
    }

    public void CreateFireFightingCitizen()
    {
        if (city.go == null)
            return;

        StopTimers();
        var indoors = Workers.Count;
        m_timerFireFighting = EverySecond(() =>
        {
            var hall = IndexOf(TownCenter);
            if (GetBuildingFinderPosition(hall) is not { Count: > 0 } well)
                return;

            foreach (var worker in Workers.Where(worker => !worker.IsWorking()))
            {
                SendWithWater(worker, hall, well);
                if (indoors-- > 0)
                    break;
            }

            if (city.buildingList.Values.Any(building => building is { type: not CityWall, fireObjState: FireState.FIRED }))
                return;

            StopTimers();
            ReleaseWorkers();
            WorkAssign(fromFireFighting: true);
        });
    }

    /// <summary>A worker has emptied its bucket. When all have, the flames sink by one level.</summary>
    public void FireCountCallBack(long burning, int worker)
    {
        m_workers.Members.Find(member => member.index == worker)?.Clear();
        if (city.GetBuldingObjData(burning) is not { } building || Workers.Count == 0)
            return;

        building.workerNum--;
        if (++building.endWorkNum % Workers.Count != 0)
            return;

        if ((building.fireFightingNum = Math.Max(0, building.fireFightingNum - 1)) == 0)
            building.SetfireState(FireState.NONE);
        building.UpdateFireStateShow();
    }

    private void SendWithWater(PeopleFMS worker, long hall, List<Vector2> well)
    {
        var burning = city.buildingList.Values.FirstOrDefault(building =>
            building is { type: not (CityWall or GuardTower), fireState: FireState.FIRED, fireObjState: FireState.FIRED }
            && !building.IsWorkerEnough(Workers.Count));
        if (burning == null || GetBuildingFinderPosition(burning.index) is not { Count: > 0 } ring)
            return;

        burning.workerNum++;
        worker.Object.SetActive(m_isShow);
        worker.GoGetWaterToFireBuild(well, ring, burning.index, hall, s_water, FireCountCallBack);
    }

    /// <summary>Those on their way to a building that has changed are sent anew by the next tick.</summary>
    private void CallOffFrom(IEnumerable<CityBuildingInfo> changed)
    {
        foreach (var record in changed)
        {
            if (city.GetBuldingObjData(record.buildingIndex) is not { workerNum: not 0 } building)
                continue;

            m_workers.Members.FindAll(worker => worker.IsWorkForBuild(building.index)).ForEach(worker => worker.Clear());
            building.ClearCurrentWorker();
        }
    }

    private void RunAgain()
    {
        ReleaseWorkers();
        CreateRunCitizen();
    }

    private void ReleaseWorkers()
    {
        m_workers.Members.ForEach(worker => worker.Clear());
        m_workers.Show(m_isShow);
    }

    private Timer EverySecond(Action tick) => Timer.Start(1, tick, looped: true, realTime: true, owner: city.go);

    /// <summary>Trips that are cut short here must not count as under way, or their fire would never be put out.</summary>
    private void StopTimers()
    {
        m_timerFireFighting?.Cancel();
        m_timerRunCitizen?.Cancel();
        foreach (var building in city.buildingList.Values)
            building.ClearCurrentWorker();
    }
}
