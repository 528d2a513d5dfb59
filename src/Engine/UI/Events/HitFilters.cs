namespace Engine.UI;

/// <summary>Decides point by point whether the graphics on its object and below can be hit.</summary>
public interface IHitFilter
{
    bool AcceptsHit(Vector2 screenPoint, Camera? camera);
}

/// <summary>
/// Marks the element beneath all windows that stands for the world. It gets events only as the top hit itself, never from
/// its children, and the wheel's two fingers press it.
/// </summary>
public interface IBackgroundCatcher
{
    /// <summary>What lies over the world, and with it what a tap there does: it can close a pop-up.</summary>
    object? StandsFor => null;

    /// <summary>Whether a double click there is more than a click.</summary>
    bool TakesDoubleClick(Vector2 point) => false;
}

/// <summary>
/// Marks the parent of what is pinned to the world, such as the signs over houses. The wheel's two fingers reach through it: else a zoom
/// would end wherever a sign slides under the pointer.
/// </summary>
public interface IPinnedToWorld;

/// <summary>Lies over a button and hands its taps on to it.</summary>
public interface ITapRelay
{
    /// <summary>What gets a tap there; null if it is the relay itself.</summary>
    SceneObject? TakerAt(Vector2 point);
}
