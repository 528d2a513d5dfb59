namespace Engine.UI;

/// <summary>Measures and arranges rectangles: what was marked dirty once a frame, or one subtree on call.</summary>
public static class LayoutPass
{
    // An outer layout that resizes an inner one costs a round; the limit ends layouts that keep resizing each other.
    private const int MaxRounds = 8;

    private static readonly List<RectTransform> s_dirty = [];
    private static RectTransform? s_running;

    /// <summary>The rectangles whose layout will be rebuilt before the frame is drawn.</summary>
    public static IReadOnlyList<RectTransform> Waiting => s_dirty;

    internal static bool HasWork => s_dirty.Count > 0;

    /// <summary>Has the layout that the rectangle takes part in, if any, rebuilt before the frame is drawn.</summary>
    public static void MarkDirty(RectTransform? rect)
    {
        if (rect.IsMissing())
            return;
        var root = RootOf(rect);
        if (root == s_running || root.IsLayoutQueued || !IsLaidOut(root))
            return;
        root.IsLayoutQueued = true;
        s_dirty.Add(root);
    }

    /// <summary>Lays out the whole subtree, inner groups first, even while it is hidden. Sizes are right on return.</summary>
    public static void RebuildNow(RectTransform? rect)
    {
        if (rect.IsMissing())
            return;
        using var lease = PooledList.Rent(out List<RectTransform> nodes);
        Collect(rect, nodes, wholeTree: true);
        Rebuild(rect, nodes);
    }

    /// <summary>What the rectangle's components ask for together. Groups answer as of their last rebuild.</summary>
    public static LayoutSize Measure(RectTransform rect, Axis axis)
    {
        Claim min = new(), preferred = new(), flexible = new();
        foreach (var component in rect.Object.Components)
        {
            if (component is not ILayoutItem item || !component.Enabled)
                continue;
            var size = item.Measure(axis);
            min.Offer(size.Min, item.LayoutPriority);
            preferred.Offer(size.Preferred, item.LayoutPriority);
            flexible.Offer(size.Flexible, item.LayoutPriority);
        }
        return new LayoutSize(min.Value, MathF.Max(min.Value, preferred.Value), flexible.Value);
    }

    internal static void MarkDirtyInParent(RectTransform rect)
    {
        if (rect.ParentRect is { } parent && Has<ILayoutArranger>(parent))
            MarkDirty(parent);
    }

    /// <summary>Brings forward the rebuild that the rectangle is waiting for, if any.</summary>
    internal static void RebuildIfDirty(RectTransform rect)
    {
        if (RootOf(rect) is { IsLayoutQueued: true } root)
            RebuildNow(root);
    }

    internal static void Reset() => s_dirty.Clear();

    internal static void Run()
    {
        for (var round = 0; round < MaxRounds && HasWork; round++)
        {
            using var lease = PooledList.Rent(out List<RectTransform> roots);
            roots.AddRange(s_dirty);
            s_dirty.Clear();
            foreach (var root in roots)
                RebuildQueued(root);
        }
    }

    private static RectTransform RootOf(RectTransform rect) =>
        rect.ParentRect is { } parent && Has<ILayoutArranger>(parent) ? RootOf(parent) : rect;

    private static void RebuildQueued(RectTransform root)
    {
        root.IsLayoutQueued = false;
        if (root.IsMissing() || !root.Object.ActiveInHierarchy)
            return;
        using var lease = PooledList.Rent(out List<RectTransform> nodes);
        Collect(root, nodes, wholeTree: false);
        try
        {
            Rebuild(root, nodes);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }

    /// <summary>Lists the rectangles that lay something out, parents before their children.</summary>
    private static void Collect(RectTransform rect, List<RectTransform> nodes, bool wholeTree)
    {
        if (IsLaidOut(rect))
            nodes.Add(rect);
        if (!wholeTree && !Has<ILayoutArranger>(rect))
            return;
        foreach (var child in rect.Object.ChildSpan)
        {
            if (child.Active && child.Rect() is { } childRect)
                Collect(childRect, nodes, wholeTree);
        }
    }

    private static void Rebuild(RectTransform root, List<RectTransform> nodes)
    {
        UIStats.Layouts++;
        var outer = s_running;
        s_running = root;
        try
        {
            RebuildAxis(nodes, Axis.Horizontal);
            RebuildAxis(nodes, Axis.Vertical);
        }
        finally
        {
            s_running = outer;
        }
    }

    private static void RebuildAxis(List<RectTransform> nodes, Axis axis)
    {
        // Fitting on the way up lets a group that leaves its children's sizes alone see their new sizes in the same rebuild.
        for (var i = nodes.Count - 1; i >= 0; i--)
        {
            Find<ILayoutArranger>(nodes[i])?.MeasureChildren(axis);
            Find<ILayoutFitter>(nodes[i])?.Fit(axis);
        }
        foreach (var node in nodes)
        {
            Find<ILayoutFitter>(node)?.Fit(axis);
            Find<ILayoutArranger>(node)?.Arrange(axis);
        }
    }

    private static bool IsLaidOut(RectTransform rect) => Has<ILayoutArranger>(rect) || Has<ILayoutFitter>(rect);

    private static bool Has<T>(RectTransform rect) where T : class => Find<T>(rect) != null;

    private static T? Find<T>(RectTransform rect) where T : class => rect.Object.FindEnabled<T>();

    private struct Claim()
    {
        private int _priority = int.MinValue;

        public float Value { get; private set; }

        public void Offer(float value, int priority)
        {
            if (value < 0 || priority < _priority)
                return;
            Value = priority > _priority ? value : MathF.Max(Value, value);
            _priority = priority;
        }
    }
}
