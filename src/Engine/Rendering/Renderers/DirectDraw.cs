/*
 * Collects draw requests during a frame and replays them into the draw list of each camera that is
 * submitted. Add stores a request, its matrices and a copy of its properties in three shared
 * lists; Submit picks the requests that the camera may see. Both first drop what an earlier frame
 * left, so no call is needed to end a frame.
 */
namespace Engine;

/// <summary>Draws meshes without scene objects. A request holds for the frame in which it is made; what it is given is copied.</summary>
public static class DirectDraw
{
    /// <summary>
    /// Request i uses block i. Clear leaves the blocks here to be filled again, so this list is
    /// never shorter than the requests.
    /// </summary>
    private static readonly List<PropertyBlock> s_blocks = [];
    private static GrowingBuffer<Request> s_requests = new();
    private static GrowingBuffer<Matrix4x4> s_matrices = new();
    private static long s_frame;

    static DirectDraw() => GameLoop.Resetting += Clear;

    /// <summary>Draws a mesh once, for one camera or for all that see the layer.</summary>
    public static void Mesh(
        Mesh mesh, in Matrix4x4 placement, Material material, PropertyBlock? properties = null, int layer = Layers.Default,
        Camera? camera = null) =>
        Add(mesh, new ReadOnlySpan<Matrix4x4>(in placement), material, properties, layer, camera);

    /// <summary>Draws any number of copies of a mesh in one draw. Those out of view are left out.</summary>
    public static void Instances(
        Mesh mesh, ReadOnlySpan<Matrix4x4> placements, Material material, PropertyBlock? properties = null, int layer = Layers.Default) =>
        Add(mesh, placements, material, properties, layer, null);

    internal static void Submit(DrawList list)
    {
        // In a frame without new requests, the old ones would otherwise be drawn again.
        ForgetEarlierFrames();
        foreach (ref readonly var request in s_requests.Items)
        {
            // Layer 3 passes if bit 3 of the mask is set. A request without a camera takes the
            // list's own and so matches.
            var isSeen = (list.Camera.LayerMask >> request.Layer & 1) != 0 && (request.Camera ?? list.Camera) == list.Camera;
            if (!isSeen || request.Mesh.IsMissing())
                continue;

            var placements = s_matrices.Items.Slice(request.First, request.Count);
            list.BeginLoose(request.State.Material!, Vector3.Transform(request.Mesh.Bounds.Center, placements[0]));
            // Several copies are handed on without a test against the frustum; only a single one
            // is tested here.
            if (placements.Length > 1)
                list.AddInstances(request.State, request.Mesh, placements);
            else if (list.Frustum.Sees(request.Mesh.Bounds, placements[0]))
                list.AddMesh(request.State, request.Mesh, placements[0]);
        }
    }

    private static void Add(
        Mesh mesh, ReadOnlySpan<Matrix4x4> placements, Material material, PropertyBlock? properties, int layer, Camera? camera)
    {
        ForgetEarlierFrames();
        if (placements.IsEmpty)
            return;

        if (s_blocks.Count == s_requests.Count)
            s_blocks.Add(new PropertyBlock());
        var block = s_blocks[s_requests.Count];
        block.CopyFrom(properties);
        var state = new DrawState(null, material) { Properties = block };
        // The matrix count is read before the copies are appended, so it is where they will start:
        // with 5 stored and 3 new ones, First is 5 and Count is 3.
        s_requests.Add(new Request(mesh, state, s_matrices.Count, placements.Length, layer, camera));
        placements.CopyTo(s_matrices.Append(placements.Length));
    }

    private static void ForgetEarlierFrames()
    {
        if (s_frame != Time.Frame)
            Clear();
    }

    private static void Clear()
    {
        s_frame = Time.Frame;
        s_requests.Clear();
        s_matrices.Clear();
    }

    private readonly record struct Request(Mesh Mesh, DrawState State, int First, int Count, int Layer, Camera? Camera);
}
