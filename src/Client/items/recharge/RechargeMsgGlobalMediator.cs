/*
 * Turns recharge messages from the server and a few local commands into calls on RechargeProxy,
 * and keeps no state of its own.
 */
using Protomsg;

namespace Client;

/// <summary>Feeds the malls.</summary>
public sealed class RechargeMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(RechargeMsgGlobalMediator);

    private static RechargeProxy Malls => Proxy<RechargeProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLRechargeMallListNotice>(notice => Malls.SetRechargeData(notice));
        On<MsgGS2CLRechargeSuccessNotice>(notice => Malls.SetRechargeData(notice));
        On<MsgGS2CLRechargeReceiveDailyReply>(reply =>
        {
            // A reply with an error leaves the recorded day untouched, so the free box keeps its
            // state and its red dot.
            if (reply.ErrorCode == 0)
                Malls.DailyPackageIsReceived();
        });
        On(CmdConstant.SystemDayTimeChange, () => Malls.OnChangeDay());
        On(CmdConstant.UpdateMainRoleLevel, () => Malls.ResetGrowingRedDotCount());
        On(CmdConstant.NetWorkReconnecting, () => Malls.ClearData());
    }
}
