namespace Engine;

/// <summary>Holds what was destroyed in this frame until the frame ends.</summary>
internal static class Graveyard
{
    private static readonly Queue<EngineObject> s_waiting = new();

    public static void Add(EngineObject thing) => s_waiting.Enqueue(thing);

    public static void Empty()
    {
        while (s_waiting.TryDequeue(out var thing))
            thing.Bury();
    }
}
