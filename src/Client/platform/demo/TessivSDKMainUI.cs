/*
 * Fills a menu with one button for each SDK service and reports each outcome as a toast, a message
 * box or a browser page. onBindUI builds the buttons once from an inactive template; onShow then
 * refreshes the IDs and the state of the Palvo button whenever the screen is enabled. Answers come
 * back through callbacks, many of which pass Succeeded first, so that a failure is told and the
 * next step is left out. Between presses the screen remembers only the address of the last
 * uploaded report.
 */
using System.Text;
using Engine.UI;
using static Client.DemoKit;

namespace Client;

/// <summary>The demo's menu: one button for each service of the SDK.</summary>
public sealed class TessivSDKMainUI : TessivSDKBaseUITemplate<TessivSDKMainUI>
{
    private const string RatingTitle = "标准评星";
    private const int TemporaryDays = 3;

    public Text mTessivID = null!;
    public Text mLoginType = null!;
    public Button mItemTemplate = null!;

    /// <summary>
    /// Kept from onBindUI because onShow must show, hide and recolour this one button later.
    /// </summary>
    private Button m_palvo = null!;
    private string m_downloadUrl = "";

    private static TessivSDK Sdk => TessivSDK.shareInstance();

    /// <summary>
    /// Read from the session at each use, so a button pressed after a change of user sends the new
    /// ID.
    /// </summary>
    private static string UserId => TessivSession.currentSession.getTessivId();

    internal static void Terminate() => Sdk.getAgreementSigning().termination().terminate(error =>
        Toast(error.isNone() ? "agreement terrminate success" : $"agreement terrminate error:{error}"));

    /// <summary>
    /// The cases run in order: a null reply means the connection failed, a code other than 0 brings
    /// the server's own message, and the rest is success. The first callback argument is not used.
    /// </summary>
    internal static void Complain(string playerId, string text) => TessivInGameReporting.shareInstance().ReportComplain(
        playerId,
        "test",
        text,
        (_, reply) => Toast(reply switch
        {
            null => "举报失败:连接错误",
            { error.code: not 0 } => $"举报失败:{reply.error.message}",
            _ => "举报成功",
        }));

    /// <summary>
    /// Without a label nothing happens, because both assignments are skipped on null.
    /// </summary>
    internal static void ShowUnread(Text? label, bool hasUnread)
    {
        label?.text = hasUnread ? "Palvo(消息)" : "Palvo";
        label?.Color = hasUnread ? Color.Red : Color.Black;
    }

    internal static void AskOpinion(TessivStarndardAppRating rating) =>
        Utils.ShowMsgBox("喜歡我們遊戲嗎？我們為所有玩家提供最好的體驗！", RatingTitle, "喜歡", "不喜歡", likes =>
        {
            if (likes)
                Utils.ShowMsgBox("因為你，我們不斷成長！請為我們評分！", RatingTitle, "前往評分", _ => rating.like(null));
            else
                AskProposal(rating);
        });

    /// <summary>
    /// Must run before onShow, which uses m_palvo without a null check.
    /// </summary>
    protected override void onBindUI()
    {
        Add("账户中心", OpenAccount);
        Add("游戏商店", () => TessivSDKShopUI.ShowUI());
        Add("账号失效", TessivSession.invalidateCurrentSession);
        Add("协议列表", ListAgreements);
        Add("终止协议(CN)", OfferTermination);
        Add("切换语言", SwitchEdition);
        m_palvo = Add("Palvo", () => PalvoSDK.shareInstance().startBrowser());
        Add("游戏论坛", () => TessivURLBundle.shareInstance().forumURL(OpenPage));
        Add("普通客服", () => TessivURLBundle.shareInstance().livechatURL(OpenPage));
        Add("支付客服", () => TessivURLBundle.shareInstance().paymentLivechatURL(OpenPage));
        Add("提交问题", () => TessivURLBundle.shareInstance().serviceURL(OpenPage));
        // The address is put together at the press, not here, so it carries the game and user of
        // that moment.
        Add("测试推送", () => Utils.OpenBrowser(StandInUrls.Page($"push-test?game_id={Sdk.getGameId()}&user_id={UserId}")));
        Add("语言翻译", Translate);
        Add("举报玩家", () => Complain(GameSettings.Current.TestPlayerId, "test"));
        Add("评分(运营设置)", RequestRating);
        Add("上传战报", OfferUpload);
        Add("下载战报", Download);
        Add("EC", CollectEvent);

        // The copies go beside the template, under its own parent. The button is returned for the
        // one caller that keeps it.
        Button Add(string label, Action onClick) => AddItem(mItemTemplate, mItemTemplate.Object.Parent!, label, onClick);
    }

