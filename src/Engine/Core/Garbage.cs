namespace Engine;

/// <summary>Collects what short-lived objects leave in the rest between two frames, so that the runtime seldom has to do it within one.</summary>
public static class Garbage
{
    /// <summary>A fifth of what the runtime itself waits for, so that even a frame which opens a window finds room.</summary>
    private const long WorthCollecting = 1 << 20;

    private static long s_allocated;
    private static int s_collections;

    /// <summary>Whoever runs the frames calls this when one is done and the next is not due.</summary>
    public static void CollectInRest()
    {
        var isCollected = GC.CollectionCount(0) != s_collections;
        if (!isCollected && GC.GetTotalAllocatedBytes() - s_allocated < WorthCollecting)
            return;

        // Where an older generation is due as well, it must not hold up the next frame.
        if (!isCollected)
            GC.Collect(0, GCCollectionMode.Forced, blocking: false);
        (s_allocated, s_collections) = (GC.GetTotalAllocatedBytes(), GC.CollectionCount(0));
    }
}
