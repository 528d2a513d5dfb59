/*
 * Carries the menu's rating and battle report from one dialog to the next. RequestRating hands the
 * SDK's rating object to AskOpinion, and the player's answer leads to the store rating or to
 * AskProposal. OfferUpload picks a lifetime, Upload sends the bytes, and OnUploaded keeps the
 * returned address in m_downloadUrl, from which Download later fetches the report.
 */
using System.Text;
using static Client.DemoKit;

namespace Client;

// The items that lead through several steps: the rating and the battle report.
public sealed partial class TessivSDKMainUI
{
    private const string RatingTitle = "标准评星";
    private const int TemporaryDays = 3;

    private string m_downloadUrl = "";

    private static void RequestRating() => Sdk.getAppRating().requestReview(
        _ => Toast("评星关闭状态（通知运营打开）"), error => Toast(error.ToString()), minimized => minimized.goRating(null), AskOpinion);

    /// <summary>
    /// The callback gets true for the first button. Liking the game leads to a second box, and only
    /// its answer calls rating.like.
    /// </summary>
    internal static void AskOpinion(TessivStarndardAppRating rating) =>
        Utils.ShowMsgBox("喜歡我們遊戲嗎？我們為所有玩家提供最好的體驗！", RatingTitle, "喜歡", "不喜歡", likes =>
        {
            if (likes)
                Utils.ShowMsgBox("因為你，我們不斷成長！請為我們評分！", RatingTitle, "前往評分", _ => rating.like(null));
            else
                AskProposal(rating);
        });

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

    /// <summary>
    /// The first button gives true and so 3 days; the second passes 0, which stands for a permanent
    /// report.
    /// </summary>
    private void OfferUpload() =>
        Utils.ShowMsgBox("选择上传战报类型？", "战报", "临时", "永久", temporary => Upload(temporary ? TemporaryDays : 0));

    private void Upload(int days)
    {
        var report = Encoding.UTF8.GetBytes($"测试战报数据:{Time.Clock.GetUtcNow().ToUnixTimeSeconds()}");
        TessivStorageService.shareInstance().UploadFile(days, "tessivsdkdemofile.txt", OnUploaded, report);
    }

    private void OnUploaded(bool succeeded, TessivStorageService.WebRequestReturn? result)
    {
        // The pattern also matches a null result, so result is surely present below this block.
        if (result is not { errcode: 0 })
        {
            Toast($"战报上传失败:{Reason(result)}");
            return;
        }

        m_downloadUrl = result.url;
        ShowReport($"战报上传完成:{m_downloadUrl}");
    }

    private void Download() => TessivStorageService.shareInstance().DownloadFile(m_downloadUrl, (_, result) =>
    {
        if (result is { errcode: 0 })
            ShowReport($"战报下载完成:{File.ReadAllText(result.data)}");
        else
            Toast($"战报下载失败:{Reason(result)}");
    });
}
