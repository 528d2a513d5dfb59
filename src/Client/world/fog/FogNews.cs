/*
 * Turns the server's fog notices into changes on the map. The handlers for the login data and for
 * cleared tiles first store the notice in ScoutProxy, then open the fog through the mediator or
 * the waves, and end by notifying the client. Temporary openings are not stored there; the proxy's
 * record only decides which tiles they may touch.
 */
using Protomsg;

namespace Client;

/// <summary>What the server opens and closes: for good at the login and by scouts, or for a while.</summary>
internal sealed class FogNews(FogSystemMediator fog, FogWaves waves)
{
    private const int TileCount = FogSystemMediator.TilesInRow * FogSystemMediator.TilesInRow;
    private const int LiftedText = 181148;

    /// <summary>
    /// Indices outside the map are dropped before the cast to int, so the list can be shorter than
    /// the input.
    /// </summary>
    public static List<(int x, int y)> TilesOf(IEnumerable<long> indices) =>
        [.. indices.Where(index => index is >= 0 and < TileCount).Select(index => PosHelper.FogIndexToTile((int)index))];

    public void OnFogData(MsgGS2CLMapFogDataNotice notice)
    {
        var (scouts, data) = (Proxy<ScoutProxy>(), notice.FogData ?? new MapFogData());
        scouts.UpdateAllMapFogData(data.Bitmap, data.AllClear);
        if (scouts.IsUnLockAllFog)
        {
            fog.UnlocakAllFog();
        }
        else
        {
            foreach (var (word, bits) in scouts.MapFogData.Index())
                fog.OpenFog(word, bits);

            // The picture from before a reconnect may show open what is so no longer.
            fog.ShowAnew();
        }

        fog.RebuildConnection();
        Log.Info("迷雾数据完成");
        Notify(CmdConstant.FogSystemLoadEnd);
    }

    public void OnClearFog(MsgGS2CLClearMapFogNotice notice)
    {
        Proxy<ScoutProxy>().ClearMapFog(notice.ClearFogIndex.Select(index => (int)index), notice.AllClear);
        if (notice.AllClear)
            fog.UnlocakAllFog();
        else
            SpecialOpenFog(notice);
        Notify(CmdConstant.denseFogOpenFlag);
    }

    /// <summary>Blocks that are open for a while. What the player has explored stays as it is.</summary>
    public void OnTempFog(MsgGS2CLMapTempFogUpdateNotice notice)
    {
        if (Proxy<ScoutProxy>().IsUnLockAllFog)
            return;

        // Closing comes before opening, so a tile in both lists ends up open.
        foreach (var (x, y) in UnexploredIn(notice.RemoveBlock))
        {
            fog.DelayChangePixels(x, y);
            FogOfWar.CloseFog(x, y);
        }

        foreach (var tile in UnexploredIn(notice.AddBlock))
            fog.Open(tile);
        fog.ApplyChangePixels();
        fog.RebuildConnection();
    }

    /// <summary>
    /// Both corners belong to the block, hence the + 1: (3, 4) to (5, 4) gives three tiles. A block
    /// with a corner off the map is skipped whole. Reversed corners give no tiles, as Math.Max
    /// keeps Range from throwing on a negative count.
    /// </summary>
    private static IEnumerable<(int x, int y)> UnexploredIn(IEnumerable<MapTempFogBlock> blocks) =>
        from block in blocks
        let corners = TilesOf([block.FromIndex, block.ToIndex])
        where corners.Count == 2
        from x in Enumerable.Range(corners[0].x, Math.Max(0, corners[1].x - corners[0].x + 1))
        from y in Enumerable.Range(corners[0].y, Math.Max(0, corners[1].y - corners[0].y + 1))
        where !Proxy<ScoutProxy>().IsFogTileOpen(PosHelper.TileToFogIndex(x, y))
        select (x, y);

    private void SpecialOpenFog(MsgGS2CLClearMapFogNotice notice)
    {
        if (notice.UnreachableClear)
            Tip.CreateTip(LiftedText, Tip.TipStyle.Middle).Show();
        // Average throws on an empty list, so at least one valid tile is needed. The point passed
        // on is the tiles' mean: (2, 2) and (4, 2) give (3, 2).
        if (TilesOf(notice.ClearFogIndex.Select(index => (long)index)) is { Count: > 0 } tiles)
            waves.Open(tiles, new Vector2((float)tiles.Average(tile => tile.x), (float)tiles.Average(tile => tile.y)), 1.5f, 0.15);
        if (GuideManager.Instance.IsExploreFogGuide)
            Notify(CmdConstant.FirstExploreFog, notice.UnreachableClear);
    }
}
