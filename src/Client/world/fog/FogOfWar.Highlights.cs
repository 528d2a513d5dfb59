/*
 * Holds the highlighted blocks and a pool of objects for single fog tiles, all in static state.
 * PulseGroups hands each block the masks or a shared brightness, depending on the level, and
 * removing a block restores its tiles. Tile objects move between the placed dictionary and the
 * idle stack until ClearAllFogTileCache destroys them.
 */
namespace Client;

// Blocks that pulse because they are picked or being explored: in the masks, or at the low levels on an object for each tile.
public sealed partial class FogOfWar
{
    public const int FADE_TYPE_NULL = 0, FADE_TYPE_CLICK = 1, FADE_TYPE_EXPLORE = 2;
    public const int ID_FORMATER = 100_000;

    /// <summary>
    /// Keeps the order of insertion, by which RemoveFadeGroupByType finds the oldest.
    /// </summary>
    private static readonly OrderedDictionary<int, FadeGroup> s_groups = [];
    private static readonly Dictionary<(int x, int y), SceneObject> s_tileObjects = [];
    private static readonly Stack<SceneObject> s_idleTileObjects = new();
    private static readonly ShaderProperty s_cloudColor = "_CloudColor";
    private static SceneObject? s_tileParent;
    private static float s_fadeTimeLow = 1, s_fadeRateLow = 0.012f;

    public static int LodLevel { get; private set; }

    public static void ChangeLevel(int level) => LodLevel = level;

    public static bool IsHighLevel() => LodLevel > 1;

    /// <summary>
    /// FadeId2Tile reverses this only for x from 0 to 99,999: (12, 7) becomes 700012, which splits
    /// into 12 and 7 again. These ids don't mix with those of Tile2Id.
    /// </summary>
    public static int FadeTile2Id(int x, int y) => x + (y * ID_FORMATER);

    public static (int x, int y) FadeId2Tile(int id) => (id % ID_FORMATER, id / ID_FORMATER);

    /// <summary>Exploring replaces the highlight of a tap, never the other way round.</summary>
    /// <param name="id">Of the block's corner, by <see cref="FadeTile2Id"/>.</param>
    /// <param name="type">Why it is highlighted.</param>
    /// <param name="groupSize">The block's side.</param>
    public static void CreateFadeGroup(int id, int type, int groupSize = UsualGroupSize)
    {
        // A second call to explore the same block also ends here, so the held size stays.
        if (s_groups.TryGetValue(id, out var held) && (type != FADE_TYPE_EXPLORE || held.Type == type))
            return;

        // The held block may have another size, so its own tiles are restored before the id is
        // reused.
        RemoveFadeGroupById(id);
        s_groups[id] = new FadeGroup(new FogBlock(FadeId2Tile(id).x, FadeId2Tile(id).y, groupSize), type);
    }

    public static void RemoveFadeGroupById(int id)
    {
        if (AllFogClear || !s_groups.Remove(id, out var group))
            return;

        foreach (var (x, y) in group.Block)
        {
            // The level can change during a highlight, so both the mask and the tile's object are
            // reset.
            PaintTile(x, y);
            SetFogTileColor(x, y, Color.White, 1);
        }
    }

    /// <summary>Only the oldest of the type.</summary>
    public static void RemoveFadeGroupByType(int type)
    {
        // Without a match the default entry has key 0, which is also the id of corner (0, 0); only
        // the null value tells them apart.
        if (s_groups.FirstOrDefault(entry => entry.Value.Type == type) is { Value: not null } oldest)
            RemoveFadeGroupById(oldest.Key);
    }

    public static void SetFogTileColor(int x, int y, Color color, float fadeTime) =>
        s_tileObjects.GetValueOrDefault((x, y))?.Get<Renderer>()?.Properties.SetColor(s_cloudColor, color * fadeTime);

    public static void CreateFogAt(int tileX, int tileY, Action<SceneObject>? action)
    {
        if (s_idleTileObjects.TryPop(out var idle))
            Place(idle);
        else
            CoreUtils.assetService.Instantiate("fog_tile", Place);

        void Place(SceneObject tile)
        {
            // Sends an object already on this tile back to the idle stack; overwriting its entry
            // would lose it.
            ReleaseFogAt(tileX, tileY);
            s_tileObjects[(tileX, tileY)] = tile;
            // Must follow the entry above, where the colour's target is looked up. A reused object
            // may still carry its last tint.
            SetFogTileColor(tileX, tileY, Color.White, 1);
            tile.SetActive(true);
            tile.SetParent(s_tileParent);
            action?.Invoke(tile);
        }
    }

    public static void ReleaseFogAt(int tileX, int tileY)
    {
        if (!s_tileObjects.Remove((tileX, tileY), out var tile))
            return;

        tile.SetActive(false);
        s_idleTileObjects.Push(tile);
    }

    /// <summary>
    /// The keys are copied first, as each release removes one.
    /// </summary>
    public static void ClearFogMap() => s_tileObjects.Keys.ToList().ForEach(tile => ReleaseFogAt(tile.x, tile.y));

    public static void ClearAllFogTileCache()
    {
        foreach (var tile in s_tileObjects.Values.Concat(s_idleTileObjects))
            CoreUtils.assetService?.Destroy(tile.OrNull());
        s_tileObjects.Clear();
        s_idleTileObjects.Clear();
    }

    private static void PulseGroups()
    {
        if (AllFogClear || s_groups.Count == 0)
            return;

        foreach (var group in s_groups.Values)
        {
            if (IsHighLevel())
                group.UpdateHighLevel(s_masks!);
            else
                group.UpdateLowLevel(s_fadeTimeLow);
        }

        // Moves once per call, after the loop, so that the blocks pulse in step. From 1 it climbs
        // by 0.012 and turns at the seventeenth step, near 1.204.
        if (!IsHighLevel() && (s_fadeTimeLow += s_fadeRateLow) is >= 1.2f or <= 1)
            s_fadeRateLow = -s_fadeRateLow;
    }
}
