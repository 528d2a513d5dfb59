namespace Engine;

/// <summary>
/// The drawables in the order in which they began to run. That order settles ties, so a removal never moves one past another.
/// </summary>
internal sealed class RunningDrawables
{
    private Slot[] _slots = new Slot[256];
    private int _count;
    private int _holes;

    public void Add(Drawable drawable)
    {
        if (_count == _slots.Length)
        {
            Array.Resize(ref _slots, _count + (_holes > _count / 2 ? 0 : _count));
            CloseHoles();
        }

        drawable.Slot = _count;
        _slots[_count++] = new Slot(drawable, drawable.Object, drawable.Object.Layer);
    }

    public void Remove(Drawable drawable)
    {
        if (_slots[drawable.Slot].Drawable != drawable)
            return;

        _slots[drawable.Slot] = default;
        _holes++;
    }

    /// <summary>Call it when the drawable's object has another layer, or something else moves it from now on.</summary>
    public void Update(Drawable drawable, SceneObject mover)
    {
        if (_slots[drawable.Slot].Drawable == drawable)
            _slots[drawable.Slot] = new Slot(drawable, mover, drawable.Object.Layer);
    }

    /// <summary>All of them, with empty slots where some have left.</summary>
    public ReadOnlySpan<Slot> Snapshot()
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
            if (_slots[i].Drawable is not { } drawable)
                continue;

            drawable.Slot = kept;
            _slots[kept++] = _slots[i];
        }

        Array.Clear(_slots, kept, _count - kept);
        (_count, _holes) = (kept, 0);
    }

    /// <summary>A drawable with what a frame must know before it fetches it from memory.</summary>
    /// <param name="Drawable">Null in an empty slot.</param>
    /// <param name="Mover">The object whose place it will ask for.</param>
    /// <param name="Layer">That of its own object.</param>
    internal readonly record struct Slot(Drawable? Drawable, SceneObject? Mover, int Layer);
}
