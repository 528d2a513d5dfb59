namespace Server;

/// <summary>What a client asks about its alliance as it enters. The world has no alliances yet.</summary>
internal static class AllianceHandlers
{
    [Handler]
    public static void BaseInfo(Turn turn, MsgCL2GSGuildBaseInfoRequest request, MsgGS2CLGuildBaseInfoReply reply) =>
        reply.Info = new PlayerGuildInfo { PlayerId = (ulong)turn.Player.Id };
}
