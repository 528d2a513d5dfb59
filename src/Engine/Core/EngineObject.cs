using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Something that can be destroyed while others still refer to it: an object, a component, a texture, a mesh.</summary>
public abstract class EngineObject
{
    /// <summary>True from the call that destroys it. A parked object is missing but not destroyed.</summary>
    public bool IsDestroyed { get; private protected set; }

    /// <summary>Counts the ways into a pool and out of it, so that a <see cref="Handle"/> can tell one use from the next.</summary>
    internal virtual int SpawnNumber => 0;

    internal virtual bool IsGone => IsDestroyed;

    /// <summary>Makes it missing at once; hooks run and memory goes when the frame ends. Harmless when repeated.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        MarkDestroyed();
        Graveyard.Add(this);
    }

    /// <summary>Destroys it inside the call: hooks run and resources are freed before it returns.</summary>
    public void DestroyNow()
    {
        if (!IsDestroyed)
            MarkDestroyed();
        Bury();
    }

    /// <summary>Destroys it after game seconds, unless it has gone back to its pool by then.</summary>
    public void DestroyAfter(double seconds) => Timer.Start(seconds, Destroy, owner: this).ForEngine();

    private bool _buried;

    internal void Bury()
    {
        if (_buried)
            return;
        _buried = true;
        Release();
    }

    internal virtual void MarkDestroyed() => IsDestroyed = true;

    /// <summary>Runs once when the destruction takes effect.</summary>
    private protected virtual void Release()
    {
    }
}

/// <summary>The one test for "null, destroyed or parked".</summary>
public static class Presence
{
    public static bool Exists([NotNullWhen(true)] this EngineObject? thing) => thing is { IsGone: false };

    public static bool IsMissing([NotNullWhen(false)] this EngineObject? thing) => thing is not { IsGone: false };

    /// <summary>The thing, or null if it is missing, for use with <c>?.</c> and <c>??</c>.</summary>
    public static T? OrNull<T>(this T? thing) where T : EngineObject => thing.Exists() ? thing : null;
}
