using Protomsg;

namespace Client;

// The builders' and the barracks' queues. The maps that it hands out are its own.
public sealed partial class PlayerProxy
{
    private const long SecondBuilder = 2;

    private readonly Dictionary<long, BuildWorkInfo> m_buildQueueInfo = [];
    private readonly Dictionary<long, TrainWorkInfo> m_trainQueueInfo = [];

    /// <summary>A notice that has come before the city's buildings.</summary>
    private TrainQueueInfo? m_cacheTrainQueue;

    /// <summary>By the builder's number, from 1.</summary>
    public Dictionary<long, BuildWorkInfo> GetBuildQueue() => m_buildQueueInfo;

    public BuildWorkInfo? GetBuildQueueByBuildingIndex(long index) =>
        m_buildQueueInfo.Values.FirstOrDefault(work => work.BuildingId == index);

    /// <summary>The second builder is owned for good, not rented.</summary>
    public bool IsUnlockSecondBuildingQueue() => m_buildQueueInfo.GetValueOrDefault(SecondBuilder) is { ExpiredTime: 0 };

    public void SetBuildingQueueInfo(BuildQueueInfo? buildQueue)
    {
        if (buildQueue == null)
            return;

        m_buildQueueInfo.Clear();
        foreach (var work in buildQueue.Works)
            m_buildQueueInfo[m_buildQueueInfo.Count + 1] = work;

        Proxy<WorkerProxy>().UpdateBuildQueue();
        Notify(CmdConstant.buildQueueChange, m_buildQueueInfo);
    }

    /// <summary>By the index of the barracks; an idle one has a record of zeros.</summary>
    public Dictionary<long, TrainWorkInfo> GetTrainQueue() => m_trainQueueInfo;

    public TrainWorkInfo? GetTrainInfo(long buildingIndex) => m_trainQueueInfo.GetValueOrDefault(buildingIndex);

    /// <summary>Every notice holds all works: a barracks that it does not name is idle.</summary>
    public void SetTrainQueueInfo(TrainQueueInfo? info)
    {
        if (info == null)
            return;

        var training = Proxy<TrainProxy>();
        training.InitTrainQueue(m_trainQueueInfo);
        m_cacheTrainQueue = m_trainQueueInfo.Count == 0 ? info : null;
        if (m_cacheTrainQueue != null)
            return;

        foreach (var work in info.Works)
            GetTrainInfo(training.GetBuildingIndexByArmyID((int)work.ArmyId))?.MergeFrom(work);
        Notify(CmdConstant.armyQueueChange, m_trainQueueInfo);
    }

    public void SetTrainQueueInfoAfterGetBuildingInfo()
    {
        SetTrainQueueInfo(m_cacheTrainQueue);
        m_cacheTrainQueue = null;
    }

    /// <summary>Gives a barracks that has just been finished its idle record.</summary>
    public void SetTrainQueueInfoFromBuildingInfo(long buildingIndex, int buildingType, BuildingStatus status)
    {
        if (status == BuildingStatus.KBuildingStatusNormal && SoldierRules.TypeTrainedIn(buildingType) != 0
            && m_trainQueueInfo.TryAdd(buildingIndex, new TrainWorkInfo()))
            Notify(CmdConstant.armyQueueChange, m_trainQueueInfo);
    }
}
