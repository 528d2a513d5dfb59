using Protomsg;

namespace Client;

/// <summary>The player's VIP level, which follows from the points, and the boxes that come with it.</summary>
internal sealed class VipState
{
    private const string StoreVisitKey = "ShowVipStoreBubble";

    public long Points { get; set; }

    /// <summary>-1 until the points are known.</summary>
    public long Level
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

    public MsgGS2CLVipInfoNotice Info { get; set; } = new();

    public bool HasTakenDailyBox => IsToday((long)Info.DailyReceiveTime);

    /// <summary>Also where the level has none.</summary>
    public bool HasTakenFreeBox => IsToday((long)Info.PrivilegeReceiveTime) || VipRules.RowOf(Data, Points)?.freeBox == 0;

    private static string StoreKey => StoreVisitKey + Proxy<PlayerProxy>().StoredName;

    /// <summary>The market calls to the VIP store once a day.</summary>
    public bool CallsToStore() => Level >= RS.VipStoreMinimumOpenLv && !IsToday(Preferences.GetInt(StoreKey));

    public void RememberStoreVisit()
    {
        Preferences.SetInt(StoreKey, (int)ServerNow);
        Notify(CmdConstant.VipStoreShowBubbleChange);
    }

    public void SetPoints(long points)
    {
        Points = points;
        Level = VipRules.LevelOf(Data, points);
        Notify(CmdConstant.VipPointChange);
    }

    /// <param name="loginDays">Below 0 for the player's own.</param>
    public VipDayPointDefine? DailyPoints(long loginDays)
    {
        var row = VipRules.DailyPoints(Data, loginDays < 0 ? Info.LoginDays : loginDays);
        if (row == null)
            Log.Error("Vip=====配置表s_VipDayPoint未配置数据");
        return row;
    }

    public void Take(MsgGS2CLVipInfoNotice info)
    {
        var before = Info;
        Info = info;
        if (info.DailyReceiveTime != before.DailyReceiveTime)
            Notify(CmdConstant.VipDailyPointFlagChange);
        if (info.PrivilegeReceiveTime != before.PrivilegeReceiveTime)
            Notify(CmdConstant.VipFreeBoxFlagChange);
        if (!info.AlreadyBuyLevel.Equals(before.AlreadyBuyLevel))
            Notify(CmdConstant.VipSpecialBoxChange);
        if (info.LoginDays != before.LoginDays)
            Notify(CmdConstant.ContinueLoginDayChange);
    }

    private static bool IsToday(long time) => time > 0 && time / TimeSpan.SecondsPerDay >= ServerNow / TimeSpan.SecondsPerDay;
}
