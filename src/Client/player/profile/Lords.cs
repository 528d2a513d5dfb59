/*
 * Builds a PlayerLordInfo from local data: Own reads the player and alliance proxies, Of reads a
 * city on the map. The windows can then draw either one like a record sent by the server. Each
 * call makes a new record, a snapshot that has to be built again to show later changes.
 */
using Protomsg;

namespace Client;

/// <summary>Puts the player and the owners of cities into the server's record of a lord, so that windows show one kind of thing.</summary>
internal static class Lords
{
    private const int CopiedText = 100706;

    /// <summary>
    /// Without an alliance GuildName is set to "", because the card compares it with "" to choose
    /// between its two alliance texts.
    /// </summary>
    public static PlayerLordInfo Own()
    {
        var (player, alliance) = (Proxy<PlayerProxy>(), Proxy<AllianceProxy>());
        return new PlayerLordInfo
        {
            PlayerId = (ulong)player.Rid,
            Name = player.PlayerName,
            Head = player.GetHeadIcon(),
            CampId = (uint)player.Country,
            Power = (ulong)player.Power,
            KillCount = (ulong)player.KillCount,
            GuildId = (ulong)alliance.GetGuildId(),
            GuildName = alliance.HasJoinGuild() ? alliance.GetGuildName() : "",
            GuildShortName = alliance.GetGuildShortName(),
            ScoutCount = (ulong)player.ScoutCount,
            CollectionCount = (ulong)player.CollectionCount,
            ResHelpCount = (ulong)player.ResHelpCount,
            HelpCount = (ulong)player.HelpCount,
        };
    }

    /// <summary>
    /// The counts for scouting, gathering and help keep their defaults here, as nothing of the city
    /// is copied to them.
    /// </summary>
    public static PlayerLordInfo Of(CastleLandObjData city) => new()
    {
        PlayerId = (ulong)city.playerRid,
        Name = city.playerName,
        Head = ClientUtils.GetHeadIconStr(city.headId, city.headFrameID),
        CampId = (uint)city.cityCountry,
        Power = (ulong)city.battlePower,
        KillCount = (ulong)city.killCount,
        GuildId = (ulong)city.guildId,
        GuildName = city.guildFullName,
        GuildShortName = city.guildAbbName,
    };

    public static void CopyName(string name)
    {
        Device.Clipboard = name;
        Tip.CreateTip(CopiedText).Show();
    }
}
