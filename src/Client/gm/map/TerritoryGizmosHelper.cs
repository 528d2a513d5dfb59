using System.Text.Json;

namespace Client;

/// <summary>Reads the domains of a file at the press of its button, and draws them over the grid of their cells.</summary>
public sealed class TerritoryGizmosHelper : MapGizmo
{
    private const float ButtonSize = 100;

    /// <summary>A JSON array of <see cref="DomainGizmosItem"/>.</summary>
    public string SourceDataPath = "";

    public float gridSize = 1;

    private List<DomainGizmosItem> m_gizmosItems = [];
    private bool m_isDrawing;

    /// <summary>The file is read once, whatever comes of it.</summary>
    public void StartDrawing()
    {
        if (m_isDrawing)
            return;

        m_isDrawing = true;
        if (File.Exists(SourceDataPath) && File.ReadAllText(SourceDataPath) is { Length: > 0 } text)
            m_gizmosItems = JsonSerializer.Deserialize<List<DomainGizmosItem>>(text) ?? [];
    }

    protected override void OnDrawGizmos()
    {
        if (m_gizmosItems.Count == 0)
            return;

        var (left, near) = (m_gizmosItems.Min(item => item.startPosX), m_gizmosItems.Min(item => item.startPosY));
        var (width, depth) = (m_gizmosItems.Max(item => item.endPosX) - left, m_gizmosItems.Max(item => item.endPosY) - near);
        for (var column = 0; column < width; column++)
            DrawLine(Color.White, new(column * gridSize, 0, 0), new(column * gridSize, 0, depth * gridSize));
        for (var row = 0; row < depth; row++)
            DrawLine(Color.White, new(0, 0, row * gridSize), new(width * gridSize, 0, row * gridSize));
        foreach (var item in m_gizmosItems)
        {
            Vector3 start = new(item.startPosX - left, 0, item.startPosY - near), end = new(item.endPosX - left, 0, item.endPosY - near);
            DrawLine(Color.Yellow, start, start with { X = end.X }, end, start with { Z = end.Z }, start);
        }
    }

    protected override void OnGui(DebugGui gui)
    {
        gui.BeginVertical(ButtonSize);
        if (gui.Button("Draw", ButtonSize))
            StartDrawing();
        gui.EndVertical();
    }
}

/// <summary>The cells of a domain; Y leads north.</summary>
public readonly record struct DomainGizmosItem(int startPosX, int startPosY, int endPosX, int endPosY);