    /// <summary>
    /// CheckState answers through two callbacks: the first switches the Palvo button on or off, the
    /// second marks unread messages on its label. The template needs a descendant named lbl_Text
    /// with a Text, or the second one fails.
    /// </summary>
    protected override void onShow()
    {
        mTessivID.text = $"TessivID:{UserId} GameID:{Sdk.getGameId()}";
        mLoginType.text = $"LoginType:{TessivSession.currentSession.getLoginType()}";
        var settings = GameSettings.Current;
        PalvoSDK.shareInstance().CheckState(
            UserId, UserId, settings.CommunityAppId, settings.CommunityAppKey, PalvoSDKParams.SkinType.SKIN_DARK,
            m_palvo.Object.SetActive, hasUnread => ShowUnread(m_palvo.Object.FindDescendant("lbl_Text")!.Get<Text>(), hasUnread));
    }

    /// <summary>
    /// The account screen only reads the profile, so it opens after the load has succeeded and not
    /// before.
    /// </summary>
    private static void OpenAccount() => TessivAccountManagementGuideline.shareInstance().loadUserFromServerOrCache((error, _) =>
    {
        if (Succeeded(error))
            TessivSDKAccountInfoUI.ShowUI();
    });

    private static void ListAgreements() => Sdk.getAgreementSigning().requestAssignedAgreements((error, assigned) =>
    {
        if (Succeeded(error))
            Tell(assigned.getAgreements());
    });

    /// <summary>
    /// Without an alert there is no text to confirm with, so the flow ends silently. The box has a
    /// single button, so its callback ignores the answer and terminates.
    /// </summary>
    private static void OfferTermination() => Sdk.getAgreementSigning().termination().requestAssignedAgreements((error, file, alert) =>
    {
        if (!Succeeded(error) || alert.isNull())
            return;

        Tell(file.getAgreements());
        Utils.ShowMsgBox(alert.getLocalizedCaption(), alert.getLocalizedTitle(), alert.getLocalizedActionTerminate(), _ => Terminate());
    });

    private static void Tell(List<TessivAgreement> agreements)
    {
        Log.Info(string.Concat(agreements));
        Toast(string.Join(", ", agreements.Select(agreement => $"{agreement.localizedName()} {agreement.version()}")));
    }

    /// <summary>
    /// Steps to the next edition and wraps round: with 3 editions, index 2 gives (2 + 1) % 3 = 0.
    /// An unknown current game gives -1 and so also index 0. The list must not be empty, as the
    /// remainder would divide by zero. CloseUI empties the screen history before the SDK's UI
    /// restarts.
    /// </summary>
    private static void SwitchEdition()
    {
        var editions = Sdk.gameItems;
        var current = editions.FindIndex(edition => edition.GameId == Sdk.getGameId());
        Sdk.ChangeGame(editions[(current + 1) % editions.Count].GameId);
        CloseUI();
        TessivSDKUI.self.OrNull()?.Restart();
    }

    private static void OpenPage(TessivException error, string url)
    {
        if (Succeeded(error))
            Utils.OpenBrowser(url);
    }

