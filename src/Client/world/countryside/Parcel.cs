using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// Draws the patches of a square of the map at once, so that they cost the graphics card little, and the processor nothing until one
/// changes. A worker writes what it will show into meshes of its own, and a frame only exchanges them for those that it shows.
/// </summary>
internal sealed class Parcel
{
    /// <summary>In client units.</summary>
    public const float Side = 96;

    /// <summary>Two for each four corners, as far as any parcel has needed them.</summary>
    private static int[] s_triangles = [];

    private SceneObject? m_object;
    private MeshRenderer m_ground = null!, m_plants = null!;
    private (Mesh Flat, Mesh Standing) m_shown = NewMeshes(), m_written = NewMeshes();

    public List<Patch> Patches { get; } = [];

    /// <summary>What is written is not how its patches are.</summary>
    public bool IsStale { get; set; }

    /// <summary>It does not show what is written.</summary>
    public bool IsNew { get; private set; }

    /// <param name="vertices">Room to put them together in.</param>
    public void Write(List<Vertex> vertices)
    {
        (IsStale, IsNew) = (false, true);
        Patches.Sort(static (one, other) => other.Place.Y.CompareTo(one.Place.Y));
        Write(vertices, m_written.Flat, static patch => patch.Flat);
        Write(vertices, m_written.Standing, static patch => patch.Standing);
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

        (m_shown, m_written) = (m_written, m_shown);
        (m_ground.Mesh, m_plants.Mesh) = m_shown;

        MeshRenderer Begin(SceneObject part)
        {
            var renderer = part.Get<MeshRenderer>()!;
            renderer.Texture = page;
            renderer.ShareProperties(look);
            return renderer;
        }
    }

    public void Destroy()
    {
        m_object?.Destroy();
        foreach (var mesh in (Mesh[])[m_shown.Flat, m_shown.Standing, m_written.Flat, m_written.Standing])
            mesh.Destroy();
    }

    private static (Mesh Flat, Mesh Standing) NewMeshes() => (new Mesh { Name = "countryside" }, new Mesh { Name = "countryside" });

    private void Write(List<Vertex> vertices, Mesh mesh, Func<Patch, List<Vertex>> verticesOf)
    {
        vertices.Clear();
        foreach (var patch in Patches)
            Write(vertices, verticesOf(patch), patch.Opacity);
        mesh.SetVertices(CollectionsMarshal.AsSpan(vertices));

        // They are measured when they are first asked for, which is not to be in a frame.
        _ = mesh.Bounds;

        // After a reload the last map's worker may still be at it.
        var (corners, triangles) = (vertices.Count / 4 * 6, s_triangles);
        if (triangles.Length < corners)
            s_triangles = triangles = [.. Enumerable.Range(0, corners / 6).SelectMany(quad => (int[])[0, 1, 2, 0, 2, 3], (quad, corner) => (4 * quad) + corner)];
        if (mesh.Triangles.Length != corners)
            mesh.SetTriangles(triangles.AsSpan(0, corners));
    }

    private static void Write(List<Vertex> vertices, List<Vertex> patch, float opacity)
    {
        var first = vertices.Count;
        vertices.AddRange(patch);
        if (opacity >= 1)
            return;

        foreach (ref var vertex in CollectionsMarshal.AsSpan(vertices)[first..])
            vertex.Color = vertex.Color with { A = (byte)(vertex.Color.A * opacity) };
    }
}
