/*
 * Derives the VIP level from the points and answers whether today's boxes and store visit are
 * done. Points enter through UpdateVipPoint, which sets the level through VipRules; the VipLevel
 * setter announces only a real change. The box state is the last VipInfo notice, and the store
 * visit is kept in the preferences for each role.
 */
using Protomsg;

namespace Client;

// The VIP level, which follows from the points, and the boxes that come with it.
public sealed partial class PlayerProxy
{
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
            // Sent for every change, so also for a fall and for the first level after -1.
            Notify(CmdConstant.VipLevelUP, value);
        }
    } = -1;

    public MsgGS2CLVipInfoNotice VipInfo { get; set; } = new();

    private string StoreVisitKey => $"ShowVipStoreBubble{Rid}";

    public long GetVipLevel() => VipLevel;

    public void UpdateVipPoint(long point)
    {
        // Stored before the level, whose setter notifies at once; a listener that calls
        // GetCurVipInfo then gets the row for the new points.
        VipPoint = point;
        VipLevel = VipPointToLevel(point);
        Notify(CmdConstant.VipPointChange);
    }

    public long VipPointToLevel(long vipPoint) => VipRules.LevelOf(Data, vipPoint);

    public VipDefine? GetCurVipInfo() => VipRules.RowOf(Data, VipPoint);

    /// <summary>
    /// The largest possible number of points selects the top row; -1 means that no row was found.
    /// </summary>
    public int GetMaxVipLevel() => VipRules.RowOf(Data, long.MaxValue)?.level ?? -1;

    /// <param name="continuousLoginDay">Below 0 for the player's own.</param>
    public VipDayPointDefine? GetVipDayPointInfo(long continuousLoginDay = -1)
    {
        var row = VipRules.DailyPoints(Data, continuousLoginDay < 0 ? VipInfo.LoginDays : continuousLoginDay);
        if (row == null)
            Log.Error("Vip=====配置表s_VipDayPoint未配置数据");
        return row;
    }

    public SprotoType.VipStore? GetVIPStoreInfo(int id) => CurrentRoleInfo.vipStore.GetValueOrDefault(id);

    /// <summary>The market calls to the VIP store once a day.</summary>
    public bool IsShowVipStorePop() => VipLevel >= RS.VipStoreMinimumOpenLv && !IsToday(Preferences.GetInt(StoreVisitKey));

    public void SetShowVipStorePop()
    {
        Preferences.SetInt(StoreVisitKey, (int)ServerNow);
        Notify(CmdConstant.VipStoreShowBubbleChange);
    }

    public bool IsReceivedVipDailyBox() => IsToday((long)VipInfo.DailyReceiveTime);

    public bool IsReceivedVipReceivePrivilegeBox() => IsToday((long)VipInfo.PrivilegeReceiveTime);

    public bool IsVipSpecialBoxBought(int vipLevel) => VipInfo.AlreadyBuyLevel.Contains((uint)vipLevel);

    public void UpdateVipInfoNotice(MsgGS2CLVipInfoNotice info)
    {
        // The old notice is kept for comparison and the new one stored first, so listeners read
        // new data. The first notice is compared with an empty one.
        var before = VipInfo;
        VipInfo = info;
        if (info.DailyReceiveTime != before.DailyReceiveTime)
            Notify(CmdConstant.VipDailyPointFlagChange);
        if (info.PrivilegeReceiveTime != before.PrivilegeReceiveTime)
            Notify(CmdConstant.VipFreeBoxFlagChange);
        if (!info.AlreadyBuyLevel.Equals(before.AlreadyBuyLevel))
            Notify(CmdConstant.VipSpecialBoxChange);
        if (info.LoginDays != before.LoginDays)
            Notify(CmdConstant.ContinueLoginDayChange);
    }

    /// <summary>
    /// Days are whole blocks of 86,400 server seconds. At 172,900, which is day 2, a time of
    /// 172,800 counts as today and 172,799 does not. 0 means that it never happened, and a time on
    /// a later day still counts.
    /// </summary>
    private static bool IsToday(long time) => time > 0 && time / TimeSpan.SecondsPerDay >= ServerNow / TimeSpan.SecondsPerDay;
}
