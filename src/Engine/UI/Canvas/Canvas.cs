namespace Engine.UI;

/// <summary>
/// Draws the graphics at and below its object, in tree order, as one cached mesh. A root canvas with a camera fills the screen; a
/// nested one gives its subtree an order and a mesh of its own; one without a camera is an ordinary plane in the world.
/// </summary>
public partial class Canvas : Drawable
{
    private static readonly List<Canvas> s_running = [];

    private CanvasMesh? _mesh;
    private bool _isDirty = true;
    private float _outerAlpha;
    private Rect? _shownArea;

    /// <summary>False makes a nested canvas part of the one above it, whose order, clips and masks then hold for it.</summary>
    public bool OverrideSorting
    {
        get;
        set
        {
            field = value;
            SetDirtyAround();
        }
    } = true;

    public RectTransform RectTransform => Object.GetOrAdd<RectTransform>();

    /// <summary>The outermost canvas at or above this one.</summary>
    public Canvas RootCanvas => Above(Object.Parent)?.RootCanvas ?? this;

    public bool IsRoot => Above(Object.Parent) == null;

    /// <summary>The draws that its own graphics needed when it was last drawn.</summary>
    public int DrawCount => _mesh?.DrawCount ?? 0;

    internal static List<Canvas> All => s_running;

    /// <summary>Rises with the place in the drawing order.</summary>
    internal long HitRank
    {
        get
        {
            RefreshSorting();
            Group?.RefreshSorting();
            return ((long)(Group?.Rank ?? Rank) << 31) + (Group == null ? 0 : Rank);
        }
    }

    /// <summary>The nearest canvas at or above an object.</summary>
    public static Canvas? Above(SceneObject? start)
    {
        for (var current = start; current != null; current = current.Parent)
        {
            foreach (var component in current.Components)
            {
                if (component is Canvas canvas)
                    return canvas;
            }
        }
        return null;
    }

    /// <summary>Has the mesh that holds the object's graphics put together again before it is next drawn.</summary>
    internal static void SetDirtyAt(SceneObject? start)
    {
        for (var canvas = Above(start); canvas != null; canvas = canvas.OverrideSorting ? null : Above(canvas.Object.Parent))
            canvas.SetDirty();
    }

    internal void SetDirty() => _isDirty = true;

    /// <param name="list">Gets the draws.</param>
    /// <param name="outerAlpha">The opacity of the groups above the canvas.</param>
    /// <param name="shownArea">Graphics outside it are left out; null shows all.</param>
    internal void Submit(DrawList list, float outerAlpha, Rect? shownArea)
    {
        _mesh ??= new CanvasMesh(this);
        if (_isDirty || outerAlpha != _outerAlpha || shownArea != _shownArea)
            _mesh.Rebuild(outerAlpha, shownArea);
        (_isDirty, _outerAlpha, _shownArea) = (false, outerAlpha, shownArea);
        _mesh.Submit(list);
    }

    /// <summary>The root submits the nested canvases too, each at its place, so that the tree decides between equal orders.</summary>
    protected internal override void Submit(DrawList list)
    {
        if (!IsRoot)
            return;

        // Each canvas on the screen has a camera of its own, and the others look elsewhere.
        var shown = AreaOnScreen;
        if (shown is not { } area || list.Frustum.Sees(new Bounds(new Vector3(area.Center, Object.Position.Z), new Vector3(area.Size, 0))))
            Submit(list, CanvasGroup.AlphaAt(Object.Parent), shown);
    }

    protected override void OnRunningChanged()
    {
        base.OnRunningChanged();
        SetDirtyAround();
        if (!IsRunning)
        {
            s_running.Remove(this);
            return;
        }
        s_running.Add(this);
        _ = RectTransform;
        FitToScreen();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _mesh?.Destroy();
    }

    private void SetDirtyAround()
    {
        SetDirty();
        SetDirtyAt(Object?.Parent);
    }
}
