namespace Client;

/// <summary>The icon of an alliance's fortress: blue for the player's alliance, else red.</summary>
public sealed class TinyHudGuildBuildObj : TinyHudIcon
{
    public override bool CheckView(LodPopDataContent data) => TinyHudHelper.CheckToggleAlliance();

    protected override void OnRefreshView(LodPopDataContent data) =>
        Tint(data.guildId == Proxy<PlayerProxy>().GuildId ? RS.LodGuildBuildMine : RS.LodGuildBuildAlly);
}
