namespace Client;

/// <summary>The features that open with a level of the town hall: rows of <see cref="SystemOpenDefine"/>.</summary>
public enum EnumSystemOpen
{
    captain = 10000,
    alliance,
    bag,
    war,
    mail,
    war_expedition,
    war_egypt,
    war_sunset,
    war_lostcanyon,
    war_osiris,
    rank = 20001,
    charge_pop = 30001,
    guild_msg = 40001,
    guild_mail,
    research = 50012,
}

/// <summary>Whether a feature is open to the player. What has been found open stays so until the next reload.</summary>
public static class SystemOpen
{
    public static HashSet<int> AlreadyAchieve { get; } = [];

    /// <summary>A feature without a row is open.</summary>
    /// <param name="systemID">Its row.</param>
    /// <param name="autoPopTip">Whether a closed feature tells the player which level opens it.</param>
    public static bool IsSystemOpen(int systemID, bool autoPopTip = true)
    {
        if (Data.Find<SystemOpenDefine>(systemID) is not { } row)
        {
            Log.Warning($"SystemID不存在 ：{systemID}");
            return true;
        }

        if (IsAchieveOpenLv(row.openLv))
            AlreadyAchieve.Add(systemID);

        var isOpen = AlreadyAchieve.Contains(systemID);
        if (!isOpen && autoPopTip)
            Tip.CreateTip(Text(row.l_promptID, row.openLv), Tip.TipStyle.Middle).Show();
        return isOpen;
    }

    public static bool IsSystemOpen(EnumSystemOpen systemID, bool autoPopTip = true) => IsSystemOpen((int)systemID, autoPopTip);

    public static bool IsSystemClose(int systemID, bool autoPopTip = true) => !IsSystemOpen(systemID, autoPopTip);

    public static bool IsSystemClose(EnumSystemOpen systemID, bool autoPopTip = true) => !IsSystemOpen(systemID, autoPopTip);

    public static bool IsAchieveOpenLv(int value) => value < 1 || FindProxy<PlayerProxy>()?.Level >= value;

    public static bool IsAchieveOpenTask(int value) =>
        value <= 0 || (FindProxy<TaskProxy>() is { } tasks && !(tasks.MainTask?.taskID <= value));

    public static bool IsAchieveOpenSuccess(int value) => value < 1;

    public static void ClearData() => AlreadyAchieve.Clear();
}
