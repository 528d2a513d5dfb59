using Protomsg;

namespace Client;

// Action points and the VIP level.
public sealed partial class PlayerProxy
{
    private const int DefaultStatsRow = 1;

    public long ActionPower { get; set; }

    public MsgGS2CLPlayerAPDataNotice ActionPowerInfo { get; set; } = new();

    public long VipPoint { get; set; }

    /// <summary>-1 until the points are known.</summary>
    public long VipLevel
    {
        get;
        set
        {
            if (value == field)
                return;

            field = value;
            Notify(CmdConstant.VipLevelUP, value);
        }
    } = -1;

    public long GetActionPowerUpperLimit() => CoreUtils.dataService.QueryRecord<DefaultStatsDefine>(DefaultStatsRow)?.vitalitylimit ?? 0;

    public void SendGetCurApRequest() => Send(new MsgCL2GSGetCurApRequest());

    public void OnGetCurApReply(MsgCL2GSGetCurApReply reply)
    {
        ActionPowerInfo.LastAddTime = reply.LastAddTime;
        ChangeActionPower(reply.Ap);
    }

    public void UpdateActionPowerInfo(MsgGS2CLPlayerAPDataNotice notice)
    {
        ActionPowerInfo = notice;
        ChangeActionPower(notice.Ap);
        Notify(CmdConstant.ActionPowerInfoChanged, notice);
    }

    public void UpdateVipPoint(long point)
    {
        VipPoint = point;
        VipLevel = VipPointToLevel(point);
        Notify(CmdConstant.VipPointChange);
    }

    public long VipPointToLevel(long vipPoint) => VipRow(vipPoint)?.level ?? 0;

    public VipDefine? GetCurVipInfo() => VipRow(VipPoint);

    /// <summary>A level ends at its points, but for the last.</summary>
    private static VipDefine? VipRow(long points)
    {
        var rows = CoreUtils.dataService.QueryRecords<VipDefine>();
        return rows.Find(row => row.point > points) ?? rows.LastOrDefault();
    }

    private void ChangeActionPower(long points)
    {
        var before = ActionPower;
        ActionPower = points;
        Notify(CmdConstant.ActionPowerChanged, before);
    }
}
