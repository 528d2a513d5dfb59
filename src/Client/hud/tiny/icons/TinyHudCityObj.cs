namespace Client;

/// <summary>The icon of a city. From afar only the player's own stays, and those of allies.</summary>
public sealed class TinyHudCityObj : TinyHudIcon
{
    private readonly IconEffect m_beacon = new();

    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.IsPlayer(data.cityRid)
        || (IsAllied(data) ? TinyHudHelper.CheckToggleAlliance() : TinyHudHelper.Level < MapViewLevel.Strategic);

    public override void DisposeView()
    {
        m_beacon.Destroy();
        base.DisposeView();
    }

    protected override void OnRefreshView(LodPopDataContent data)
    {
        var isOwn = TinyHudHelper.IsPlayer(data.cityRid);
        StandOut(isOwn || IsAllied(data));
        Tint(TinyHudHelper.Levels.GetCityColor(data.cityRid, data.guildId));
        m_beacon.Show(obj, RS.MyCity, isOwn && TinyHudHelper.Level is MapViewLevel.TacticsToStrategy_1 or MapViewLevel.TacticsToStrategy_2);
    }

    /// <summary>Those without an alliance count as one.</summary>
    private static bool IsAllied(LodPopDataContent data) => data.guildId == Proxy<AllianceProxy>().GetGuildId();
}
