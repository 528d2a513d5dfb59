using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// What one camera draws in one frame. Drawables add their geometry in any order; the list sorts it and joins neighbours into few draws,
/// all without a GL call. The parts of one drawable stay together and keep their order.
/// </summary>
public sealed partial class DrawList
{
    private const int FetchAhead = 12;

    private readonly NativeBuffer<Vertex> _vertices = new();
    private GrowingBuffer<int> _unsortedIndices = new();
    private GrowingBuffer<Matrix4x4> _matrices = new();
    private GrowingBuffer<DrawState> _states = new();
    private GrowingBuffer<MeshDraw> _meshes = new();
    private GrowingBuffer<Part> _parts = new();
    private GrowingBuffer<ulong> _keys = new();

    private Frustum _frustum;
    private Vector4 _depthPlane;
    private Drawable? _drawable;
    private ulong? _key;
    private int _group;

    internal DrawList(Camera camera) => Camera = camera;

    public Camera Camera { get; }

    /// <summary>What the camera sees: ask it before building geometry.</summary>
    public ref readonly Frustum Frustum => ref _frustum;

    /// <summary>Room for quads in world space, to be filled at once: four vertices each, in their order round the quad.</summary>
    public Span<Vertex> AddQuads(in DrawState state, int count)
    {
        AddPart(PartKind.Quads, state, _vertices.Count, count);
        return _vertices.Append(count * 4);
    }

    /// <summary>Adds triangles in world space. They are copied.</summary>
    public void AddTriangles(in DrawState state, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        if (indices.IsEmpty)
            return;
        if (indices.Length % 3 != 0 || vertices.IsEmpty || indices.ContainsAnyExceptInRange(0, vertices.Length - 1))
            throw new ArgumentException("Triangles are numbers of the given vertices, in threes.", nameof(indices));

        AddPart(PartKind.Triangles, state, _unsortedIndices.Count, indices.Length);
        var moved = _unsortedIndices.Append(indices.Length);
        for (var i = 0; i < indices.Length; i++)
            moved[i] = _vertices.Count + indices[i];
        vertices.CopyTo(_vertices.Append(vertices.Length));
    }

    /// <summary>Adds triangles in an object's space. They are copied.</summary>
    public void AddTriangles(in DrawState state, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Matrix4x4 localToWorld)
    {
        var first = _vertices.Count;
        AddTriangles(state, vertices, indices);
        foreach (ref var vertex in _vertices.Items[first..])
            vertex.Position = Vector3.Transform(vertex.Position, localToWorld);
    }

    public void AddMesh(in DrawState state, Mesh mesh, in Matrix4x4 localToWorld) =>
        AddMesh(state, mesh, localToWorld, 0, mesh.Triangles.Length);

    /// <summary>
    /// Adds a range of a mesh's triangles as a draw of its own. Nothing is copied, and nothing uploaded unless it has changed.
    /// </summary>
    public void AddMesh(in DrawState state, Mesh mesh, in Matrix4x4 localToWorld, int firstIndex, int indexCount)
    {
        if (mesh.IsDrawable && !mesh.Triangles.Slice(firstIndex, indexCount).IsEmpty)
            AddPart(PartKind.Mesh, state, _meshes.Add(new MeshDraw(mesh, firstIndex, indexCount, _matrices.Add(localToWorld), 0)), 1);
    }

    /// <summary>Adds those copies of a mesh that are in view, as one draw.</summary>
    public void AddInstances(in DrawState state, Mesh mesh, ReadOnlySpan<Matrix4x4> placements)
    {
        var first = _matrices.Count;
        var bounds = mesh.Bounds;
        foreach (ref readonly var placement in placements)
        {
            if (_frustum.Sees(bounds, placement))
                _matrices.Add(placement);
        }

        if (mesh.IsDrawable && _matrices.Count > first)
            AddPart(PartKind.Mesh, state, _meshes.Add(new MeshDraw(mesh, 0, mesh.Triangles.Length, first, _matrices.Count - first)), 1);
    }

