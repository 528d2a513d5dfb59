using Protomsg;

namespace Client;

/// <summary>The proxy "PlayerProxy", as far as the reminders know its queues. Times are the server's Unix seconds.</summary>
public interface IPlayerQueues
{
    IEnumerable<BuildWorkInfo> GetBuildQueue();

    IEnumerable<TrainWorkInfo> GetTrainQueue();

    /// <summary>Null while nothing is being researched.</summary>
    (int technologyType, long EndTime)? RunningResearch { get; }

    IEnumerable<(int ActivityId, long TimeBegin, long HideTime)> ActivityTimes { get; }
}

/// <summary>The proxy "CityBuildingProxy", as far as the reminders know it.</summary>
public interface ICityBuildingTypes
{
    /// <summary>Null if the city has no building of that index.</summary>
    int? GetBuildingType(long index);
}

/// <summary>The proxy "BuildingResourcesProxy", as far as the reminders know it.</summary>
public interface IResourceStores
{
    /// <summary>The seconds until the store is full; 0 if it is full or does not fill.</summary>
    long GetResourceReachMaxTime(CurrencyType resource);
}
