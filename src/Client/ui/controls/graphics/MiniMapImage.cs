using Engine.UI;

namespace Client;

/// <summary>Draws the outline of the visible part of the world on the minimap.</summary>
public class MiniMapImage : Image
{
    public float lineWidth = 0.5f;

    private const int Corners = 4;

    private Vector2[]? m_pos;
    private Vector2[]? m_uvs;

    /// <summary>The four corners, each from 0 to 1 across the image.</summary>
    public void SetPos(Vector2[]? points)
    {
        m_pos = points;
        SetMeshDirty();
    }

    /// <summary>The texture coordinates of the four corners of each line.</summary>
    public void SetUvs(Vector2[]? points)
    {
        m_uvs = points;
        SetMeshDirty();
    }

    protected override void BuildMesh(GraphicMesh mesh)
    {
        if (m_pos is not { Length: >= Corners } || m_uvs is not { Length: >= Corners })
            return;

        var rect = RectTransform.Rect;
        for (var i = 0; i < Corners; i++)
            AddLine(mesh, rect.Min + m_pos[i] * rect.Size, rect.Min + m_pos[(i + 1) % Corners] * rect.Size, m_uvs);
    }

    private void AddLine(GraphicMesh mesh, Vector2 start, Vector2 end, Vector2[] uv)
    {
        if (start == end)
            return;

        var along = Vector2.Normalize(end - start) * lineWidth / 2;
        var side = new Vector2(-along.Y, along.X);
        mesh.AddQuad([Corner(start + side, uv[0]), Corner(end + side, uv[1]), Corner(end - side, uv[2]), Corner(start - side, uv[3])]);
    }

    private Vertex Corner(Vector2 point, Vector2 uv) => new() { Position = new Vector3(point, 0), Color = Color, Uv = uv };
}
