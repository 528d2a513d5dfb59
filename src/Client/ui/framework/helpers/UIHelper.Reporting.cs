using System.Globalization;

namespace Client;

public static partial class UIHelper
{
    private const int ReportTitleText = 730341;
    private const int ReportSentText = 750037;
    private const int ReportFailedText = 1900013;

    /// <summary>Asks whether to report a player, and files the complaint. A tip tells what the service has answered.</summary>
    /// <remarks><paramref name="okCallback"/> runs when the player confirms, without waiting for that answer.</remarks>
    public static void Reporting(
        long targetId, string nickName, string reportingContent, string noticeStr, Action? okCallback = null, Action? cancelCallback = null)
    {
        Alert.CreateAlert(noticeStr, Text(ReportTitleText)).SetLeftButton(cancelCallback).SetRightButton(Send).Show();

        void Send()
        {
            var target = targetId.ToString(CultureInfo.InvariantCulture);
            TessivInGameReporting.shareInstance().ReportComplain(target, nickName, reportingContent, (answered, reply) =>
                Tip.CreateTip(answered && reply?.error is not { code: not 0 } ? ReportSentText : ReportFailedText).Show());
            okCallback?.Invoke();
        }
    }
}
