/*
 * Hands LayoutPass fixed sizes for its object, each weighed separately against those of the
 * object's other components, so a set width leaves an unset height to them.
 */
namespace Engine.UI;

/// <summary>Overrides the sizes that its object asks for, or takes it out of its parent's layout. −1 overrides nothing.</summary>
public class LayoutElement : LayoutComponent, ILayoutItem
{
    /// <summary>
    /// Heeded only while this component is enabled; the parent group then leaves the object out of
    /// both measuring and placing.
    /// </summary>
    public bool IgnoreLayout { get; set => SetLayoutValue(ref field, value); }
    public float MinWidth { get; set => SetLayoutValue(ref field, value); } = -1;
    public float MinHeight { get; set => SetLayoutValue(ref field, value); } = -1;
    public float PreferredWidth { get; set => SetLayoutValue(ref field, value); } = -1;
    public float PreferredHeight { get; set => SetLayoutValue(ref field, value); } = -1;
    public float FlexibleWidth { get; set => SetLayoutValue(ref field, value); } = -1;
    public float FlexibleHeight { get; set => SetLayoutValue(ref field, value); } = -1;
    /// <summary>
    /// Beats the default 0 of layout groups, so even a size of 0 set here overrides theirs.
    /// </summary>
    public int LayoutPriority { get; set => SetLayoutValue(ref field, value); } = 1;

    public virtual LayoutSize Measure(Axis axis) => axis == Axis.Horizontal
        ? new LayoutSize(MinWidth, PreferredWidth, FlexibleWidth)
        : new LayoutSize(MinHeight, PreferredHeight, FlexibleHeight);
}
