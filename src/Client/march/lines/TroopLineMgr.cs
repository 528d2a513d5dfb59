namespace Client;

/// <summary>Makes, lays and destroys the objects of march lines. Which marches have one is not decided here.</summary>
public sealed class TroopLineMgr : MonoSingleton<TroopLineMgr>
{
    private const string RootPath = "SceneObject/TroopLine_root";
    private const float CornerRadius = 0.5f;

    /// <summary>Sinks the lines along the camera's view: they look the same, and sort behind what stands on them.</summary>
    public float m_troop_line_off_set;

    /// <summary>Whether the target of an order is marked, and the seconds for which the order waits for that.</summary>
    public bool m_bIsAddTroopsLineTipEffect = true;
    public float m_troopsLineTipTime = 0.01f;

    private readonly HashSet<TroopLine> m_lines = [];
    private SceneObject? m_root;

    /// <summary>Marks where a march is sent, and then sends it.</summary>
    public static void MarkTarget(Vector3 target, Action send)
    {
        if (Instance is not { m_bIsAddTroopsLineTipEffect: true } lines)
        {
            send();
            return;
        }

        Global<GlobalEffectMediator>().AddTroopsLineTipEffect(target);
        Timer.Start(lines.m_troopsLineTipTime, send);
    }

    public SceneObject? GetRoot() => m_root = m_root.OrNull() ?? Scene.Find(RootPath);

    public void CreateTroopLine(Action<TroopLine> callback, string template) => CoreUtils.assetService.Instantiate(template, made =>
    {
        if (IsDestroyed || made.Get<TroopLine>() is not { } line)
        {
            CoreUtils.assetService.Destroy(made);
            return;
        }

        made.SetParent(GetRoot(), keepWorld: true);
        m_lines.Add(line);
        callback(line);
    });

    /// <summary>A path of fewer than two points leaves the line as it is.</summary>
    public void SetTroopLinePath(TroopLine? line, Vector2[]? path)
    {
        if (line.IsMissing() || path is not { Length: >= 2 })
            return;

        var sunk = m_troop_line_off_set;
        line.Get<LineRenderer>()?.SetPoints(
            Array.ConvertAll(Common.SmoothTroopLine(path, CornerRadius), point => new Vector3(point.X, -sunk, point.Y + sunk)));
    }

    public void SetTroopLineColor(TroopLine? line, Color color) => line.OrNull()?.SetColor(color);

    public void DestroyTroopLine(TroopLine? line)
    {
        if (line != null && m_lines.Remove(line))
            CoreUtils.assetService?.Destroy(line.Object);
    }

    public void DestroyAllTroopLine() => Array.ForEach([.. m_lines], DestroyTroopLine);

    public void Reset() => DestroyAllTroopLine();

    protected override void Clear() => DestroyAllTroopLine();
}
