namespace Engine;

/// <summary>
/// The drawables in the order in which they began to run. That order settles ties, so a removal never moves one past another.
/// </summary>
internal sealed class RunningDrawables
{
    private Drawable?[] _slots = new Drawable?[256];
    private int _count;
    private int _holes;

    public void Add(Drawable drawable)
    {
        if (_count == _slots.Length)
        {
            _slots = [.. _slots, .. new Drawable?[_holes > _count / 2 ? 0 : _count]];
            CloseHoles();
        }

        drawable.Slot = _count;
        _slots[_count++] = drawable;
    }

    public void Remove(Drawable drawable)
    {
        if (_slots[drawable.Slot] != drawable)
            return;

        _slots[drawable.Slot] = null;
        _holes++;
    }

    /// <summary>All of them, with nulls where some have left.</summary>
    public ReadOnlySpan<Drawable?> Snapshot()
    {
        if (_holes > _count / 8)
            CloseHoles();
        return _slots.AsSpan(0, _count);
    }

    private void CloseHoles()
    {
        var kept = 0;
        for (var i = 0; i < _count; i++)
        {
            if (_slots[i] is not { } drawable)
                continue;

            drawable.Slot = kept;
            _slots[kept++] = drawable;
        }

        Array.Clear(_slots, kept, _count - kept);
        (_count, _holes) = (kept, 0);
    }
}
