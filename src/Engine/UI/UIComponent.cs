using System.Diagnostics.CodeAnalysis;

namespace Engine.UI;

/// <summary>Base of the toolkit's components. Each gives its object a rectangle if it has none.</summary>
public abstract class UIComponent : Component
{
    [field: MaybeNull]
    public RectTransform RectTransform => field ??= Object.GetOrAdd<RectTransform>();

    /// <summary>The rectangle if there is one yet: setters may run before the component is on an object.</summary>
    protected RectTransform? AttachedRect => Object?.Rect();

    /// <summary>The rectangle has a new size or pivot.</summary>
    protected internal virtual void OnRectResized()
    {
    }

    /// <summary>The object or one above it has a new parent, or an opacity group above it has been switched.</summary>
    protected internal virtual void OnAncestryChanged()
    {
    }

    protected override void OnRunningChanged()
    {
        if (IsRunning)
            _ = RectTransform;
    }

    /// <summary>Stores a value and tells whether it differs from the old one.</summary>
    protected static bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return false;
        field = value;
        return true;
    }
}
