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

    /// <summary>One list for all draws: with a list each, every one would grow to the largest as graphics move from draw to draw.</summary>
    private readonly List<Piece> _pieces = [];
    private readonly List<int> _unsorted = [];
    private int _sealed;

    public int Count { get; private set; }

    public Batch this[int index] => _batches[index];

    public void Clear()
    {
        Count = _sealed = 0;
        _unsorted.Clear();
        _pieces.Clear();
    }

    /// <summary>Keeps later graphics out of the draws so far, and tells how many those are.</summary>
    public int Seal() => _sealed = Count;

    public void Add(in DrawState state, Rect bounds, ReadOnlySpan<int> indices, int firstVertex)
    {
        if (indices.IsEmpty)
            return;

        var batch = FindEarlier(state, bounds) ?? Open(state);
        _pieces.Add(new Piece(bounds, batch.LastPiece, _unsorted.Count, indices.Length));
        batch.Union = batch.LastPiece < 0 ? bounds : batch.Union.Union(bounds);
        (batch.LastPiece, batch.IndexCount) = (_pieces.Count - 1, batch.IndexCount + indices.Length);
        _unsorted.AddRange(indices);
        Indices.Shift(CollectionsMarshal.AsSpan(_unsorted)[^indices.Length..], firstVertex);
    }

    /// <summary>Fills the list with the triangles of all draws, one draw after the other.</summary>
    public void WriteIndices(List<int> indices)
    {
        CollectionsMarshal.SetCount(indices, _unsorted.Count);
        var end = indices.Count;
        for (var i = Count - 1; i >= 0; i--)
        {
            for (var at = _batches[i].LastPiece; at >= 0; at = _pieces[at].Previous)
            {
                var piece = CollectionsMarshal.AsSpan(_unsorted).Slice(_pieces[at].FirstIndex, _pieces[at].IndexCount);
                piece.CopyTo(CollectionsMarshal.AsSpan(indices)[(end -= piece.Length)..]);
            }
        }
    }

    private Batch? FindEarlier(in DrawState state, Rect bounds)
    {
        for (var i = Count - 1; i >= Math.Max(_sealed, Count - MostBatchesSearched); i--)
        {
            if (_batches[i].State.CanShareDraw(state))
                return _batches[i];
            if (Touches(_batches[i], bounds))
                return null;
        }
        return null;
    }

    private Batch Open(in DrawState state)
    {
        if (Count == _batches.Count)
            _batches.Add(new Batch());
        var batch = _batches[Count++];
        (batch.State, batch.LastPiece, batch.IndexCount) = (state, -1, 0);
        return batch;
    }

    private bool Touches(Batch batch, in Rect bounds)
    {
        if (!Touch(batch.Union, bounds))
            return false;

        var pieces = CollectionsMarshal.AsSpan(_pieces);
        for (var at = batch.LastPiece; at >= 0; at = pieces[at].Previous)
        {
            if (Touch(pieces[at].Area, bounds))
                return true;
        }
        return false;
    }

    // Edges count, because on a canvas that lies flat in the world every area is a line.
    private static bool Touch(in Rect a, in Rect b) => a.X <= b.XMax && b.X <= a.XMax && a.Y <= b.YMax && b.Y <= a.YMax;

    /// <summary>One draw: a chain of pieces, and the area around them.</summary>
    internal sealed class Batch
    {
        public DrawState State;
        public Rect Union;
        public int LastPiece, IndexCount;
    }

    /// <summary>The triangles of one graphic, and the piece before it in the same draw, or -1.</summary>
    private readonly record struct Piece(Rect Area, int Previous, int FirstIndex, int IndexCount);
}
