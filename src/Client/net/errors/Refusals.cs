using Google.Protobuf;
using Protocol;
using Protomsg;

namespace Client;

/// <summary>Tells the player of every request that the server has refused, whoever has sent it.</summary>
internal static class Refusals
{
    private static readonly HashSet<Type> s_silent =
    [
        // The login has messages of its own.
        typeof(MsgLS2CLLoginReply), typeof(MsgGS2CLLoginReply), typeof(MsgGS2CLEnterGameReply),

        // The window marks what has been typed, or the command, as wrong.
        typeof(MsgCL2GSGuildNameCheckReply), typeof(MsgGS2CLMailPlayerIsInvalReply), typeof(MsgGS2CLPMCommandReply),

        // The game asks by itself, and will again. No player waits for the answer.
        typeof(MsgGS2CLClientLogInfoReply), typeof(MsgGS2CLViewMapReply), typeof(MsgGS2CLQueryKingdomPlayerCityInfoReply),
        typeof(MsgGS2CLGuildAssistListReply), typeof(MsgGS2CLGuildBuildingListReply), typeof(MsgGS2CLSetGuildWarStatusReply),
        typeof(MsgGS2CLReadMaxMsgIdReply), typeof(MsgGS2CLClearNoticCountReply), typeof(MsgCL2GSGuideRecordReply),
        typeof(MsgGS2CLRechargeTimeLimitExpiredReply),
    ];

    /// <summary>For a message that all its listeners have heard.</summary>
    public static void Tell(IMessage message)
    {
        if (message is IReply { ErrorCode: not 0, IsHandled: false } reply && !s_silent.Contains(reply.GetType()))
            ErrorCodeHelper.BCErrorCodeTip(reply.ErrorCode);
    }
}
