/*
 * Connects caravan notices, replies and map events to the caravan data, the tips and
 * TransportProxy. Listen binds the handlers; command notices change the map object itself, while
 * removals and reconnects prune the proxy's list.
 */
using Protomsg;

namespace Client;

/// <summary>Applies what the server says about caravans.</summary>
public sealed class TransportMsgGlobalMediator : GameMediator
{
    /// <summary>The target of a caravan is not, or no longer, in the alliance.</summary>
    public static void TellNoAlly() => Tip.CreateTip(732019, Tip.TipStyle.Middle).Show();

    protected override void Listen()
    {
        On<MsgGS2CLTransportCommandUpdateNotice>(OnCommand);
        On<MsgGS2CLTransportArriveNotice>(_ => Tip.CreateTip(184035).Show());
        On<MsgGS2CLTransportMoveBackNotice>(_ => Tip.CreateTip(184034).Show());
        On<MsgGS2CLTransportReply>(OnReply);
        On(CmdConstant.LandObjRemove, OnObjectsRemoved);
        On(CmdConstant.NetWorkReconnecting, () => Proxy<TransportProxy>().ForgetLostTransports());
    }

    private static void OnCommand(MsgGS2CLTransportCommandUpdateNotice notice)
    {
        // A notice for a caravan that is not on the map is dropped, not kept for later.
        if (TroopHelp.GetTransportLandObjData((long)notice.EntityId) is not { } transport)
            return;

        // A notice may carry no command; the speed below is applied either way.
        if (notice.Command != null)
            transport.Set(notice.Command);
        transport.Set(new MoveSpeedData { MoveSpeed = notice.Speed });
    }

    // The window that sends a caravan closes without waiting for the answer.
    private static void OnReply(MsgGS2CLTransportReply reply)
    {
        // Set before the switch and taken back in the default case, so only the codes answered
        // with a tip here stay handled.
        reply.IsHandled = true;
        switch ((ErrorCode)reply.ErrorCode)
        {
            case ErrorCode.KEctransportTargetNoBuild:
                Tip.CreateTip(184033).Show();
                break;
            case ErrorCode.KEcGuildMemberAlreadyNotInGuild or ErrorCode.KEcguildNotInSameGuild:
                TellNoAlly();
                break;
            default:
                reply.IsHandled = false;
                break;
        }
    }

    private static void OnObjectsRemoved(IEnumerable<LandObjDataBase> removed)
    {
        // Removing a caravan that the proxy doesn't list does nothing and sends no notification.
        foreach (var transport in removed.OfType<TransportLandObjData>())
            Proxy<TransportProxy>().RemoveTransport(transport);
    }
}
