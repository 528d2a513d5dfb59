using Protomsg;

namespace Client;

// The builders' and the barracks' queues. The maps that it hands out are its own.
public sealed partial class PlayerProxy
{
    private const long SecondBuilder = 2;

    private readonly Dictionary<long, BuildWorkInfo> m_buildQueue = [];
    private readonly Dictionary<long, TrainWorkInfo> m_trainQueue = [];

    /// <summary>A notice that has come before the city's buildings.</summary>
    private TrainQueueInfo? m_earlyTrainQueue;

    /// <summary>By the builder's number, from 1.</summary>
    public Dictionary<long, BuildWorkInfo> GetBuildQueue() => m_buildQueue;

    public BuildWorkInfo? GetBuildQueueByBuildingIndex(long index) => m_buildQueue.Values.FirstOrDefault(work => work.BuildingId == index);

    /// <summary>The second builder is owned for good, not rented.</summary>
    public bool IsUnlockSecondBuildingQueue() => m_buildQueue.GetValueOrDefault(SecondBuilder) is { ExpiredTime: 0 };

    public void SetBuildingQueueInfo(BuildQueueInfo? buildQueue)
    {
        if (buildQueue == null)
            return;

        m_buildQueue.Clear();
        foreach (var work in buildQueue.Works)
            m_buildQueue[m_buildQueue.Count + 1] = work;

        Proxy<WorkerProxy>().UpdateBuildQueue();
        Notify(CmdConstant.buildQueueChange, m_buildQueue);
    }

    /// <summary>By the index of the barracks; an idle one has a record of zeros.</summary>
    public Dictionary<long, TrainWorkInfo> GetTrainQueue() => m_trainQueue;

    public TrainWorkInfo? GetTrainInfo(long buildingIndex) => m_trainQueue.GetValueOrDefault(buildingIndex);

    /// <summary>Every notice holds all works: a barracks that it does not name is idle.</summary>
    public void SetTrainQueueInfo(TrainQueueInfo? info)
    {
        if (info == null)
            return;

        var training = Proxy<TrainProxy>();
        training.InitTrainQueue(m_trainQueue);
        m_earlyTrainQueue = m_trainQueue.Count == 0 ? info : null;
        if (m_earlyTrainQueue != null)
            return;

        foreach (var work in info.Works)
            GetTrainInfo(training.GetBuildingIndexByArmyID((int)work.ArmyId))?.MergeFrom(work);
        Notify(CmdConstant.armyQueueChange, m_trainQueue);
    }

    public void SetTrainQueueInfoAfterGetBuildingInfo()
    {
        SetTrainQueueInfo(m_earlyTrainQueue);
        m_earlyTrainQueue = null;
    }

    /// <summary>Gives a barracks that has just been finished its idle record.</summary>
    public void SetTrainQueueInfoFromBuildingInfo(long buildingIndex, int buildingType, BuildingStatus status)
    {
        if (status == BuildingStatus.KBuildingStatusNormal && SoldierRules.TypeTrainedIn(buildingType) != 0
            && m_trainQueue.TryAdd(buildingIndex, new TrainWorkInfo()))
            Notify(CmdConstant.armyQueueChange, m_trainQueue);
    }
}