    /// <summary>The short way for a drawable that is one quad, since there are thousands of them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal Span<Vertex> AddSprite(Texture texture, Material material, PropertyBlock? properties, uint rank, Vector4 sortPoint)
    {
        var state = _states.Count - 1;
        if (state < 0 || !_states[state].IsPlain(texture, material, properties))
            state = StateNumber(new DrawState(texture, material) { Properties = properties });

        // A sprite that would be sorted right behind the one before it, as in a row of soldiers, joins that one's part.
        var key = SortKey.Of(rank, material.Queue, Vector4.Dot(sortPoint, _depthPlane));
        var last = _parts.Count - 1;
        if (last >= 0 && _keys[last] == key && _parts[last] is { Kind: PartKind.Quads } part && part.State == state && part.Group == _group)
        {
            _parts[last].Count++;
        }
        else
        {
            _keys.Add(key);
            _parts.Add(new Part(PartKind.Quads, state, _vertices.Count, 1, _group));
        }

        return _vertices.Append(4);
    }

    /// <summary>Starts something that is drawn without a drawable.</summary>
    internal void BeginLoose(Material material, Vector3 sortPoint)
    {
        _key = SortKey.Of(SortKey.Rank(SortingLayers.Default, 0), material.Queue, DepthOf(sortPoint));
        _group = NoGroup;
    }

    /// <summary>
    /// Sorts what is added next as a transparent part of the given drawable, which need not be the one that is submitting.
    /// </summary>
    internal void BeginTransparent(Drawable drawable)
    {
        drawable.RefreshSorting();
        _group = drawable.Group is { } group ? GroupNumber(group) : NoGroup;
        _key = SortKey.Of(drawable.Rank, Material.TransparentQueue, DepthOf(_drawable!.SortPoint));
    }

    /// <summary>Collects and sorts what the camera sees now.</summary>
    internal void Build(in Matrix4x4 view, in Matrix4x4 projection)
    {
        Clear();
        ViewProjection = view * projection;
        _frustum = new Frustum(ViewProjection);
        _depthPlane = -new Vector4(view.M13, view.M23, view.M33, view.M43);
        if (Camera.LayerMask != 0)
        {
            CollectDrawables(Camera.LayerMask);
            DirectDraw.Submit(this);
        }

        SortIntoDraws();
    }

    private void Clear()
    {
        _vertices.Clear();
        _unsortedIndices.Clear();
        _matrices.Clear();
        _states.Clear();
        _meshes.Clear();
        _parts.Clear();
        _keys.Clear();
        _groups.Clear();
        _indices.Clear();
        _draws.Clear();
    }

    private void CollectDrawables(int layerMask)
    {
        var drawables = Drawable.Running.Snapshot();
        var next = 0;
        while (next < drawables.Length)
        {
            try
            {
                SubmitFrom(drawables, layerMask, ref next);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }

        _drawable = null;
    }

    private void SubmitFrom(ReadOnlySpan<RunningDrawables.Slot> drawables, int layerMask, ref int next)
    {
        while (next < drawables.Length)
        {
            // With thousands of drawables, waiting for memory takes longer than the work on them.
            if (next + 2 * FetchAhead < drawables.Length)
            {
                Prefetch.Object(drawables[next + 2 * FetchAhead].Drawable);
                Prefetch.Object(drawables[next + FetchAhead].Mover);
            }

            ref readonly var slot = ref drawables[next++];
            if (slot.Drawable is not { } drawable || (layerMask >> slot.Layer & 1) == 0)
                continue;

            drawable.RefreshSorting();
            _group = drawable.Group is { } group ? GroupNumber(group) : NoGroup;
            _drawable = drawable;
            _key = null;
            drawable.Submit(this);
        }
    }

    private void AddPart(PartKind kind, in DrawState state, int first, int count)
    {
        if (count == 0)
            return;

        _key ??= SortKey.Of(_drawable!.Rank, (state.Material ?? Material.Default).Queue, DepthOf(_drawable.SortPoint));
        _keys.Add(_key.Value);
        _parts.Add(new Part(kind, StateNumber(state), first, count, _group));
    }

    private int StateNumber(in DrawState state) =>
        _states.Count > 0 && _states[_states.Count - 1].CanShareDraw(state) ? _states.Count - 1 : _states.Add(state);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private float DepthOf(Vector3 point) => Vector4.Dot(new Vector4(point, 1), _depthPlane);

    private enum PartKind
    {
        Quads,
        Triangles,
        Mesh,
        Group,
    }

    /// <summary>A range of vertices, of indices, or the number of a mesh draw or of a sorting group, according to the kind.</summary>
    private record struct Part(PartKind Kind, int State, int First, int Count, int Group);
}
