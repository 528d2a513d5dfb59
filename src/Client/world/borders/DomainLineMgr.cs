namespace Client;

/// <summary>How a border is drawn.</summary>
/// <param name="color">That of the alliance's flag.</param>
/// <param name="uvStep">The length of a dash; 0 for a solid line.</param>
/// <param name="width">Before it follows the zoom.</param>
/// <param name="type">What state the land is in.</param>
public readonly record struct LineStyle(Color color, float uvStep, float width, TerritoryType type);

/// <summary>Owns the lines and the tinted ground of each alliance. What is replaced stays until the new ones have arrived.</summary>
public sealed class DomainLineMgr : TSingleton<DomainLineMgr>
{
    private const string Line = "territory_line_obj", Land = "territory_land_obj";

    private readonly Dictionary<long, LoadedObjects<string>> m_territory_line_dic_tactical = [];
    private readonly List<LoadedObjects<string>> m_replaced = [];
    private bool m_canUpdate = true;

    /// <summary>Whether a line or some ground that has been asked for is not there yet.</summary>
    public bool IsLoading => m_territory_line_dic_tactical.Values.Any(lines => lines.IsLoading);

    /// <summary>A line that the alliance has already is not made again.</summary>
    /// <param name="style">Its looks.</param>
    /// <param name="points">At least two. Its land lies on the left.</param>
    /// <param name="dir">The code of its direction.</param>
    /// <param name="target">The alliance.</param>
    public void CreateLine(LineStyle style, Vector2[] points, byte dir, long target)
    {
        var name = $"t_{points[0]}_{points[1]}_{dir}_{style.type}_{target}";
        LinesOf(target).Load(name, Line, made =>
        {
            SetUp(made, name);
            var line = made.Get<LodDomainLine>()!;
            line.Init(points, style);
            line.SetCanUpdate(m_canUpdate);
        });
    }

    /// <summary>Tints the ground of a block.</summary>
    public void CreateLand(LineStyle style, IReadOnlyList<Rect> land, long target)
    {
        var name = $"land_{land[0].X}_{land[0].Y}_{style.type}_{target}";
        LinesOf(target).Load(name, Land, made =>
        {
            SetUp(made, name);
            made.Get<DomainLand>()!.Init(land, style);
        });
    }

    public void ClearAllLine() => ClearTargetLine([.. m_territory_line_dic_tactical.Keys]);

    public void ClearTargetLine(IEnumerable<long> targets)
    {
        foreach (var target in targets)
        {
            if (m_territory_line_dic_tactical.Remove(target, out var lines))
                m_replaced.Add(lines);
        }
    }

    /// <summary>Takes away what has been cleared, once nothing is loading that could stand in its place.</summary>
    /// <param name="isNow">Does not wait.</param>
    public void DropReplaced(bool isNow = false)
    {
        if (m_replaced.Count == 0 || (!isNow && IsLoading))
            return;

        m_replaced.ForEach(lines => lines.Clear());
        m_replaced.Clear();
    }

    /// <summary>Whether the lines follow the zoom.</summary>
    public void SetCanUpdate(bool canUpdate)
    {
        m_canUpdate = canUpdate;
        foreach (var line in DomainMgr.territoryTacticalLineRoot.GetAllInChildren<LodDomainLine>(includeInactive: true))
            line.SetCanUpdate(canUpdate);
    }

    public override void Destroy()
    {
        base.Destroy();
        ClearAllLine();
        DropReplaced(isNow: true);
    }

    private static void SetUp(SceneObject made, string name)
    {
        made.SetParent(DomainMgr.territoryTacticalLineRoot);
        (made.Name, made.LocalPosition) = (name, Vector3.Zero);
    }

    private LoadedObjects<string> LinesOf(long target)
    {
        if (!m_territory_line_dic_tactical.TryGetValue(target, out var lines))
            m_territory_line_dic_tactical[target] = lines = new LoadedObjects<string>();
        return lines;
    }
}
