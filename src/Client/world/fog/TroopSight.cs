/*
 * About every 0.3 seconds Update gathers the tiles around the player's marches and caravans
 * through Track, which closes the tiles a troop has left, and then opens the gathered ones.
 * FogOfWar keeps the temporary openings, while the mediator collects changed pixels until
 * ApplyChangePixels ends the cycle.
 */
namespace Client;

/// <summary>Holds three by three tiles of fog open around each of the player's marches and caravans.</summary>
internal sealed class TroopSight(FogSystemMediator fog)
{
    private const float CycleSeconds = 0.3f;

    private readonly Dictionary<long, TroopFogData> m_troops = [];
    private List<(int x, int y)> m_wanted = [], m_previous = [];
    private float m_sinceCycle;

    public void Update()
    {
        if ((m_sinceCycle += Time.Delta) < CycleSeconds)
            return;

        m_sinceCycle = 0;
        (m_previous, m_wanted) = (m_wanted, m_previous);
        m_wanted.Clear();
        if (Proxy<TroopProxy>().GetAllTroopCount() == 0)
            return;

        Proxy<TroopProxy>().GetPlayerArmys().ForEach(Track);
        Proxy<TransportProxy>().GetAllTransportInfos().ForEach(Track);
        foreach (var (x, y) in m_wanted)
        {
            // Track has closed the abandoned tiles of all troops by now, so a tile that one left
            // and another still covers opens again here; m_previous keeps its puff from playing
            // twice.
            if (!FogOfWar.AddTempOpenFog(x, y))
                continue;

            fog.DelayChangePixels(x, y);
            if (!m_previous.Contains((x, y)))
                fog.OpenFogEffect(x, y);
        }

        fog.ApplyChangePixels();
    }

    public void Clear()
    {
        m_wanted.Clear();
        m_troops.Clear();
    }

    private void Track(MovingLandObjData troop)
    {
        var place = troop.gameobject.OrNull()?.Position is { } shown ? new Vector2(shown.X, shown.Z) : troop.GetMovePos();
        if (place == Vector2.Zero)
            return;

        if (!m_troops.TryGetValue(troop.objectId, out var tiles))
            m_troops[troop.objectId] = tiles = new TroopFogData();
        tiles.UpdateTile(fog.Pos2Tile(place.X, place.Y));
        // Pairs compare by list position, so a tile still covered from another position is closed
        // too, and Update opens it again.
        foreach (var (now, last) in tiles.nowTileList.Zip(tiles.lastTileList))
        {
            if (!tiles.IsValidTile(last) || last == now)
                continue;

            FogOfWar.RemoveTempOpenFog(last.x, last.y);
            fog.DelayChangePixels(last.x, last.y);
        }

        m_wanted.AddRange(tiles.nowTileList);
    }
}
