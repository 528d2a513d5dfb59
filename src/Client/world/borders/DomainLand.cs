/*
 * Builds one flat mesh from rectangles of land, all in one colour, with four corners and two
 * triangles for each. Init fills the mesh and hands it to the renderer; the component owns it and
 * destroys it with itself.
 */
namespace Client;

/// <summary>The ground of a block of land, tinted in its alliance's colour.</summary>
public sealed class DomainLand : Component
{
    [NotCopied]
    private readonly Mesh m_mesh = new();

    public void Init(IReadOnlyList<Rect> land, LineStyle style)
    {
        var color = style.type == TerritoryType.Active ? style.color : style.color with { A = 0.4f };
        var (corners, triangles) = (new List<Vertex>(land.Count * 4), new List<int>(land.Count * 6));
        foreach (var row in land)
        {
            var first = corners.Count;
            foreach (var (x, y) in (ReadOnlySpan<(float, float)>)
                [(row.X, row.Y), (row.X, row.Y + row.Height), (row.X + row.Width, row.Y + row.Height), (row.X + row.Width, row.Y)])
                corners.Add(new Vertex(new Vector3(x, 0, y), color, default));
            // Indices start from this rectangle's own first corner: the second rectangle has first
            // = 4 and adds 4, 5, 6 and 4, 6, 7.
            triangles.AddRange(first, first + 1, first + 2, first, first + 2, first + 3);
        }

        m_mesh.SetVertices([.. corners]);
        m_mesh.SetTriangles([.. triangles]);
        Get<MeshRenderer>()!.Mesh = m_mesh;
    }

    protected override void OnDestroy() => m_mesh.Destroy();
}
