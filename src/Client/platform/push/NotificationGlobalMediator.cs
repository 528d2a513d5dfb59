using System.Text.RegularExpressions;

namespace Client;

/// <summary>While the game is in the background, has the device remind the player of what finishes or begins meanwhile.</summary>
public sealed partial class NotificationGlobalMediator : GameMediator
{
    public const string NameMediator = nameof(NotificationGlobalMediator);

    private PlayerProxy? m_playerProxy;
    private ILookup<int, int> m_allPushTypes = null!;

    /// <summary>The text of a kind with each "%s" filled in turn; one for which no parameter is left stays empty.</summary>
    public static string GetContent(int type, IReadOnlyList<string> param)
    {
        if (CoreUtils.dataService.QueryRecord<PushMessageDataDefine>(type) is not { } row)
            return "";

        var next = 0;
        return Placeholder.Replace(GetMutilanguageFromPushConfig(row), _ => param.ElementAtOrDefault(next++) ?? "");
    }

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
        ClientUtils.RemovePauseCallback(SendAllLocalNotification);
    }

    /// <summary>Cancels every reminder and, unless the game is in front, schedules them anew from the present state.</summary>
    public void SendAllLocalNotification(bool isFocus)
    {
        TessivSDK.shareInstance().ClearAllNotifications();
        if (isFocus || m_playerProxy == null)
            return;

        var openGroups = m_playerProxy.GetOpenPushInfos().Where(group => group.IsOpen);
        foreach (var type in openGroups.SelectMany(group => m_allPushTypes[group.Define.ID]))
            Guarded(() => Notify(type));
    }

    protected override void InitData()
    {
        m_playerProxy = FindProxy<PlayerProxy>();
        InitPushInfo();
    }

    [GeneratedRegex("%s")]
    private static partial Regex Placeholder { get; }

    // One entry that fails must not cost the player the reminders after it.
    private static void Guarded(Action schedule)
    {
        try
        {
            schedule();
        }
        catch (Exception error)
        {
            CoreUtils.logService?.Error("推送通知报错！！！！ {0}", error.Message);
        }
    }

    private void InitPushInfo() =>
        m_allPushTypes = CoreUtils.dataService.QueryRecords<PushMessageDataDefine>().ToLookup(row => row.group, row => row.ID);
}
