namespace Engine;

/// <summary>
/// A stable sort of 64-bit keys that spends no pass on bits in which all keys agree, and allocates nothing once it has grown.
/// </summary>
internal sealed class RadixSorter
{
    private const int DigitBits = 11;
    private const int DigitMask = (1 << DigitBits) - 1;

    private readonly int[] _starts = new int[1 << DigitBits];
    private int[] _order = [];
    private int[] _spare = [];

    /// <summary>The places of the keys, that of the lowest first. It holds until the next call.</summary>
    public ReadOnlySpan<int> Sort(ReadOnlySpan<ulong> keys)
    {
        if (_order.Length < keys.Length)
            (_order, _spare) = (new int[keys.Length * 2], new int[keys.Length * 2]);

        var differing = 0UL;
        var isSorted = true;
        var previous = keys.IsEmpty ? 0 : keys[0];
        var order = _order.AsSpan(0, keys.Length);
        for (var i = 0; i < keys.Length; i++)
        {
            order[i] = i;
            differing |= keys[i] ^ previous;
            isSorted &= keys[i] >= previous;
            previous = keys[i];
        }

        while (!isSorted && differing != 0)
        {
            var shift = BitOperations.TrailingZeroCount(differing);
            SortByDigit(keys, shift);
            differing &= ~((ulong)DigitMask << shift);
        }

        return _order.AsSpan(0, keys.Length);
    }

    private void SortByDigit(ReadOnlySpan<ulong> keys, int shift)
    {
        var starts = _starts.AsSpan();
        starts.Clear();
        foreach (var key in keys)
            starts[(int)(key >> shift) & DigitMask]++;

        var total = 0;
        foreach (ref var start in starts)
            (start, total) = (total, total + start);

        var sorted = _spare;
        foreach (var place in _order.AsSpan(0, keys.Length))
            sorted[starts[(int)(keys[place] >> shift) & DigitMask]++] = place;
        (_order, _spare) = (sorted, _order);
    }
}
