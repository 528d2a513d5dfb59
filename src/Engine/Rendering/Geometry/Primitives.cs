namespace Engine;

/// <summary>The built-in shapes, each one unit wide and centred on the origin.</summary>
public static class Primitives
{
    /// <summary>Upright, seen from -z.</summary>
    public static Mesh Quad { get; } = Build("quad", 0, (-Vector3.UnitZ, Vector3.UnitY));

    /// <summary>Lying on the ground, with the top of its texture towards +z.</summary>
    public static Mesh Ground { get; } = Build("ground", 0, (Vector3.UnitY, Vector3.UnitZ));

    public static Mesh Cube { get; } = Build(
        "cube",
        0.5f,
        (-Vector3.UnitZ, Vector3.UnitY),
        (Vector3.UnitZ, Vector3.UnitY),
        (-Vector3.UnitX, Vector3.UnitY),
        (Vector3.UnitX, Vector3.UnitY),
        (Vector3.UnitY, Vector3.UnitZ),
        (-Vector3.UnitY, Vector3.UnitZ));

    /// <summary>The built-in mesh of that name, or null.</summary>
    public static Mesh? Find(string name) => Array.Find([Quad, Ground, Cube], mesh => mesh.Name == name);

    /// <summary>A new object that shows a lit cube and can be picked.</summary>
    public static SceneObject CreateCube()
    {
        var cube = new SceneObject("Cube");
        cube.Add<MeshRenderer>().Mesh = Cube;
        cube.Add<BoxCollider>();
        return cube;
    }

    private static Mesh Build(string name, float distance, params (Vector3 Normal, Vector3 Up)[] faces)
    {
        var vertices = new List<Vertex>();
        var triangles = new List<int>();
        foreach (var (normal, up) in faces)
        {
            var right = Vector3.Cross(normal, up);
            var first = vertices.Count;
            foreach (var uv in (Vector2[])[new(0, 0), new(0, 1), new(1, 1), new(1, 0)])
                vertices.Add(new Vertex(normal * distance + right * (uv.X - 0.5f) + up * (uv.Y - 0.5f), Color.White, uv));
            triangles.AddRange(first, first + 1, first + 2, first, first + 2, first + 3);
        }

        var mesh = new Mesh { Name = name };
        mesh.SetVertices([.. vertices]);
        mesh.SetTriangles([.. triangles]);
        mesh.RecalculateNormals();
        return mesh;
    }
}
