using Engine.UI;

namespace Engine;

/// <summary>A track joined to the object or component that it writes to.</summary>
internal readonly record struct TrackBinding(EngineObject Target, AnimatedMember Member)
{
    /// <summary>The empty binding where the child or component is absent.</summary>
    /// <exception cref="FormatException">The component has no such member, or the keys do not suit it.</exception>
    public static TrackBinding Find(SceneObject root, Track track)
    {
        if ((track.Path == "." ? root : root.Find(track.Path)) is not { } child)
            return default;

        var (target, name) = (track.ComponentName, track.Member) switch
        {
            (null, "position") => (child, nameof(SceneObject.LocalPosition)),
            (null, "rotation") => (child, nameof(SceneObject.LocalAngles)),
            (null, "scale") => (child, nameof(SceneObject.LocalScale)),
            (null, "active") => (child, nameof(SceneObject.Active)),
            (null, "anchored") => (child.Get<RectTransform>(), nameof(RectTransform.AnchoredPosition)),
            (null, _) => (child.Get<RectTransform>(), nameof(RectTransform.SizeDelta)),
            var (className, member) => ((EngineObject?)FindComponent(child, className), member),
        };
        if (target is null)
            return default;

        var animated = AnimatedMember.Find(target.GetType(), name);
        animated.Prepare(track);
        return new TrackBinding(target, animated);
    }

    private static Component? FindComponent(SceneObject child, string className)
    {
        foreach (var component in child.Components)
        {
            for (var type = component.GetType(); type is not null; type = type.BaseType)
            {
                if (type.Name == className)
                    return component;
            }
        }
        return null;
    }
}
