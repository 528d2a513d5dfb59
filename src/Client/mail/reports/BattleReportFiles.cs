using Protocol;
using SprotoType;

namespace Client;

/// <summary>
/// Battle reports that come as files of their own, by the id of their mail. A failed download leaves null. They are the only records that
/// reach the client.
/// </summary>
internal sealed class BattleReportFiles(Note<long> arrivedNotification)
{
    private HashSet<long> m_loading = [];

    public Dictionary<long, BattleReportEx?> ById { get; } = [];

    /// <summary>Downloads that are under way will be ignored.</summary>
    public void Abandon() => m_loading = [];

    public void Request(long mailId, string url, Action<BattleReportEx> decoded)
    {
        var loading = m_loading;
        if (!loading.Add(mailId))
            return;

        TessivStorageService.shareInstance().DownloadFile(url, isIgnoreGZ: true, callback: (succeeded, result) =>
        {
            if (loading != m_loading)
                return;

            loading.Remove(mailId);
            if (succeeded && result is { errcode: 0 })
                ById[mailId] = Read(result.data);
            else
                ById[mailId] = Failed($"战报下载失败:code:{result?.errcode} message:{result?.errmsg}");
            if (ById[mailId] is { } report)
                decoded(report);
            Notify(arrivedNotification, mailId);
        });
    }

    private static BattleReportEx? Read(string path)
    {
        try
        {
            var packed = File.ReadAllBytes(path);
            File.Delete(path);
            var report = new BattleReportEx();
            report.Decode(ZeroPacking.Unpack(packed));
            Log.Info($"战报下载完成 len:{packed.Length}");
            return report;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Failed($"read fightReport fail:{error.Message}");
        }
        catch (SprotoException)
        {
            return Failed("unpack fightReport fail");
        }
    }

    private static BattleReportEx? Failed(string message)
    {
        Log.Error(message);
        return null;
    }
}
