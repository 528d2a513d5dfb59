namespace Engine;

/// <summary>Something that is made without a GL context and gets its copy on the graphics card when it is first drawn.</summary>
public abstract class GpuResource : IDisposable
{
    public string Name { get; set; } = "";

    /// <summary>True once it has been freed. It is no longer drawn.</summary>
    public bool IsDestroyed { get; private set; }

    internal GpuCopy? Copy { get; set; }

    /// <summary>Frees the memory. The graphics card's share follows with the next frame's GL calls.</summary>
    public void Dispose()
    {
        if (IsDestroyed)
            return;

        IsDestroyed = true;
        Copy?.Retire();
        Copy = null;
        ReleaseMemory();
    }

    public override string ToString() => $"{Name} ({GetType().Name})";

    private protected abstract void ReleaseMemory();
}
