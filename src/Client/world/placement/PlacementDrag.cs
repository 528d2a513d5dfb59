namespace Client;

/// <summary>
/// The touches while something is being placed: one that begins near the model drags it, any other drags the map, and a tap is told
/// apart from both. The edge of the screen pushes the model along.
/// </summary>
/// <param name="position">Where the model stands.</param>
/// <param name="tapPixels">A touch that has dragged nothing and ends nearer than this to where it began is a tap.</param>
internal sealed class PlacementDrag(Func<Vector3> position, float tapPixels)
{
    private const float GripRadius = 6;

    private static readonly Vector2 s_screenMargin = new(0.05f, 0.04f);

    private Vector2? m_touchPos;
    private bool m_hasDragged;

    /// <summary>From the ground under the touch to the model, while that is dragged.</summary>
    private Vector3? m_grip;

    /// <summary>The model is to stand at another place.</summary>
    public event Action<Vector3>? Moved;

    public event Action? Tapped;

    /// <summary>A touch has taken up the model, or let go of it.</summary>
    public event Action<bool>? HeldChanged;

    /// <summary>A touch that was no tap has ended.</summary>
    public event Action? Released;

    public bool IsHeld => m_grip != null;

    /// <summary>A touch drags the model or the map.</summary>
    public bool IsTouched => m_touchPos != null;

    private static WorldMainCamera World => WorldMainCamera.Instance!;

    /// <summary>Until it ends, taps choose nothing on the map.</summary>
    public void Begin()
    {
        FadeMarks();
        World.SetCanClick(false);
        CoreUtils.inputManager.AddTouch2DEvent(OnTouchBegan, OnTouchMoved, OnTouchEnded);
    }

    /// <summary>Also in the middle of a touch.</summary>
    public void End()
    {
        FadeMarks();
        CoreUtils.inputManager?.RemoveTouch2DEvent(OnTouchBegan, OnTouchMoved, OnTouchEnded);
        WorldMainCamera.Instance?.SetCanDrag(true);
        WorldMainCamera.Instance?.SetCanClick(true);
    }

    public void KeepInView()
    {
        var seen = World.GetCamera().WorldToViewportPoint(position());
        var point = new Vector2(seen.X, seen.Y);
        if (Vector2.Clamp(point, s_screenMargin, Vector2.One - s_screenMargin) is var inside && inside != point)
            Moved?.Invoke(GroundAt(inside * World.GetCamera().PixelSize));
    }

    /// <summary>The land is painted over while something is being placed.</summary>
    private static void FadeMarks()
    {
        if (WorldMainCamera.Instance is { } world)
            Afterglow.LeaveWorld(world.m_Camera);
    }

    private static Vector3 GroundAt(Vector2 pixel) => World.GetTouchTerrainPos(World.GetCamera(), pixel.X, pixel.Y);

    private void OnTouchBegan(int x, int y)
    {
        (m_touchPos, m_hasDragged) = (new Vector2(x, y), false);
        var grip = position() - GroundAt(m_touchPos.Value);
        if (grip.Length() >= GripRadius)
            return;

        m_grip = grip;
        World.SetCanDrag(false);
        HeldChanged?.Invoke(true);
    }

    private void OnTouchMoved(int x, int y)
    {
        m_hasDragged = true;
        if (m_grip is { } grip)
            Moved?.Invoke(GroundAt(new Vector2(x, y)) + grip);
    }

    private void OnTouchEnded(int x, int y)
    {
        if (m_touchPos is not { } start)
            return;

        (m_touchPos, m_grip) = (null, null);
        World.SetCanDrag(true);
        HeldChanged?.Invoke(false);
        if (!m_hasDragged && Vector2.Distance(start, new Vector2(x, y)) < tapPixels)
            Tapped?.Invoke();
        else
            Released?.Invoke();
    }
}
