/*
 * Turns the parts and keys gathered for a camera into an ordered list of draws with their indices.
 * While drawables are still being submitted, GroupNumber enters each sorting group as a part of
 * its own. SortIntoDraws then sorts the keys, emits the opaque parts, chains the transparent
 * members of each group, and emits the transparent parts that are in no group; a group emits its
 * members in its place. Last, the joiner rearranges the result, and it is the joiner's draws and
 * indices that are handed out. A part and its key have the same place in their buffers, so they
 * must be added in pairs.
 */
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Sorts the parts, opens sorting groups where they stand, and joins what is alike into draws.</summary>
public sealed partial class DrawList
{
    private const int NoGroup = -1;
    private const int EndOfGroup = -1;

    private readonly RadixSorter _sorter = new();
    private GrowingBuffer<GroupMembers> _groups = new();
    /// <summary>
    /// By place in the parts: the place of the next member of the same group. Only transparent
    /// parts in a group have their entry set, and only those are read.
    /// </summary>
    private GrowingBuffer<int> _nextInGroup = new();
    private readonly NativeBuffer<int> _indices = new();
    private readonly DrawJoiner _joiner = new();
    private GrowingBuffer<Draw> _draws = new();

    internal Matrix4x4 ViewProjection { get; private set; }

    internal ReadOnlySpan<Vertex> Vertices => _vertices.Items;

    internal ReadOnlySpan<int> Indices => _joiner.Indices;

    internal ReadOnlySpan<Matrix4x4> Matrices => _matrices.Items;

    internal ReadOnlySpan<DrawState> States => _states.Items;

    internal ReadOnlySpan<MeshDraw> Meshes => _meshes.Items;

    internal ReadOnlySpan<Draw> Draws => _joiner.Draws;

    /// <summary>How many of the draws, from the first, are opaque.</summary>
    internal int OpaqueDraws { get; private set; }

    /// <summary>The group's number in this list. When first asked for, it takes its place among its own siblings.</summary>
    private int GroupNumber(SortingGroup group)
    {
        // The number may stem from another list or an earlier build, so it counts only if this
        // list has the same group under it.
        if (group.NumberInList < _groups.Count && _groups[group.NumberInList].Group == group)
            return group.NumberInList;

        group.RefreshSorting();
        // An outer group is entered first, through as many levels as there are, since the inner
        // one's part needs its number.
        var outer = group.Group is { } around ? GroupNumber(around) : NoGroup;
        group.NumberInList = _groups.Add(new GroupMembers(group, EndOfGroup));
        _keys.Add(SortKey.Of(group.Rank, Material.TransparentQueue, DepthOf(group.Object.Position)));
        // The state 0 only fills the place, as Emit does not read it for a group.
        _parts.Add(new Part(PartKind.Group, 0, group.NumberInList, 1, outer));
        return group.NumberInList;
    }

    private void SortIntoDraws()
    {
        var order = _sorter.Sort(_keys.Items);
        var opaque = 0;
        // This relies on the keys putting opaque parts first. They are emitted at once, even if
        // they belong to a group.
        while (opaque < order.Length && SortKey.IsOpaque(_keys[order[opaque]]))
            Emit(_parts[order[opaque++]]);
        // Counts draws, not parts, as several parts may have gone into one draw. It holds for the
        // joined draws too, because the joiner keeps these where they are.
        OpaqueDraws = _draws.Count;

        var transparent = order[opaque..];
        if (_groups.Count > 0)
            LinkGroupMembers(transparent);

        var parts = _parts.Items;
        foreach (var place in transparent)
        {
            if (parts[place].Group == NoGroup)
                Emit(parts[place]);
        }

        _joiner.Join(this, _draws.Items, OpaqueDraws, _indices.Items);
    }

    private void LinkGroupMembers(ReadOnlySpan<int> order)
    {
        _nextInGroup.Clear();
        var next = _nextInGroup.Append(_parts.Count);
        // Each member is put before those already chained, so going backwards leaves the chain in
        // sorted order: for 7, 2, 5 the first member becomes 5, then 2, then 7, and the chain
        // reads 7, 2, 5.
        for (var i = order.Length - 1; i >= 0; i--)
        {
            var place = order[i];
            if (_parts[place].Group == NoGroup)
                continue;

            ref var members = ref _groups[_parts[place].Group];
            next[place] = members.First;
            members.First = place;
        }
    }

    private void Emit(in Part part)
    {
        switch (part.Kind)
        {
            case PartKind.Quads:
                // The count is in quads and First is a vertex. For triangles, both are in indices.
                WriteQuadIndices(ContinueDraw(part.State, part.Count * 6), part.First);
                break;
            case PartKind.Triangles:
                _unsortedIndices.Items.Slice(part.First, part.Count).CopyTo(ContinueDraw(part.State, part.Count));
                break;
            case PartKind.Mesh:
                _draws.Add(new Draw(part.State, part.First, 0, 0));
                break;
            case PartKind.Group:
                // A member may be a group itself and is then opened in turn. A group with no
                // transparent members emits nothing.
                for (var place = _groups[part.First].First; place != EndOfGroup; place = _nextInGroup[place])
                    Emit(_parts[place]);
                break;
        }
    }

    /// <summary>Room for more indices, in the last draw if that is drawn the same way.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Span<int> ContinueDraw(int state, int indexCount)
    {
        // Only the last draw may be continued, which keeps the sorted order. Its indices end where
        // the buffer ends, so what is appended adjoins them.
        var last = _draws.Count - 1;
        if (last < 0 || _draws[last].Mesh != Draw.NoMesh || !AreAlike(_draws[last].State, state))
            last = _draws.Add(new Draw(state, Draw.NoMesh, _indices.Count, 0));

        _draws[last].IndexCount += indexCount;
        return _indices.Append(indexCount);
    }

    /// <summary>
    /// Unequal numbers may still be alike, since a new state is compared only with the one added
    /// before it: A, B, A gets three numbers.
    /// </summary>
    internal bool AreAlike(int state, int other) => state == other || _states[state].CanShareDraw(_states[other]);

    private static void WriteQuadIndices(Span<int> indices, int vertex)
    {
        for (; indices.Length >= 6; indices = indices[6..], vertex += 4)
        {
            // From vertex 8 on, the triangles are 8, 9, 10 and 8, 10, 11. The joiner relies on
            // this order when it passes over the two shared corners.
            indices[0] = vertex;
            indices[1] = vertex + 1;
            indices[2] = vertex + 2;
            indices[3] = vertex;
            indices[4] = vertex + 2;
            indices[5] = vertex + 3;
        }
    }

    /// <summary>One GL draw: a mesh draw by its number, or else a range of the list's own indices.</summary>
    internal record struct Draw(int State, int Mesh, int FirstIndex, int IndexCount)
    {
        public const int NoMesh = -1;
    }

    /// <summary>A range of a mesh at one matrix, or, with instances, at that many from there on.</summary>
    internal readonly record struct MeshDraw(Mesh Mesh, int FirstIndex, int IndexCount, int Matrix, int Instances);

    /// <summary>
    /// First is the place of the first member in the parts, or EndOfGroup until one is chained.
    /// </summary>
    private record struct GroupMembers(SortingGroup Group, int First);
}
