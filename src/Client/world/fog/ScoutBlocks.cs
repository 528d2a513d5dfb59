namespace Client;

/// <summary>The block of fog that each exploring scout works on, highlighted for as long as it does.</summary>
internal sealed class ScoutBlocks(FogSystemMediator fog)
{
    /// <summary>The highlights, by the scout's slot.</summary>
    private readonly Dictionary<int, int> m_shown = [];

    public void Follow(ScoutLandObjData? scout)
    {
        if (scout == null)
            return;

        if (m_shown.Remove(scout.scoutsIndex, out var before))
            fog.RemoveExplorFogFadeGroup(before);
        if (Proxy<ScoutProxy>().GetScoutInfo(scout.scoutsIndex - 1) is not { state: ArmyStatus.DISCOVER }
            || Data.Find<BuildingScoutCampDefine>(scout.Level.Value) is not { } camp)
            return;

        var (x, y) = PosHelper.FogIndexToTile(scout.FogTileIndex);
        m_shown[scout.scoutsIndex] = fog.ShowExplorFogFadeGroup(x, y, camp.scoutview);
    }

    public void Clear() => m_shown.Clear();
}
