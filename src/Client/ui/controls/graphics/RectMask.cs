using Engine.UI;

namespace Client;

/// <summary>The guide's dark sheet over the whole screen. Only through its hole over one widget do taps reach the game.</summary>
public class RectMask : Graphic, IHitFilter
{
    /// <summary>The highlighted widget.</summary>
    public RectTransform? arrow;

    private Canvas? m_canvas;

    /// <summary>The middle of the hole in the canvas's space.</summary>
    public Vector2 center { get; private set; }

    public Vector2 size { get; private set; }

    /// <summary>Moves the hole to its widget now; else that happens once a frame.</summary>
    public void ForceUpdatePos()
    {
        m_canvas ??= Canvas;
        if (m_canvas == null)
        {
            Log.Error("Error!Can not find Canvas!");
            return;
        }

        RectTransform.Size = m_canvas.RootCanvas.RectTransform.Size;
        if (arrow.IsMissing())
            return;

        var middle = arrow.BoundsIn(m_canvas.RectTransform).Center;
        if (middle == center && arrow.Size == size)
            return;

        (center, size) = (middle, arrow.Size);
        SetMeshDirty();
    }

    public bool AcceptsHit(Vector2 screenPoint, Camera? camera) => arrow.IsMissing() || !arrow.ContainsScreenPoint(screenPoint, camera);

    protected override void OnLateUpdate() => ForceUpdatePos();

    protected override void BuildMesh(GraphicMesh mesh)
    {
        var outer = RectTransform.Rect;
        var middle = m_canvas == null ? center : Object.InverseTransformPoint(m_canvas.RectTransform.LocalToWorld(center)).AsVector2();
        var min = Vector2.Clamp(middle - size / 2, outer.Min, outer.Max);
        var max = Vector2.Clamp(middle + size / 2, outer.Min, outer.Max);
        Cover(mesh, outer.Min, new Vector2(min.X, outer.YMax));
        Cover(mesh, new Vector2(min.X, max.Y), new Vector2(max.X, outer.YMax));
        Cover(mesh, new Vector2(max.X, outer.Y), outer.Max);
        Cover(mesh, new Vector2(min.X, outer.Y), new Vector2(max.X, min.Y));
    }

    private void Cover(GraphicMesh mesh, Vector2 min, Vector2 max) => mesh.AddQuad(min, max, Color, Vector2.Zero, Vector2.One);
}
