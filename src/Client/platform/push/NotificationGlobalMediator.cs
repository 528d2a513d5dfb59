/*
 * Rebuilds the device's local notifications from scratch at each pause callback, instead of
 * updating single ones. OnRegister hooks up SendAllLocalNotification and OnRemove unhooks it,
 * while InitData supplies the proxy and the group lookup it needs. Each open group is expanded
 * into its types, and Notify picks the sender for each. A Get method then works out a Reminder,
 * and Send hands it to SendLocalNotification, where GetContent fills in the text.
 */
using System.Text.RegularExpressions;
using Protomsg;

namespace Client;

/// <summary>While the game is in the background, has the device remind the player of what finishes or begins meanwhile.</summary>
public sealed partial class NotificationGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(NotificationGlobalMediator);

    private const int m_dailySupportExpiredTime = 7200;
    private const int m_dailySupportExpiredTime2 = 600;
    private const int LongestActivityNotice = 2 * 24 * 3600;

    /// <summary>
    /// Null until InitData has run, which SendAllLocalNotification uses as its test for having a
    /// state to schedule from.
    /// </summary>
    private PlayerProxy? m_playerProxy;
    /// <summary>
    /// Maps a group's id to the ids of its PushMessageData rows, which are also the values of
    /// EnumNotificationType. A group without rows yields an empty sequence, not an exception.
    /// </summary>
    private ILookup<int, int> m_allPushTypes = null!;

    [GeneratedRegex("%s")]
    private static partial Regex Placeholder { get; }

    private static long Now => ServerTimeModule.Instance.GetServerTime();

    private static long SecondsToNextDay => ServerTimeModule.Instance.GetDistanceUTCNextDayTime();

    private string PlayerName => m_playerProxy!.PlayerName;

    /// <summary>The text of a kind with each "%s" filled in turn; one for which no parameter is left stays empty.</summary>
    public static string GetContent(int type, IReadOnlyList<string> param)
    {
        // A type without a row gives an empty text; the caller still passes that on to the device.
        if (CoreUtils.dataService.QueryRecord<PushMessageDataDefine>(type) is not { } row)
            return "";

        var next = 0;
        // next moves on with each match, so "%s: %s" with the single parameter Ann becomes "Ann:
        // ", and surplus parameters are ignored. What the evaluator returns is inserted literally,
        // so a "$1" in a player's name stays as it is.
        return Placeholder.Replace(GetMutilanguageFromPushConfig(row), _ => param.ElementAtOrDefault(next++) ?? "");
    }

    /// <summary>
    /// German and Arabic fall back to English when their text is empty, and a language without an
    /// arm gets English directly. Plain Chinese is treated as simplified.
    /// </summary>
    public static string GetMutilanguageFromPushConfig(PushMessageDataDefine row) => (SystemLanguage)LanguageUtils.GetLanguage() switch
    {
        SystemLanguage.Chinese or SystemLanguage.ChineseSimplified => row.cnMessage,
        SystemLanguage.ChineseTraditional => row.twMessage,
        SystemLanguage.Japanese => row.jaMessage,
        SystemLanguage.German when row.deMessage.Length > 0 => row.deMessage,
        SystemLanguage.Arabic when row.arMessage.Length > 0 => row.arMessage,
        _ => row.enMessage,
    };

    /// <param name="delay">In seconds from now.</param>
    public static void SendLocalNotification(int type, IReadOnlyList<string> param, int delay) =>
        TessivSDK.shareInstance().ShowNotification(type, GetContent(type, param), delay);

    public override void OnRegister()
    {
        base.OnRegister();
        ClientUtils.AddPauseCallback(SendAllLocalNotification);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        // The same method is named here as in OnRegister, which makes the two delegates equal;
        // separate lambdas would not be.
        ClientUtils.RemovePauseCallback(SendAllLocalNotification);
    }

    /// <summary>Cancels every reminder and, unless the game is in front, schedules them anew from the present state.</summary>
    public void SendAllLocalNotification(bool isFocus)
    {
        // Clearing comes before the checks, so returning to the game also removes what was
        // scheduled, and a new round cannot pile up on the last one.
        TessivSDK.shareInstance().ClearAllNotifications();
        if (isFocus || m_playerProxy == null)
            return;

        var openGroups = m_playerProxy.GetOpenPushInfos().Where(group => group.IsOpen);
        // Guarding each type separately lets the remaining types be scheduled when one throws
        // outside its entries, for example while its queue is being fetched.
        foreach (var type in openGroups.SelectMany(group => m_allPushTypes[group.Define.ID]))
            Guarded(() => Notify(type));
    }

    protected override void InitData()
    {
        m_playerProxy = FindProxy<PlayerProxy>();
        InitPushInfo();
    }

    // One entry that fails must not cost the player the reminders after it.
    private static void Guarded(Action schedule)
    {
        // Used at two levels, around a whole type and around each entry within SendEach. The
        // exception ends here, with only its message logged.
        try
        {
            schedule();
        }
        catch (Exception error)
        {
            Log.Error($"推送通知报错！！！！ {error.Message}");
        }
    }

    /// <summary>
    /// ArmyId is looked up as a TroopDefine row for the name; without a row there is no text to
    /// show, so the entry is skipped.
    /// </summary>
    private static Reminder? GetTrainQueueEndTime(TrainWorkInfo work) =>
        CoreUtils.dataService.QueryRecord<TroopDefine>((int)work.ArmyId) is { } troop
            ? new Reminder(work.EndTime - Now, Text(troop.name))
            : null;

    private static void Send(EnumNotificationType type, Reminder? reminder)
    {
        // A build that ended 30 seconds ago has a delay of −30 and is dropped here, so the Get
        // methods need not check for past times themselves.
        if (reminder is { Delay: > 0 and <= int.MaxValue })
            SendLocalNotification((int)type, reminder.Parameters, (int)reminder.Delay);
    }

    private static void SendEach<T>(EnumNotificationType type, IEnumerable<T>? entries, Func<T, Reminder?> describe)
    {
        // The work is done inside the lambda so that describe is guarded as well as Send; calling
        // it outside would let one bad entry end the loop.
        foreach (var entry in entries ?? [])
            Guarded(() => Send(type, describe(entry)));
    }

    private void InitPushInfo() =>
        m_allPushTypes = CoreUtils.dataService.QueryRecords<PushMessageDataDefine>().ToLookup(row => row.group, row => row.ID);

    private void Notify(int type)
    {
        // The cast accepts any int, so a table id that the enum lacks matches no case and is
        // ignored without an error.
        switch ((EnumNotificationType)type)
        {
            case EnumNotificationType.Building:
                SendBuildingNotification();
                break;
            case EnumNotificationType.Train:
                SendTrainNotification();
                break;
            case EnumNotificationType.Tech:
                SendTechNotification();
                break;
            case EnumNotificationType.NewActivity:
                SendActivityNotification();
                break;
            case EnumNotificationType.MaxResource:
                SendReachMaxResourceNotification();
                break;
            case EnumNotificationType.DailySupport:
                SendDailySupportNotification();
                break;
            case EnumNotificationType.DailySupportExpiredSoon:
                SendDailySupportExpiredNotification();
                break;
        }
    }

    private void SendBuildingNotification() =>
        SendEach(EnumNotificationType.Building, m_playerProxy?.GetBuildQueue().Values, GetBuildingQueueEndTime);

    private void SendTrainNotification() =>
        SendEach(EnumNotificationType.Train, m_playerProxy?.GetTrainQueue().Values, GetTrainQueueEndTime);

    private void SendTechNotification() => Send(EnumNotificationType.Tech, GetTechQueueEndTime());

    private void SendActivityNotification() =>
        SendEach(EnumNotificationType.NewActivity, m_playerProxy?.GetActivityTimeInfo().Values, GetActivityEndTime);

    private void SendReachMaxResourceNotification() => Send(EnumNotificationType.MaxResource, GetReachMaxResourcesTime());

    private void SendDailySupportNotification() => Send(EnumNotificationType.DailySupport, GetDailySupportTime());

    private void SendDailySupportExpiredNotification() => Send(EnumNotificationType.DailySupportExpiredSoon, GetDailySupportExpiredTime());

    private Reminder? GetBuildingQueueEndTime(BuildWorkInfo work) =>
        Proxy<CityBuildingProxy>().GetBuildingInfoByindex(work.BuildingId) is { } building
        && Data.Find<CityBuildingDefine>((int)building.type) is { } row
            ? new Reminder(work.EndTime - Now, Text(row.l_nameId))
            : null;

    private Reminder? GetTechQueueEndTime()
    {
        // No research means no reminder; the pattern also covers a null proxy.
        if (m_playerProxy?.GetResearchQueueInfo() is not { technologyType: var technologyType, EndTime: var endTime })
            return null;

        // The table is searched by technology and level 1, so the text names the technology
        // without regard to the level in progress.
        var firstLevel = CoreUtils.dataService.QueryRecords<ScienceDefine>().Find(row => row.id == technologyType && row.lv == 1);
        return firstLevel == null ? null : new Reminder(endTime - Now, Text(firstLevel.name));
    }

    private Reminder? GetActivityEndTime(ActivityTime activity)
    {
        var delay = activity.TimeBegin - Now;
        // The limit is inclusive: a start exactly 172,800 seconds away passes the delay test, one
        // at 172,801 does not.
        if (activity.HideTime >= Now || delay > LongestActivityNotice)
            return null;

        return CoreUtils.dataService.QueryRecord<ActivityDefine>(activity.ActivityId) is { ifShow: not 0 } row
            ? new Reminder(delay, PlayerName, Text(row.l_nameID))
            : null;
    }

    /// <summary>The store that fills first. With the food store full already there is nothing to tell.</summary>
    private Reminder? GetReachMaxResourcesTime()
    {
        var (food, wood, stone, gold) = Proxy<BuildingResourcesProxy>().GetResourceReachMaxTime();
        // Food is appended after the filter, so Min has at least one value even when the other
        // three are 0. Food 4,000, wood 0, stone 2,500 and gold 6,000 give 2,500.
        var delay = new[] { wood, stone, gold }.Where(seconds => seconds != 0).Append(food).Min();
        return new Reminder(delay, PlayerName);
    }

    /// <summary>
    /// Due at the turn of the UTC day, so the delay is simply the time left until then.
    /// </summary>
    private Reminder GetDailySupportTime() => new(SecondsToNextDay, PlayerName);

    private Reminder GetDailySupportExpiredTime()
    {
        var left = SecondsToNextDay;
        // The comparison is strict: at exactly 7,200 seconds left the short lead applies and gives
        // 6,600, where the long one would give 0 and lose the reminder.
        return new Reminder(left - (left > m_dailySupportExpiredTime ? m_dailySupportExpiredTime : m_dailySupportExpiredTime2), PlayerName);
    }

    /// <param name="Delay">In seconds from now. What is not in the future is not scheduled.</param>
    private sealed record Reminder(long Delay, params string[] Parameters);
}
