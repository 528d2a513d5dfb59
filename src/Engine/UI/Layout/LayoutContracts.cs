namespace Engine.UI;

/// <summary>What an element asks for along one axis. A negative value leaves that size to the object's other components.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible);

/// <summary>A component that tells layout groups and size fitters how large its object wants to be.</summary>
public interface ILayoutItem
{
    /// <summary>Of several items on one object the highest priority decides; among equals, the largest value.</summary>
    int LayoutPriority => 0;

    /// <summary>Widths are final by the time heights are measured, so a height may depend on the rectangle's width.</summary>
    LayoutSize Measure(Axis axis);
}

/// <summary>A component that places the children of its object.</summary>
public interface ILayoutArranger
{
    /// <summary>Called from the leaves upwards, before anything is arranged along the axis.</summary>
    void MeasureChildren(Axis axis);

    /// <summary>Called from the root downwards, once the object has its own size.</summary>
    void Arrange(Axis axis);
}

/// <summary>A component that sizes its own rectangle.</summary>
public interface ILayoutFitter
{
    void Fit(Axis axis);
}
