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
