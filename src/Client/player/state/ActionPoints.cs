using Protomsg;

namespace Client;

/// <summary>The player's action points, which come back with time, up to a limit.</summary>
internal sealed class ActionPoints
{
    private const int DefaultStatsRow = 1;

    public long Points { get; set; }

    public MsgGS2CLPlayerAPDataNotice Info { get; set; } = new();

    public static long Limit => (Data.Find<DefaultStatsDefine>(DefaultStatsRow)?.vitalitylimit ?? 0)
        + (long)(FindProxy<PlayerAttributeProxy>()?.GetCityAttribute(PlayerExtendAttribute.KExtendAttrkIncRateApLimit).value ?? 0);

    /// <summary>The day's free portion has not been taken, and all of it would fit.</summary>
    public bool HasFreePortion => Info.DailyRecvApCount == 0
        && Data.Find<ItemDefine>(Data.Config.vitalitytecoveryitem)?.data1 is [var portion, ..] && Points + portion < Limit;

    /// <summary>The points that have come back since the server last told of them.</summary>
    private long Regrown => Math.Clamp(
        (ServerNow - Info.LastAddTime) / Math.Max(1, Data.Config.vitalityRecoveryTime / 1000), 0, Math.Max(0, Limit - Points));

    /// <summary>Not while the game is being entered again: that tells them too, and the server hears nothing else before.</summary>
    public static void Ask()
    {
        if (Proxy<NetProxy>().GetLoginState() == LoginState.GameServerOK)
            Send(new MsgCL2GSGetCurApRequest());
    }

    public void Take(MsgCL2GSGetCurApReply reply)
    {
        var regrown = Regrown;
        Info.LastAddTime = reply.LastAddTime;
        Change(reply.Ap, regrown);
    }

    public void Take(MsgGS2CLPlayerAPDataNotice notice)
    {
        var regrown = Regrown;
        Info = notice;
        Change(notice.Ap, regrown);
        Notify(CmdConstant.ActionPowerInfoChanged, notice);
    }

    public void Take(long points) => Change(points, Regrown);

    private void Change(long points, long regrown)
    {
        // They belong to what has been spent. Without a loss the clocks may just differ by a moment.
        var before = points < Points ? Points + regrown : Points;
        Points = points;
        Notify(CmdConstant.ActionPowerChanged, before);
    }
}
