using System.Runtime.InteropServices;

namespace Engine.UI;

/// <summary>
/// Sorts triangles into few draws. A graphic joins an earlier draw of the same state if it overlaps nothing that is drawn in
/// between, so the picture is that of the tree order: the plates of a whole list are one draw and their labels another.
/// </summary>
internal sealed class DrawBatches
{
    // Bounds the cost of a canvas whose graphics have many different states.
    private const int MostBatchesSearched = 24;

    private readonly List<Batch> _batches = [];
    private int _sealed;

    public int Count { get; private set; }

    public Batch this[int index] => _batches[index];

    public void Clear() => Count = _sealed = 0;

    /// <summary>Keeps later graphics out of the draws so far, and tells how many those are.</summary>
    public int Seal() => _sealed = Count;

    public void Add(in DrawState state, Rect bounds, ReadOnlySpan<int> indices, int firstVertex)
    {
        if (!indices.IsEmpty)
            (FindEarlier(state, bounds) ?? Open(state)).Add(bounds, indices, firstVertex);
    }

    private Batch? FindEarlier(in DrawState state, Rect bounds)
    {
        for (var i = Count - 1; i >= Math.Max(_sealed, Count - MostBatchesSearched); i--)
        {
            if (_batches[i].State.CanShareDraw(state))
                return _batches[i];
            if (_batches[i].Touches(bounds))
                return null;
        }
        return null;
    }

    private Batch Open(in DrawState state)
    {
        if (Count == _batches.Count)
            _batches.Add(new Batch());
        var batch = _batches[Count++];
        batch.Reset(state);
        return batch;
    }

    /// <summary>The triangles of one draw and the areas that they cover.</summary>
    internal sealed class Batch
    {
        private readonly List<Rect> _areas = [];
        private Rect _union;

        public DrawState State { get; private set; }

        public List<int> Indices { get; } = [];

        public void Reset(in DrawState state)
        {
            State = state;
            Indices.Clear();
            _areas.Clear();
        }

        public void Add(Rect bounds, ReadOnlySpan<int> indices, int firstVertex)
        {
            _union = _areas.Count == 0 ? bounds : _union.Union(bounds);
            _areas.Add(bounds);
            var start = Indices.Count;
            Indices.AddRange(indices);
            foreach (ref var index in CollectionsMarshal.AsSpan(Indices)[start..])
                index += firstVertex;
        }

        public bool Touches(Rect bounds)
        {
            if (!Touch(_union, bounds))
                return false;
            var areas = CollectionsMarshal.AsSpan(_areas);
            for (var i = areas.Length - 1; i >= 0; i--)
            {
                if (Touch(areas[i], bounds))
                    return true;
            }
            return false;
        }

        // Edges count, because on a canvas that lies flat in the world every area is a line.
        private static bool Touch(in Rect a, in Rect b) => a.X <= b.XMax && b.X <= a.XMax && a.Y <= b.YMax && b.Y <= a.YMax;
    }
}
