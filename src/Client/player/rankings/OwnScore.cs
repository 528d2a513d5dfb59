/*
 * Picks the number shown as the player's own score on a ranking, replacing the server's count with
 * the value held by PlayerProxy or AllianceProxy where the board's type has one.
 */
using Protomsg;
using static Protomsg.CommonRankBoardType;

namespace Client;

/// <summary>What a board shows as the player's own score, where the client knows it better than the board's last count.</summary>
internal static class OwnScore
{
    /// <summary>
    /// Types not listed keep the counted score, and so do the alliance power and territory boards
    /// while GetGuild gives null. The alliance kill board has no such fallback.
    /// </summary>
    public static ulong Of(int rankingId, ulong counted)
    {
        var (player, alliance) = (Proxy<PlayerProxy>(), Proxy<AllianceProxy>());
        return (CommonRankBoardType)rankingId switch
        {
            KCommonRankBoardTypeGuildBattlePower => alliance.GetGuild()?.Power ?? counted,
            KCommonRankBoardTypeGuildKillCount => alliance.GetGuildTotalKillCount(),
            KCommonRankBoardTypeGuildFlagCount => alliance.GetGuild()?.Territory ?? counted,
            KCommonRankBoardTypePlayerBattlePower or KCommonRankBoardTypeGuildPlayerBattlePower => (ulong)player.Power,
            KCommonRankBoardTypePlayerKillCount or KCommonRankBoardTypeGuildPlayerKillCount => (ulong)player.KillCount,
            KCommonRankBoardTypePlayerCastle => (ulong)player.Level,
            KCommonRankBoardTypePlayerCollectResource => (ulong)player.CollectionCount,
            KCommonRankBoardTypeGuildHelp => (ulong)player.HelpCount,
            _ => counted,
        };
    }
}
