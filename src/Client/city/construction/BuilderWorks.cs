using Protomsg;

namespace Client;

/// <summary>What the player's builders are at, by their number, from 1.</summary>
internal sealed class BuilderWorks
{
    private const long SecondBuilder = 2;

    public Dictionary<long, BuildWorkInfo> Works { get; } = [];

    /// <summary>The second builder is owned for good, not rented.</summary>
    public bool OwnsSecond => Works.GetValueOrDefault(SecondBuilder) is { ExpiredTime: 0 };

    public BuildWorkInfo? At(long buildingIndex) => Works.Values.FirstOrDefault(work => work.BuildingId == buildingIndex);

    public void Take(BuildQueueInfo? queue)
    {
        if (queue == null)
            return;

        Works.Clear();
        foreach (var work in queue.Works)
            Works[Works.Count + 1] = work;

        Proxy<WorkerProxy>().UpdateBuildQueue();
        Notify(CmdConstant.buildQueueChange, Works);
    }
}
