namespace Engine;

/// <summary>Something that is made without a GL context and gets its copy on the graphics card when it is first drawn.</summary>
public abstract class GpuResource : EngineObject
{
    public string Name { get; set; } = "";

    internal GpuCopy? Copy { get; set; }

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>The graphics card's share is freed with the next frame's GL calls.</summary>
    private protected sealed override void Release()
    {
        Copy?.Retire();
        Copy = null;
        ReleaseMemory();
    }

    private protected abstract void ReleaseMemory();
}
