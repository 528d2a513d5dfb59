using Engine.UI;

namespace Client;

/// <summary>Gives the object that it is nested in an animator with its clips, unless that has clips of its own.</summary>
public sealed class AnimationTag : Component
{
    public ClipSet? Clips;

    /// <summary>Where a sliding panel comes from, relative to its place.</summary>
    public Vector2 From;

    protected override void OnCreate()
    {
        if (Object.Parent is not { } moved || moved.Get<Animator>()?.Clips != null || moved.Get<Animation>()?.Clips != null)
            return;

        moved.GetOrAdd<CanvasGroup>();
        if (From != Vector2.Zero)
            moved.GetOrAdd<Slide>().From = From;
        moved.GetOrAdd<Animator>().Clips = Clips;
    }
}
