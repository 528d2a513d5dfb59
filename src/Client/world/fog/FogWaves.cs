namespace Client;

/// <summary>Fog that is seen to open: in rings around a place, and with a puff over each tile.</summary>
internal sealed class FogWaves(FogSystemMediator fog)
{
    private const string Puff = "operation_2002";

    /// <summary>A share of the screen: a puff is wider than its tile, and the view may be moving towards it.</summary>
    private const float PuffMargin = 1;

    /// <summary>Until the puffs are there, or the land would flash up between the fog and them.</summary>
    private const double PuffSeconds = 0.1;

    private readonly List<Timer> m_waves = [];
    private bool m_isOver;

    /// <summary>Tiles that a troop holds open take part too, or the fog would come back when it leaves.</summary>
    public void Open(List<(int x, int y)> tiles, Vector2 centre, float ringsPerTile, double secondsPerRing)
    {
        m_waves.RemoveAll(wave => wave.IsDone);
        var rings = tiles.Where(tile => FogOfWar.HasFogAt(tile.x, tile.y, withTemp: false))
            .GroupBy(tile => Math.Max(1, (int)(Math.Max(Math.Abs(centre.X - tile.x), Math.Abs(centre.Y - tile.y)) * ringsPerTile)));
        foreach (var (index, ring) in rings.OrderBy(ring => ring.Key).Index())
        {
            m_waves.Add(Timer.Start(index * secondsPerRing, () => BlowAway(ring)));
            m_waves.Add(Timer.Start((index * secondsPerRing) + PuffSeconds, () => OpenRing(ring)));
        }
    }

    public void BlowAway(int x, int y, float margin)
    {
        var place = PosHelper.TileToWorldPos(x, y);
        if (!Common.IsInViewPort(WorldMainCamera.Instance!.m_Camera, place, margin))
            return;

        CoreUtils.assetService.Instantiate(Puff, puff =>
        {
            if (m_isOver)
            {
                CoreUtils.assetService.Destroy(puff);
                return;
            }

            puff.Position = place;
            AudioManager.Instance.Play3DSound(AudioEvent.FogFade, puff, unregister: true);
        });
    }

    public void Clear()
    {
        m_waves.ForEach(wave => wave.Cancel());
        m_waves.Clear();
    }

    /// <summary>A puff that is still being loaded will not appear.</summary>
    public void End()
    {
        m_isOver = true;
        Clear();
    }

    private void BlowAway(IEnumerable<(int x, int y)> ring)
    {
        foreach (var (x, y) in ring)
        {
            if (FogOfWar.HasFogAt(x, y))
                BlowAway(x, y, PuffMargin);
        }
    }

    private void OpenRing(IEnumerable<(int x, int y)> ring)
    {
        foreach (var tile in ring)
            fog.Open(tile);
        fog.ApplyChangePixels();
    }
}
