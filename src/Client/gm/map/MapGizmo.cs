namespace Client;

/// <summary>
/// Draws lines over the ground and words beside them, anew in each frame, for whoever builds the map. The game has none in its scenes.
/// </summary>
public abstract class MapGizmo : DebugPanel
{
    private const string Template = "map_gizmo_line";
    private const float LabelOffset = 20, LabelWidth = 200, LabelHeight = 24;

    private readonly List<LineRenderer> m_lines = [];
    private int m_used;

    protected abstract void OnDrawGizmos();

    protected override void OnUpdate()
    {
        m_used = 0;
        OnDrawGizmos();
        foreach (var line in m_lines[m_used..])
            line.Enabled = false;
    }

    /// <summary>A line through points that lie beside this object.</summary>
    protected void DrawLine(Color color, params ReadOnlySpan<Vector3> points)
    {
        if (m_used == m_lines.Count)
            m_lines.Add(Assets.Instantiate(Template, Object).Get<LineRenderer>()!);
        var line = m_lines[m_used++];
        (line.Enabled, line.StartColor, line.EndColor) = (true, color, color);
        line.SetPoints(points);
    }

    protected void DrawLabel(DebugGui gui, Vector3 point, string text)
    {
        if (WorldMainCamera.Instance?.GetCamera().WorldToScreenPoint(Object.TransformPoint(point)) is { Z: > 0 } seen)
            gui.Label(new Rect(seen.X + LabelOffset, Screen.Height - seen.Y, LabelWidth, LabelHeight), text);
    }
}
