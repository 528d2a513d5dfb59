namespace Client;

/// <summary>Range tests, and the vertex of a mesh that is nearest to a point.</summary>
public static class MathExtension
{
    private static Mesh? s_mesh;
    private static Vertex[] s_vertices = [];

    public static bool IsInsideRange(this int source, int min, int max) => min <= source && source <= max;

    public static bool GetInsideRange(this float source, float min, float max) => min <= source && source <= max;

    public static Vector3 NearestVertexTo(this MeshRenderer meshFilter, Vector3 point) =>
        NearestVertexTo(meshFilter.Object, meshFilter.Mesh, point);

    /// <summary>In world space. The first mesh that is asked about answers for all others until <see cref="ClearMesh"/>.</summary>
    public static Vector3 NearestVertexTo(this SceneObject transform, Mesh? mesh, Vector3 point)
    {
        if (s_mesh.IsMissing())
            (s_mesh, s_vertices) = (mesh, mesh == null ? [] : mesh.Vertices.ToArray());

        var local = transform.InverseTransformPoint(point);
        var nearest = s_vertices.Length == 0 ? default : s_vertices.MinBy(vertex => Vector3.DistanceSquared(vertex.Position, local));
        return transform.TransformPoint(nearest.Position);
    }

    public static void ClearMesh() => (s_mesh, s_vertices) = (null, []);
}
