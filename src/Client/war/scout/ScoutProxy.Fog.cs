namespace Client;

// The fog: a bit for each of its 400 × 400 tiles, set where it is cleared.
public sealed partial class ScoutProxy
{
    private const int TilesPerWord = 64;

    /// <summary>What the server has sent. Tiles beyond it are covered.</summary>
    public List<ulong> MapFogData { get; set; } = [];

    /// <summary>The whole map is clear, whatever the bits say.</summary>
    public bool IsUnLockAllFog { get; set; }

    public void UpdateAllMapFogData(IEnumerable<ulong> words, bool isAllClear) => (MapFogData, IsUnLockAllFog) = ([.. words], isAllClear);

    public void ClearMapFog(IEnumerable<int> tiles, bool isAllClear)
    {
        IsUnLockAllFog = isAllClear;
        foreach (var tile in isAllClear ? [] : tiles.Where(HasBit))
            MapFogData[tile / TilesPerWord] |= BitOf(tile);
    }

    public bool IsFogTileOpen(int fogIndex) => HasBit(fogIndex) && (MapFogData[fogIndex / TilesPerWord] & BitOf(fogIndex)) != 0;

    /// <summary>The side, in tiles, of the block that one trip clears.</summary>
    /// <param name="scoutCampLevel">0 for that of the player's camp.</param>
    public int GetSoutView(int scoutCampLevel = 0) => ScoutRules.View(Data, scoutCampLevel == 0 ? GetScoutCampLevel() : scoutCampLevel);

    private static ulong BitOf(int tile) => 1ul << (tile % TilesPerWord);

    private bool HasBit(int tile) => tile >= 0 && tile / TilesPerWord < MapFogData.Count;
}
