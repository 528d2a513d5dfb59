namespace Engine.UI;

/// <summary>The toolkit's share of a frame: layouts first, then the meshes of the graphics that have changed.</summary>
public sealed class UIRebuilder : IRebuilder
{
    private static readonly List<Graphic> s_dirty = [];

    private UIRebuilder()
    {
    }

    /// <summary>The graphics whose meshes will be built before the frame is drawn.</summary>
    public static IReadOnlyList<Graphic> Waiting => s_dirty;

    bool IRebuilder.IsDirty => LayoutPass.HasWork || s_dirty.Count > 0;

    /// <summary>Does at once what would else be done before the frame is drawn.</summary>
    public static void RebuildAll()
    {
        Canvas.FitAllToScreen();
        LayoutPass.Run();
        using var lease = PooledList.Rent(out List<Graphic> graphics);
        graphics.AddRange(s_dirty);
        s_dirty.Clear();
        foreach (var graphic in graphics)
            Guard.Run(static graphic => graphic.RebuildMesh(), graphic);
    }

    void IRebuilder.Rebuild() => RebuildAll();

    internal static void Queue(Graphic graphic) => s_dirty.Add(graphic);

    internal static void Install()
    {
        GameLoop.Rebuilder = new UIRebuilder();
        GameLoop.Resetting += s_dirty.Clear;
        GameLoop.Resetting += LayoutPass.Reset;
        GameLoop.Resetting += EventDispatcher.Reset;
        GameLoop.Add(FramePhase.UiEvents, EventDispatcher.Update);
    }
}
