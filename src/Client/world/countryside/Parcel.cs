using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// Draws the patches of a square of the map at once, so that they cost the graphics card little, and the processor nothing until one
/// changes.
/// </summary>
internal sealed class Parcel
{
    /// <summary>In client units.</summary>
    public const float Side = 96;

    private static readonly List<Vertex> s_vertices = [];
    private static readonly List<int> s_triangles = [];

    private readonly SceneObject m_object = Assets.Instantiate("TerrainCountryside");
    private readonly MeshRenderer m_ground, m_plants;

    /// <param name="look">The values that all of them share.</param>
    public Parcel(SceneObject root, Texture page, PropertyBlock look)
    {
        m_object.SetParent(root);
        (m_ground, m_plants) = (Begin(m_object), Begin(m_object.Find("plants")!));

        MeshRenderer Begin(SceneObject part)
        {
            var renderer = part.Get<MeshRenderer>()!;
            (renderer.Mesh, renderer.Texture) = (new Mesh { Name = "countryside" }, page);
            renderer.ShareProperties(look);
            return renderer;
        }
    }

    public List<Patch> Patches { get; } = [];

    /// <summary>It does not show its patches as they are.</summary>
    public bool IsStale { get; set; }

    public void Show()
    {
        IsStale = false;
        Patches.Sort(static (one, other) => other.Place.Y.CompareTo(one.Place.Y));
        Write(m_ground.Mesh!, static patch => patch.Flat);
        Write(m_plants.Mesh!, static patch => patch.Standing);
    }

    public void Destroy()
    {
        m_ground.Mesh!.Destroy();
        m_plants.Mesh!.Destroy();
        m_object.Destroy();
    }

    private void Write(Mesh mesh, Func<Patch, List<Vertex>> partOf)
    {
        s_vertices.Clear();
        foreach (var patch in Patches)
        {
            var first = s_vertices.Count;
            s_vertices.AddRange(partOf(patch));
            if (patch.Opacity < 1)
                Fade(CollectionsMarshal.AsSpan(s_vertices)[first..], patch.Opacity);
        }

        mesh.SetVertices(CollectionsMarshal.AsSpan(s_vertices));
        if (mesh.Triangles.Length == s_vertices.Count / 4 * 6)
            return;

        s_triangles.Clear();
        for (var corner = 0; corner < s_vertices.Count; corner += 4)
            s_triangles.AddRange(corner, corner + 1, corner + 2, corner, corner + 2, corner + 3);
        mesh.SetTriangles(CollectionsMarshal.AsSpan(s_triangles));
    }

    private static void Fade(Span<Vertex> vertices, float opacity)
    {
        foreach (ref var vertex in vertices)
            vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * opacity) };
    }
}
