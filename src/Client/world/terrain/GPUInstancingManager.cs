using System.Runtime.InteropServices;

namespace Client;

/// <summary>The handle of a template's meshes that are drawn without objects.</summary>
public sealed class GPUObject;

/// <summary>Draws all copies of a mesh in one draw a frame. Meshes of one name count as one, with the first one's material.</summary>
public sealed class GPUInstancingManager : MonoSingleton<GPUInstancingManager>
{
    private readonly Dictionary<GPUObject, List<string>> m_cachedGPUObjects = [];
    private readonly Dictionary<string, GPUInstancing> m_instancedMesh = [];
    private readonly List<Matrix4x4> m_cachedMatrices = [];
    private long m_lastId;

    /// <summary>How many copies of each mesh are drawn.</summary>
    internal IEnumerable<(string Mesh, Matrix4x4[] Copies)> Drawn =>
        m_instancedMesh.Select(entry => (entry.Key, entry.Value.Matrices.Values.SelectMany(copies => copies).ToArray()));

    /// <returns>The id by which they are released.</returns>
    public string AddDrawMesh(Mesh mesh, Material material, Matrix4x4[] matrices, PropertyBlock? mpb = null)
    {
        if (!m_instancedMesh.TryGetValue(mesh.Name, out var entry))
            m_instancedMesh[mesh.Name] = entry = new GPUInstancing(mesh, material, mpb, []);
        var id = $"mesh_{++m_lastId}";
        entry.Matrices[id] = matrices;
        return id;
    }

    /// <summary>Draws the meshes of a template's children. Their offsets are neither turned nor scaled with it.</summary>
    public GPUObject CreateDrawInstanced(SceneObject template, Vector3 position, Vector3 angles, Vector3 scale)
    {
        var (handle, ids) = (new GPUObject(), new List<string>());
        foreach (var child in template.ChildSpan)
        {
            if (!child.Active || child.Get<MeshRenderer>() is not { Mesh: { } mesh } renderer)
                continue;

            var turn = Vector3.DegreesToRadians(child.LocalAngles + angles);
            ids.Add(AddDrawMesh(mesh, renderer.SharedMaterial, [Matrix4x4.CreateScale(child.LocalScale * scale)
                * Matrix4x4.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z) * Matrix4x4.CreateTranslation(child.LocalPosition + position)]));
        }

        m_cachedGPUObjects[handle] = ids;
        return handle;
    }

    public void ReleaseDrawMesh(string id)
    {
        foreach (var (name, entry) in m_instancedMesh)
        {
            if (entry.Matrices.Remove(id) && entry.Matrices.Count == 0)
                m_instancedMesh.Remove(name);
        }
    }

    public void ReleaseDrawInstanced(GPUObject? handle)
    {
        if (handle != null && m_cachedGPUObjects.Remove(handle, out var ids))
            ids.ForEach(ReleaseDrawMesh);
    }

    protected override void OnUpdate()
    {
        foreach (var entry in m_instancedMesh.Values)
        {
            m_cachedMatrices.Clear();
            foreach (var copies in entry.Matrices.Values)
                m_cachedMatrices.AddRange(copies);
            DirectDraw.Instances(entry.Mesh, CollectionsMarshal.AsSpan(m_cachedMatrices), entry.Material, entry.Properties);
        }
    }

    private sealed record GPUInstancing(Mesh Mesh, Material Material, PropertyBlock? Properties, Dictionary<string, Matrix4x4[]> Matrices);
}
