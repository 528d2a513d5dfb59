namespace Client;

/// <summary>The icon of an alliance's resource point.</summary>
public sealed class TinyHudGuildRssObj : TinyHudIcon
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.CheckToggleResoureces();

    protected override void OnRefreshView(LodPopDataContent data) => StandOut(true);
}

/// <summary>The icon of an alliance's resource centre.</summary>
public sealed class TinyHudGuildSuperRssObj : TinyHudIcon
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.CheckToggleAlliance();

    protected override void OnRefreshView(LodPopDataContent data) => StandOut(TinyHudHelper.Level > MapViewLevel.TacticsToStrategy_2);
}
