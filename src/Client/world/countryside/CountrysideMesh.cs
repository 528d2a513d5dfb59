using System.Runtime.InteropServices;

namespace Client;

/// <summary>Draws all patches at once, so that they cost the graphics card little and the processor nothing until one changes.</summary>
internal sealed class CountrysideMesh
{
    /// <summary>By zoom. Nearer there are the cities' own outskirts, and farther the land is painted freely.</summary>
    private static readonly Curve s_opacity = Curve.Parse("330: 0, 520: 1, 6500: 1, 8000: 0");

    private readonly MeshRenderer m_renderer;
    private readonly List<Vertex> m_vertices = [];
    private readonly List<int> m_triangles = [];
    private float m_opacity = -1;

    public CountrysideMesh(SceneObject parent, Texture page)
    {
        var made = Assets.Instantiate("TerrainCountryside");
        made.SetParent(parent);
        m_renderer = made.Get<MeshRenderer>()!;
        (m_renderer.Mesh, m_renderer.Texture) = (new Mesh { Name = "countryside" }, page);
    }

    /// <param name="patches">Those farther from the viewer come first.</param>
    public void Show(List<Patch> patches)
    {
        m_vertices.Clear();
        foreach (var patch in patches)
            Add(patch.Flat, patch.Opacity);
        foreach (var patch in patches)
            Add(patch.Standing, patch.Opacity);

        m_triangles.Clear();
        for (var corner = 0; corner < m_vertices.Count; corner += 4)
            m_triangles.AddRange(corner, corner + 1, corner + 2, corner, corner + 2, corner + 3);
        m_renderer.Mesh!.SetVertices(CollectionsMarshal.AsSpan(m_vertices));
        m_renderer.Mesh.SetTriangles(CollectionsMarshal.AsSpan(m_triangles));
    }

    public void FollowZoom()
    {
        var opacity = s_opacity.Evaluate(LevelDetailManager.Instance?.GetLodDistance() ?? 0);
        if (opacity == m_opacity)
            return;

        m_opacity = opacity;
        m_renderer.Object.SetActive(opacity > 0);
        m_renderer.Properties.SetColor("_Color", Color.White.WithAlpha(opacity));
    }

    private void Add(List<Vertex> vertices, float opacity)
    {
        var first = m_vertices.Count;
        m_vertices.AddRange(vertices);
        if (opacity == 1)
            return;

        foreach (ref var vertex in CollectionsMarshal.AsSpan(m_vertices)[first..])
            vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * opacity) };
    }
}
