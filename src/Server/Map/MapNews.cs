using Google.Protobuf;

namespace Server;

/// <summary>What a turn has done to the map, for <see cref="MapViews"/> to tell after the commit.</summary>
internal sealed class MapNews
{
    /// <summary>The entities that have come, changed or gone.</summary>
    public HashSet<long> Touched { get; } = [];

    /// <summary>Those that have a new path or have stopped.</summary>
    public Dictionary<long, PathReason> Paths { get; } = [];

    public List<(IMessage Notice, long[] About)> Notices { get; } = [];

    public bool IsEmpty => Touched.Count == 0 && Notices.Count == 0;

    public void PathChanged(long entityId, PathReason reason = PathReason.None) => Paths[entityId] = reason;

    /// <summary>For whoever owns or sees one of the entities, before their new paths and components.</summary>
    public void Announce(IMessage notice, params long[] about) => Notices.Add((notice, about));
}
