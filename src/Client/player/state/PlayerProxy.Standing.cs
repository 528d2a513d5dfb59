/*
 * Gathers the figures by which the player is compared with others. Power by source is asked of the
 * proxies that own it, while kills and battle statistics are requested from the server and their
 * replies passed on as notices without being stored. For a board, GetCurSelfRankingScore prefers
 * the client's own value and falls back to the given score for unlisted boards, and for alliance
 * power and territory when there is no alliance.
 */
using Protomsg;
using static Protomsg.CommonRankBoardType;

namespace Client;

// How the player compares: power by its sources, kills, statistics, boards and the kingdom's monuments.
public sealed partial class PlayerProxy
{
    private readonly List<MileStonePlayerRewardInfo> m_monumentInfos = [];

    public long BuildPower() => Proxy<CityBuildingProxy>().BuildPower();

    public long TechnologyPower() => Proxy<ResearchProxy>().GetTechnologyPower();

    public long ArmyPower() => Proxy<SoldierProxy>().GetTroopsTotalPower();

    public long HeroPower() => Proxy<HeroProxy>().GetHeroTotalPower();

    /// <summary>
    /// The answer comes back through UpdateKillReplyInfo, so a caller has to listen for
    /// ResponseKillCountInfo.
    /// </summary>
    public void QueryKillCountInfo(long playerId) => Send(new MsgCL2GSKillRequest { PlayerId = (ulong)playerId });

    public void UpdateKillReplyInfo(MsgGS2CLKillReply reply) => Notify(CmdConstant.ResponseKillCountInfo, reply);

    public void QueryBattleStatisticsInfo(long playerId) => Send(new MsgCL2GSBattleStatisticsRequest { PlayerId = (ulong)playerId });

    public void UpdateBattleStatisticsInfo(MsgGS2CLBattleStatisticsReply reply) => Notify(CmdConstant.ResponseBattleStatisticsInfo, reply);

    /// <summary>What a board shows as the player's own score, where the client knows it better than the board's last count.</summary>
    public ulong GetCurSelfRankingScore(int rankingId, ulong score) => (CommonRankBoardType)rankingId switch
    {
        KCommonRankBoardTypeGuildBattlePower => Proxy<AllianceProxy>().GetGuild()?.Power ?? score,
        KCommonRankBoardTypeGuildKillCount => Proxy<AllianceProxy>().GetGuildTotalKillCount(),
        KCommonRankBoardTypeGuildFlagCount => Proxy<AllianceProxy>().GetGuild()?.Territory ?? score,
        KCommonRankBoardTypePlayerBattlePower or KCommonRankBoardTypeGuildPlayerBattlePower => (ulong)Power,
        KCommonRankBoardTypePlayerKillCount or KCommonRankBoardTypeGuildPlayerKillCount => (ulong)KillCount,
        KCommonRankBoardTypePlayerCastle => (ulong)Level,
        KCommonRankBoardTypePlayerCollectResource => (ulong)CollectionCount,
        KCommonRankBoardTypeGuildHelp => (ulong)HelpCount,
        _ => score,
    };

    /// <summary>
    /// Hands out the list itself, which UpdateMonumentInfos refills in place; a caller that keeps
    /// it sees later changes.
    /// </summary>
    public List<MileStonePlayerRewardInfo> GetMonumentInfos() => m_monumentInfos;

    public void UpdateMonumentInfos(IEnumerable<MileStonePlayerRewardInfo> list)
    {
        // The list passed in must not be the one from GetMonumentInfos, as it would be emptied
        // here before it is copied.
        m_monumentInfos.Clear();
        m_monumentInfos.AddRange(list);
    }

    public void SendMonumentInfo() => Send(new MsgCL2GSMileStoneInfoRequest());

    public void SendMonumentGetReward(int id) => Send(new MsgCL2GSMileStoneGetRewardRequest { MileStoneId = (uint)id });

    public void SendMonumentRankList(int id) => Send(new MsgCL2GSMileStoneRankListRequest { MileStoneId = (uint)id });
}
