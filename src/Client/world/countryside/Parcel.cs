using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// Draws the patches of a square of the map at once, so that they cost the graphics card little, and the processor nothing until one
/// changes. What it will show is written by a worker.
/// </summary>
internal sealed class Parcel
{
    /// <summary>In client units.</summary>
    public const float Side = 96;

    /// <summary>Two for each four corners, as far as any parcel has needed them.</summary>
    private static int[] s_triangles = [];

    private readonly List<Vertex> m_flat = [], m_standing = [];
    private SceneObject? m_object;
    private MeshRenderer m_ground = null!, m_plants = null!;

    public List<Patch> Patches { get; } = [];

    /// <summary>What is written is not how its patches are.</summary>
    public bool IsStale { get; set; }

    /// <summary>It does not show what is written.</summary>
    public bool IsNew { get; private set; }

    public void Write()
    {
        (IsStale, IsNew) = (false, true);
        Patches.Sort(static (one, other) => other.Place.Y.CompareTo(one.Place.Y));
        m_flat.Clear();
        m_standing.Clear();
        foreach (var patch in Patches)
        {
            Write(m_flat, patch.Flat, patch.Opacity);
            Write(m_standing, patch.Standing, patch.Opacity);
        }

        var corners = Math.Max(CornersOf(m_flat), CornersOf(m_standing));
        if (s_triangles.Length < corners)
            s_triangles = [.. Enumerable.Range(0, corners / 6).SelectMany(quad => (int[])[0, 1, 2, 0, 2, 3], (quad, corner) => (4 * quad) + corner)];
    }

    /// <param name="look">The values that all of them share.</param>
    public void Show(SceneObject root, Texture page, PropertyBlock look)
    {
        IsNew = false;
        if (m_object == null)
        {
            m_object = Assets.Instantiate("TerrainCountryside");
            m_object.SetParent(root);
            (m_ground, m_plants) = (Begin(m_object), Begin(m_object.Find("plants")!));
        }

        Show(m_ground.Mesh!, m_flat);
        Show(m_plants.Mesh!, m_standing);

        MeshRenderer Begin(SceneObject part)
        {
            var renderer = part.Get<MeshRenderer>()!;
            (renderer.Mesh, renderer.Texture) = (new Mesh { Name = "countryside" }, page);
            renderer.ShareProperties(look);
            return renderer;
        }
    }

    public void Destroy()
    {
        if (m_object == null)
            return;

        m_ground.Mesh!.Destroy();
        m_plants.Mesh!.Destroy();
        m_object.Destroy();
    }

    private static int CornersOf(List<Vertex> vertices) => vertices.Count / 4 * 6;

    private static void Write(List<Vertex> vertices, List<Vertex> patch, float opacity)
    {
        var first = vertices.Count;
        vertices.AddRange(patch);
        if (opacity >= 1)
            return;

        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)[first..])
            vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * opacity) };
    }

    private static void Show(Mesh mesh, List<Vertex> vertices)
    {
        mesh.SetVertices(CollectionsMarshal.AsSpan(vertices));
        var corners = CornersOf(vertices);
        if (mesh.Triangles.Length != corners)
            mesh.SetTriangles(s_triangles.AsSpan(0, corners));
    }
}