    /// <summary>
    /// One source text goes in, so its translation is read at index 0.
    /// </summary>
    private static void Translate() => new TessivTranslator(TessivLanguage.Zh_CN, TessivLanguage.En).translateText(
        new TessivTranslationSource("我是谁"),
        translations => Toast(translations.getByIndex(0).getText()),
        (error, _) => Toast(error.ToString()));

    /// <summary>
    /// Initialization is repeated at each press, so that push never comes before it.
    /// </summary>
    private static void CollectEvent()
    {
        EventCollectionHelper.sharedInstance().initialize();
        EventCollectionHelper.sharedInstance().push("account.init", "somekey", "somevalue", TessivEventEscalation.LEVEL_1);
    }

    /// <summary>
    /// A cancelled request is the user's own choice: it gives no toast, but still returns false, so
    /// callers stop.
    /// </summary>
    private static bool Succeeded(TessivException error)
    {
        if (!error.isNone() && error.getCode() != TessivSDKConstant.ErrorCode.Cancelled)
            Toast(error.ToString());
        return error.isNone();
    }

    /// <summary>
    /// The SDK's answer decides which of the four callbacks runs: rating switched off, an error,
    /// the minimized form that goes straight to goRating, or the standard form that asks for an
    /// opinion first.
    /// </summary>
    private static void RequestRating() => Sdk.getAppRating().requestReview(
        _ => Toast("评星关闭状态（通知运营打开）"), error => Toast(error.ToString()), minimized => minimized.goRating(null), AskOpinion);

    private static void AskProposal(TessivStarndardAppRating rating) =>
        Utils.ShowMsgBox("非常抱歉，沒有提供最好的體驗給您，有什麼意見可以提供給我們嗎？", RatingTitle, "网页建议", "内置建议", onTheWeb =>
        {
            if (onTheWeb)
                rating.getFeedbackWebPageURL(Utils.OpenBrowser);
            else
                rating.feedback(new TessivAppRatingFeedback(5, "test", "1"), error => Toast(error.isNone() ? "内置建议完成" : $"{error}"));
        });

    private static void ShowReport(string text) => Utils.ShowMsgBox(text, "战报", "确认");

    private static string Reason(TessivStorageService.WebRequestReturn? result) =>
        result == null ? "网络问题" : $"{result.errcode} {result.errmsg}";

    private void OfferUpload() =>
        Utils.ShowMsgBox("选择上传战报类型？", "战报", "临时", "永久", temporary => Upload(temporary ? TemporaryDays : 0));

    /// <summary>
    /// The Unix time in the text lets a tester tell one upload from another after downloading it,
    /// though the file name stays the same.
    /// </summary>
    private void Upload(int days)
    {
        var report = Encoding.UTF8.GetBytes($"测试战报数据:{Time.Clock.GetUtcNow().ToUnixTimeSeconds()}");
        TessivStorageService.shareInstance().UploadFile(days, "tessivsdkdemofile.txt", OnUploaded, report);
    }

    /// <summary>
    /// The errcode decides, not the succeeded flag. A null result is reported as network trouble,
    /// any other failure with its code and message.
    /// </summary>
    private void OnUploaded(bool succeeded, TessivStorageService.WebRequestReturn? result)
    {
        if (result is not { errcode: 0 })
        {
            Toast($"战报上传失败:{Reason(result)}");
            return;
        }

        m_downloadUrl = result.url;
        ShowReport($"战报上传完成:{m_downloadUrl}");
    }

    /// <summary>
    /// On success result.data holds the path of a local file, not the report itself, hence the
    /// read. Before any upload the address is still the empty text.
    /// </summary>
    private void Download() => TessivStorageService.shareInstance().DownloadFile(m_downloadUrl, (_, result) =>
    {
        if (result is { errcode: 0 })
            ShowReport($"战报下载完成:{File.ReadAllText(result.data)}");
        else
            Toast($"战报下载失败:{Reason(result)}");
    });
}
