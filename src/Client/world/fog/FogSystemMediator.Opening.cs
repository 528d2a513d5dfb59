using Protomsg;

namespace Client;

// What the server opens and closes, and the waves in which it is seen to open.
public sealed partial class FogSystemMediator
{
    private const string Puff = "operation_2002";
    private const int TileCount = TilesInRow * TilesInRow, TilesInWord = 64;
    private const int LiftedText = 181148;

    /// <summary>A share of the screen: a puff is wider than its tile, and the view may be moving towards it.</summary>
    private const float PuffMargin = 1;

    private readonly List<Timer> m_waves = [];

    /// <summary>Opens the tiles of one word of the server's bitmap.</summary>
    public void OpenFog(long id, ulong flag)
    {
        for (; flag != 0 && id is >= 0 and < TileCount / TilesInWord; flag &= flag - 1)
            Open(PosHelper.FogIndexToTile(((int)id * TilesInWord) + BitOperations.TrailingZeroCount(flag)));
    }

    /// <summary>The puff and the sound of a tile that opens, if it is on screen.</summary>
    public void OpenFogEffect(int x, int y) => BlowAway(x, y, margin: 0);

    public void UnlocakAllFog()
    {
        DropWaves();
        FogOfWar.InitFogOfWar(TilesInRow, [.. Enumerable.Repeat(byte.MaxValue, BitmapBytes)]);
        m_layers?.Show();
        AudioManager.Instance.PlaySound(AudioEvent.FogFade);
    }

    private static List<(int x, int y)> TilesOf(IEnumerable<long> indices) =>
        [.. indices.Where(index => index is >= 0 and < TileCount).Select(index => PosHelper.FogIndexToTile((int)index))];

    private static IEnumerable<(int x, int y)> UnexploredIn(IEnumerable<MapTempFogBlock> blocks) =>
        from block in blocks
        let corners = TilesOf([block.FromIndex, block.ToIndex])
        where corners.Count == 2
        from x in Enumerable.Range(corners[0].x, Math.Max(0, corners[1].x - corners[0].x + 1))
        from y in Enumerable.Range(corners[0].y, Math.Max(0, corners[1].y - corners[0].y + 1))
        where !Proxy<ScoutProxy>().IsFogTileOpen(PosHelper.TileToFogIndex(x, y))
        select (x, y);

    private void OnFogData(MsgGS2CLMapFogDataNotice notice)
    {
        var (scouts, data) = (Proxy<ScoutProxy>(), notice.FogData ?? new MapFogData());
        scouts.UpdateAllMapFogData(data.Bitmap, data.AllClear);
        if (scouts.IsUnLockAllFog)
        {
            UnlocakAllFog();
        }
        else
        {
            foreach (var (word, bits) in scouts.MapFogData.Index())
                OpenFog(word, bits);

            // The picture from before a reconnect may show open what is so no longer.
            FogOfWar.Repaint();
            m_layers?.MarkAll();
            m_layers?.Show();
            ApplyChangePixels();
        }

        RebuildConnection();
        Log.Info("迷雾数据完成");
        Notify(CmdConstant.FogSystemLoadEnd);
    }

    private void OnClearFog(MsgGS2CLClearMapFogNotice notice)
    {
        Proxy<ScoutProxy>().ClearMapFog(notice.ClearFogIndex.Select(index => (int)index), notice.AllClear);
        if (notice.AllClear)
            UnlocakAllFog();
        else
            SpecialOpenFog(notice);
        Notify(CmdConstant.denseFogOpenFlag);
    }

    private void SpecialOpenFog(MsgGS2CLClearMapFogNotice notice)
    {
        if (notice.UnreachableClear)
            Tip.CreateTip(LiftedText, Tip.TipStyle.Middle).Show();
        if (TilesOf(notice.ClearFogIndex.Select(index => (long)index)) is { Count: > 0 } tiles)
            OpenInRings(tiles, new Vector2((float)tiles.Average(tile => tile.x), (float)tiles.Average(tile => tile.y)), 1.5f, 0.15);
        if (GuideManager.Instance.IsExploreFogGuide)
            Notify(CmdConstant.FirstExploreFog, notice.UnreachableClear);
    }

    /// <summary>Blocks that are open for a while. What the player has explored stays as it is.</summary>
    private void OnTempFog(MsgGS2CLMapTempFogUpdateNotice notice)
    {
        if (Proxy<ScoutProxy>().IsUnLockAllFog)
            return;

        foreach (var (x, y) in UnexploredIn(notice.RemoveBlock))
        {
            DelayChangePixels(x, y);
            FogOfWar.CloseFog(x, y);
        }

        foreach (var tile in UnexploredIn(notice.AddBlock))
            Open(tile);
        ApplyChangePixels();
        RebuildConnection();
    }

    /// <summary>Tiles that a troop holds open take part too, or the fog would come back when it leaves.</summary>
    private void OpenInRings(List<(int x, int y)> tiles, Vector2 centre, float ringsPerTile, double secondsPerRing)
    {
        m_waves.RemoveAll(wave => wave.IsDone);
        var rings = tiles.Where(tile => FogOfWar.HasFogAt(tile.x, tile.y, withTemp: false))
            .GroupBy(tile => Math.Max(1, (int)(Math.Max(Math.Abs(centre.X - tile.x), Math.Abs(centre.Y - tile.y)) * ringsPerTile)));
        foreach (var (index, ring) in rings.OrderBy(ring => ring.Key).Index())
            m_waves.Add(Timer.Start(index * secondsPerRing, () => OpenRing(ring)));
    }

    private void OpenRing(IEnumerable<(int x, int y)> ring)
    {
        foreach (var tile in ring)
        {
            if (FogOfWar.HasFogAt(tile.x, tile.y))
                BlowAway(tile.x, tile.y, PuffMargin);
            Open(tile);
        }

        ApplyChangePixels();
    }

    private void Open((int x, int y) tile)
    {
        DelayChangePixels(tile.x, tile.y);
        FogOfWar.OpenFog(tile.x, tile.y);
    }

    private void BlowAway(int x, int y, float margin)
    {
        var place = PosHelper.TileToWorldPos(x, y);
        if (!Common.IsInViewPort(World.m_Camera, place, margin))
            return;

        CoreUtils.assetService.Instantiate(Puff, puff =>
        {
            if (m_isDispose)
            {
                CoreUtils.assetService.Destroy(puff);
                return;
            }

            puff.Position = place;
            AudioManager.Instance.Play3DSound(AudioEvent.FogFade, puff, unregister: true);
        });
    }

    private void DropWaves()
    {
        m_waves.ForEach(wave => wave.Cancel());
        m_waves.Clear();
    }
}
