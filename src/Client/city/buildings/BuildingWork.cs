using Protomsg;
using static Client.CityShortcuts;

namespace Client;

/// <summary>What the player's buildings are busy with, and whether a builder is free for more.</summary>
internal static class BuildingWork
{
    /// <summary>A builder is free for work of so many seconds.</summary>
    public static bool HasBuilderFor(long seconds)
    {
        var workers = Proxy<WorkerProxy>();
        return workers.GetMainQueueState() != BuildQueueState.NOLEISURE || workers.GetSecendQueueState(seconds) == BuildQueueState.LEISURE1;
    }

    /// <summary>1 while it trains, 2 while its soldiers wait to be collected, else 0.</summary>
    public static int TrainStatus(long index) => Player.GetTrainInfo(index)?.WorkStatus switch
    {
        TrainWorkStatus.KTrainWorkStatusWorking or TrainWorkStatus.KTrainWorkStatusUpRank => 1,
        TrainWorkStatus.KTrainWorkStatusNoneDeal => 2,
        _ => 0,
    };

    /// <summary>It is training, healing or researching.</summary>
    public static bool IsBusy(long index) => TrainStatus(index) == 1 || City.GetBuildingInfoByindex(index)?.type switch
    {
        EnumCityBuildingType.Hospital => ServerNow < Player.GetTreatmentQueue().endTime,
        EnumCityBuildingType.Academy => ServerNow < Player.GetResearchQueueInfo()?.EndTime,
        _ => false,
    };
}
