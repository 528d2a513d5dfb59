namespace Client;

/// <summary>The icon of an alliance's resource point.</summary>
public sealed class TinyHudGuildRssObj : TinyHudIcon
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.CheckToggleResoureces();
}

/// <summary>The icon of an alliance's resource centre.</summary>
public sealed class TinyHudGuildSuperRssObj : TinyHudIcon
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.CheckToggleAlliance();
}
