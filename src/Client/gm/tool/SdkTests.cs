/*
 * Sends fixed requests to the platform's services, mostly through callbacks: a method starts a
 * request and returns, and its answer is handled later in the lambda. Agreements and UserId are
 * looked up anew at each use, so they follow the session of that moment. Where an answer carries
 * an error, that is tested before the rest of the answer is used. Consent to terminate, an opinion
 * on the app and the unread mark are passed on to TessivSDKMainUI.
 */
using static Client.DemoKit;

namespace Client;

/// <summary>Tries the platform's services with fixed data. What comes of it is logged or told in a toast.</summary>
internal static class SdkTests
{
    private static TessivAgreementSigning Agreements => TessivSDK.shareInstance().getAgreementSigning();

    private static string UserId => TessivSession.currentSession.getTessivId();

    /// <summary>The log takes what a crash-reporting service would.</summary>
    public static void ReportCrash()
    {
        Log.Info("Crash");
        CoreUtils.LogCaught(new InvalidOperationException("crash exception"));
    }

    /// <summary>The answer comes on a thread of the platform's.</summary>
    public static void AskPermission()
    {
        Log.Warning("需要获取读卡权限");
        Permissions.requestPermissions(["android.permission.READ_EXTERNAL_STORAGE"], (_, _, results) => MainThread.Post(() =>
        {
            // Android reports a granted permission as 0, and one permission was asked for, so the
            // first result decides. A refusal such as [-1], or the empty list of a cancelled
            // request, leads to the settings instead.
            if (results is [0, ..])
                Log.Info("获取权限成功");
            else
                Permissions.GotoSetting("\"External Storage Read\" is required. Please grant it in \"application information > permission\"");
        }));
    }

    public static void ListAgreements() => Agreements.requestAssignedAgreements((error, assigned) =>
    {
        if (!error.isNone())
        {
            Log.Info($"{error}");
            return;
        }

        assigned.getAgreements().ForEach(agreement => Log.Info($"{agreement}"));
        Toast(string.Concat(assigned.getAgreements()));
    });

    public static void TerminateAgreements() => Agreements.termination().requestAssignedAgreements((error, file, alert) =>
    {
        if (!error.isNone())
        {
            Log.Info($"{error}");
            return;
        }

        // Who has signed nothing has nothing to terminate.
        if (alert.isNull())
            return;

        file.getAgreements().ForEach(agreement => Log.Info($"{agreement}"));
        // Termination waits for the player's answer in this box. Dismissing it leaves the
        // agreements as they are.
        Utils.ShowMsgBox(
            alert.getLocalizedCaption(), alert.getLocalizedTitle(), alert.getLocalizedActionTerminate(), alert.getLocalizedActionDismiss(),
            isTerminated =>
            {
                if (isTerminated)
                    TessivSDKMainUI.Terminate();
            });
    });

    /// <summary>Opens the page for one of the addresses that the platform gives out.</summary>
    public static void OpenPage(Action<Action<TessivException, string>> ask) => ask((error, url) =>
    {
        // The caller passes the platform method that fetches an address, and this lambda is what
        // that method calls back. On an error no page opens and nothing is logged.
        if (error.isNone())
            Utils.OpenBrowser(url);
    });

    /// <summary>
    /// The data at the end is JSON escaped for a query: %22 is a quotation mark and %20 a space, so
    /// it reads {"test": 1, "id": 1236}. Unescaped, those characters would not be valid in the
    /// address.
    /// </summary>
    public static void TestPush() => Utils.OpenBrowser(StandInUrls.Page(
        $"api/send_msg.php?g_id={TessivSDK.shareInstance().getGameId()}&m_push_type=2&m_tessivid_file={UserId}&m_time_to_send=0&m_display=0"
        + "&m_by_timezone=0&m_msg=test5&m_data={%22test%22:%201,%20%22id%22:%201236}"));

    public static void Translate()
    {
        const int ByName = 1;

        Log.Info("onTranslate");
        List<TessivTranslationNamedSource> sources = [new("hellow", "我是谁"), new("name", "中国人")];
        new TessivTranslator(TessivLanguage.Zh_CN, TessivLanguage.En).translateNamedTexts(
            sources,
            translations =>
            {
                // The results are looked up by the names given in the sources, which makes sense
                // just for an answer of the named type. An answer of another type is dropped
                // without a log line.
                if (translations.getType() == ByName)
                    sources.ForEach(source => Log.Info($"{translations.getByName(source.getName())}"));
            },
            null);
    }

    public static void Complain() => TessivSDKMainUI.Complain(GameSettings.Current.TestPlayerId, ".-_~我test report");

    /// <summary>
    /// One of four callbacks tells the outcome: rating is closed, an error, the minimized form,
    /// which goes straight on to goRating, or the standard form, which first asks the player's
    /// opinion.
    /// </summary>
    public static void RequestRating() => TessivSDK.shareInstance().getAppRating().requestReview(
        _ => Toast("评星关闭状态（通知运营打开）"),
        error => Log.Info($"OnError:{error}"),
        minimized =>
        {
            Log.Info("OnMinimizedAppRating");
            minimized.goRating(error => Log.Info($"{error}"));
        },
        rating =>
        {
            TessivSDKMainUI.AskOpinion(rating);
            Log.Info("OnStarndardAppRating");
        });

    /// <summary>Shows the entrance of the community as the portal wants it: hidden, plain, or red while there is news.</summary>
    public static void CheckCommunity(SceneObject entrance)
    {
        var settings = GameSettings.Current;
        if (settings.CommunityAppKey.Length == 0)
        {
            Toast("The settings hold no communityAppKey.");
            return;
        }

        // The entrance may be destroyed before the portal answers, so both callbacks check it
        // again with OrNull. The text is searched among inactive children too, because the
        // entrance may still be hidden when the news arrives.
        PalvoSDK.shareInstance().CheckState(
            UserId, UserId, settings.CommunityAppId, settings.CommunityAppKey, PalvoSDKParams.SkinType.SKIN_DARK,
            isShown => entrance.OrNull()?.SetActive(isShown),
            hasNews => TessivSDKMainUI.ShowUnread(entrance.OrNull()?.GetInChildren<Engine.UI.Text>(includeInactive: true), hasNews));
    }
}
