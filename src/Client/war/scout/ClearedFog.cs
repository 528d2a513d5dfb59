namespace Client;

/// <summary>The fog: a bit for each of its 400 × 400 tiles, set where it is cleared.</summary>
internal sealed class ClearedFog
{
    private const int TilesPerWord = 64;

    /// <summary>What the server has sent. Tiles beyond it are covered.</summary>
    public List<ulong> Words { get; set; } = [];

    /// <summary>The whole map is clear, whatever the bits say.</summary>
    public bool IsAllClear { get; set; }

    public void Take(IEnumerable<ulong> words, bool isAllClear) => (Words, IsAllClear) = ([.. words], isAllClear);

    public void Clear(IEnumerable<int> tiles, bool isAllClear)
    {
        IsAllClear = isAllClear;
        foreach (var tile in isAllClear ? [] : tiles.Where(HasBit))
            Words[tile / TilesPerWord] |= BitOf(tile);
    }

    public bool IsClear(int tile) => HasBit(tile) && (Words[tile / TilesPerWord] & BitOf(tile)) != 0;

    private static ulong BitOf(int tile) => 1ul << (tile % TilesPerWord);

    private bool HasBit(int tile) => tile >= 0 && tile / TilesPerWord < Words.Count;
}
