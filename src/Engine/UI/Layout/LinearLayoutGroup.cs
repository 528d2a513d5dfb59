/*
 * Lines children up along one direction and aligns each of them separately across it. LayoutPass
 * has MeasureContent add up the children's sizes before ArrangeContent hands out the room that the
 * rectangle really got. Both read each child through SizeOf, which decides whether the child's own
 * size or its components' claims count, so the measured total and the placed cells agree.
 */
namespace Engine.UI;

/// <summary>Places children in one row.</summary>
public class HorizontalLayoutGroup() : LinearLayoutGroup(Axis.Horizontal);

/// <summary>Places children in one column, the first at the top.</summary>
public class VerticalLayoutGroup() : LinearLayoutGroup(Axis.Vertical);

/// <summary>Places children one after another. They keep their own sizes unless the group is told to control them.</summary>
public abstract class LinearLayoutGroup(Axis direction) : LayoutGroup
{
    public float Spacing { get; set => SetLayoutValue(ref field, value); }

    /// <summary>Children get the width that they ask for, shrunk towards their minimum where the room is short.</summary>
    public bool ControlChildWidth { get; set => SetLayoutValue(ref field, value); }

    public bool ControlChildHeight { get; set => SetLayoutValue(ref field, value); }

    /// <summary>Every child takes a share of the spare width, as if it were flexible.</summary>
    public bool ExpandChildWidth { get; set => SetLayoutValue(ref field, value); }

    public bool ExpandChildHeight { get; set => SetLayoutValue(ref field, value); }

    /// <summary>The last child comes first.</summary>
    public bool Reverse { get; set => SetLayoutValue(ref field, value); }

    protected override LayoutSize MeasureContent(List<RectTransform> children, Axis axis)
    {
        // Gaps lie only between children: three children with a spacing of 10 need 20, and none
        // need 0.
        var gaps = axis == direction ? Spacing * Math.Max(0, children.Count - 1) : 0;
        var total = new LayoutSize(gaps, gaps, 0);
        foreach (var child in children)
        {
            var (min, preferred, flexible) = SizeOf(child, axis);
            total = axis == direction
                ? new LayoutSize(total.Min + min, total.Preferred + preferred, total.Flexible + flexible)
                : new LayoutSize(MathF.Max(total.Min, min), MathF.Max(total.Preferred, preferred), MathF.Max(total.Flexible, flexible));
        }
        return total;
    }

    protected override void ArrangeContent(List<RectTransform> children, Axis axis)
    {
        if (axis == direction)
            ArrangeAlong(children, axis);
        else
            ArrangeAcross(children, axis);
    }

    private void ArrangeAlong(List<RectTransform> children, Axis axis)
    {
        var room = InnerSize(axis);
        var total = MeasureContent(children, axis);
        // How far cells grow from minimum to preferred: with 100 and 200 asked for and a room of
        // 150 it is 0.5. Gaps count in both totals and cancel out.
        var growth = total.Preferred > total.Min ? Math.Clamp((room - total.Min) / (total.Preferred - total.Min), 0, 1) : 0;
        // Spare room per unit of flexibility, once all preferred sizes are met: 300 of room, 200
        // preferred and 2 flexible give 50.
        var share = total.Flexible > 0 ? MathF.Max(0, room - total.Preferred) / total.Flexible : 0;
        var start = AlignedStart(axis, float.Lerp(total.Min, total.Preferred, growth) + share * total.Flexible);
        // The list is filled anew for each call, so this leaves the order of the object's children
        // alone.
        if (Reverse)
            children.Reverse();
        foreach (var child in children)
        {
            var size = SizeOf(child, axis);
            var cell = float.Lerp(size.Min, size.Preferred, growth) + share * size.Flexible;
            // A child that keeps its own size may get a larger cell when it expands; it is then
            // aligned inside that cell.
            var length = Controls(axis) ? cell : size.Preferred;
            Place(child, axis, start + (cell - length) * ChildAlignment.Fraction(axis), length);
            start += cell + Spacing;
        }
    }

    private void ArrangeAcross(List<RectTransform> children, Axis axis)
    {
        var room = InnerSize(axis);
        foreach (var child in children)
        {
            var size = SizeOf(child, axis);
            // The minimum wins even over the room, so a child may stand over the edge. For a child
            // that is not controlled the minimum is its own size, which therefore stays as it is.
            var length = MathF.Max(size.Min, Controls(axis) && size.Flexible > 0 ? room : MathF.Min(room, size.Preferred));
            Place(child, axis, AlignedStart(axis, length), length);
        }
    }

    private LayoutSize SizeOf(RectTransform child, Axis axis)
    {
        var own = child.Size[(int)axis];
        var size = Controls(axis) ? LayoutPass.Measure(child, axis) : new LayoutSize(own, own, 0);
        var expands = axis == Axis.Horizontal ? ExpandChildWidth : ExpandChildHeight;
        // At least 1 lets children without a flexible size share the spare room, while one that
        // asks for 3 still gets three times as much.
        return expands ? size with { Flexible = MathF.Max(size.Flexible, 1) } : size;
    }

    private bool Controls(Axis axis) => axis == Axis.Horizontal ? ControlChildWidth : ControlChildHeight;
}
