using Protomsg;

namespace Client;

// Action points.
public sealed partial class PlayerProxy
{
    private const int DefaultStatsRow = 1;

    public long ActionPower { get; set; }

    public MsgGS2CLPlayerAPDataNotice ActionPowerInfo { get; set; } = new();

    public long GetActionPowerUpperLimit() => (Data.Find<DefaultStatsDefine>(DefaultStatsRow)?.vitalitylimit ?? 0)
        + (long)(FindProxy<PlayerAttributeProxy>()?.GetCityAttribute(PlayerExtendAttribute.KExtendAttrkIncRateApLimit).value ?? 0);

    /// <summary>The day's free portion has not been taken, and all of it would fit.</summary>
    public bool IsShowActionPowerRedPoint() => ActionPowerInfo.DailyRecvApCount == 0
        && Data.Find<ItemDefine>(Data.Config.vitalitytecoveryitem)?.data1 is [var portion, ..]
        && ActionPower + portion < GetActionPowerUpperLimit();

    public int GetReceiveActionPowerMaxTimes() => Data.Config.vitalityrecoveryreceivetimes;

    public void SendActionPowerExchang() => Send(new MsgCL2GSGemToApRequest());

    public void OnActionPointExchange(MsgGS2CLGemToApReply reply) => Notify(CmdConstant.ActionPowerExchangeResponse, reply);

    public void SendMsgCL2GSRecvApRequest() => Send(new MsgCL2GSRecvApRequest());

    public void OnRecvApReply(MsgCL2GSRecvApReply reply) => Notify(CmdConstant.ActionPowerRecvApReply, reply);

    public void SendGetCurApRequest() => Send(new MsgCL2GSGetCurApRequest());

    public void OnGetCurApReply(MsgCL2GSGetCurApReply reply)
    {
        var regrown = CountRegrownActionPower();
        ActionPowerInfo.LastAddTime = reply.LastAddTime;
        ChangeActionPower(reply.Ap, regrown);
    }

    public void UpdateActionPowerInfo(MsgGS2CLPlayerAPDataNotice notice)
    {
        var regrown = CountRegrownActionPower();
        ActionPowerInfo = notice;
        ChangeActionPower(notice.Ap, regrown);
        Notify(CmdConstant.ActionPowerInfoChanged, notice);
    }

    /// <summary>The points that have come back since the server last told of them.</summary>
    private long CountRegrownActionPower() => Math.Clamp(
        (ServerNow - ActionPowerInfo.LastAddTime) / Math.Max(1, Data.Config.vitalityRecoveryTime / 1000),
        0, Math.Max(0, GetActionPowerUpperLimit() - ActionPower));

    private void ChangeActionPower(long points, long regrown)
    {
        // They belong to what has been spent. Without a loss the clocks may just differ by a moment.
        var before = points < ActionPower ? ActionPower + regrown : ActionPower;
        ActionPower = points;
        Notify(CmdConstant.ActionPowerChanged, before);
    }
}
