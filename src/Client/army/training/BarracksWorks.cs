using Protomsg;

namespace Client;

/// <summary>What is being trained, by the index of the barracks; an idle one has a record of zeros.</summary>
internal sealed class BarracksWorks
{
    /// <summary>A notice that has come before the city's buildings.</summary>
    private TrainQueueInfo? m_early;

    public Dictionary<long, TrainWorkInfo> Works { get; } = [];

    public TrainWorkInfo? At(long buildingIndex) => Works.GetValueOrDefault(buildingIndex);

    /// <summary>Every notice holds all works: a barracks that it does not name is idle.</summary>
    public void Take(TrainQueueInfo? queue)
    {
        if (queue == null)
            return;

        var training = Proxy<TrainProxy>();
        training.InitTrainQueue(Works);
        m_early = Works.Count == 0 ? queue : null;
        if (m_early != null)
            return;

        foreach (var work in queue.Works)
            At(training.GetBuildingIndexByArmyID((int)work.ArmyId))?.MergeFrom(work);
        Notify(CmdConstant.armyQueueChange, Works);
    }

    public void OnBuildingsKnown()
    {
        Take(m_early);
        m_early = null;
    }

    /// <summary>Gives a barracks that has just been finished its idle record.</summary>
    public void OnBuilding(long buildingIndex, int buildingType, BuildingStatus status)
    {
        if (status == BuildingStatus.KBuildingStatusNormal && SoldierRules.TypeTrainedIn(buildingType) != 0
            && Works.TryAdd(buildingIndex, new TrainWorkInfo()))
            Notify(CmdConstant.armyQueueChange, Works);
    }
}
