using Protomsg;

namespace Client;

/// <summary>Feeds the malls, and shows why a claim was refused.</summary>
public sealed class RechargeMsgGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(RechargeMsgGlobalMediator);

    private static RechargeProxy Malls => Proxy<RechargeProxy>();

    protected override void Listen()
    {
        On<MsgGS2CLRechargeMallListNotice>(notice => Malls.SetRechargeData(notice));
        On<MsgGS2CLRechargeSuccessNotice>(notice => Malls.SetRechargeData(notice));
        On(CmdConstant.SystemDayTimeChange, () => Malls.OnChangeDay());
        On(CmdConstant.UpdateMainRoleLevel, () => Malls.ResetGrowingRedDotCount());
        On(CmdConstant.NetWorkReconnecting, () => Malls.ClearData());
        On<MsgGS2CLRechargeReceiveRiseReply>(reply => Refused(reply.ErrorCode));
        On<MsgGS2CLRechargeReceiveDailyReply>(reply => Refused(reply.ErrorCode));
        On<MsgGS2CLRechargeReceiveFundReply>(reply => Refused(reply.ErrorCode));
        On<MsgGS2CLRechargeReceiveSupplyReply>(reply => Refused(reply.ErrorCode));
    }
}
