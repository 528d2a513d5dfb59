namespace Client;

/// <summary>Downloads, unpacks and patches a hot fix. It ends in a restart, or in an alert with the old version kept.</summary>
public sealed partial class HotfixInstaller : TSingleton<HotfixInstaller>
{
    /// <summary>The preference that holds the number being installed.</summary>
    public const string NumberKey = "HotFixNumber";

    /// <summary>How often a damaged archive is fetched again before the player is asked.</summary>
    public const int MostRepeats = 2;

    private const int DownloadFailedText = 100018;
    private const int UnreachableText = 100019;
    private const int InstallFailedText = 1940001;
    private const int RetryText = 1940002;
    private const int SkipText = 1940003;

    private ResumableDownload? m_download;
    private Timer? m_progress;
    private int m_repeats;
    private bool m_isUnpacking;
    private bool m_hasEnded;

    /// <summary>Does nothing while an installation is under way, as after a reload: that one carries the chain on.</summary>
    public void Download(HotfixRelease release)
    {
        if (m_download != null || m_isUnpacking)
            return;

        Preferences.SetInt(NumberKey, release.Number);
        Log.Info($"Download HotFix File:{release.ArchivePath}");
        var download = m_download = new ResumableDownload(release.Url, release.ArchivePath, release.ArchivePath, release.Digest);
        download.TransferStarted += need =>
        {
            Log.Info($"Start Download HotFix:{release.Url}");
            m_progress = Timer.Start(1, null, _ => Send(CmdConstant.HotfixDownloadProgress, download.BytesReceived), looped: true);
            Send(CmdConstant.HotfixStartDownload, need);
        };
        download.Start((outcome, reason) => OnDownloadEnded(release, download, outcome, reason));
    }

    public override void Destroy()
    {
        base.Destroy();
        m_hasEnded = true;
        m_download?.Cancel();
        m_progress?.Cancel();
    }

    private static void Send(string name, object? body = null) => Notify(name, body);

    /// <summary>The fault may lie in the hot fix or its server, so the player can also go on without it until the next login.</summary>
    private static void AskForRetry(int textId)
    {
        // The back key is off meanwhile, since closing the alert would leave the chain waiting.
        CoreUtils.uiManager.SetGuideStatus(true);
        Alert.CreateAlert(textId)
            .SetRightButton(() => Resume(CmdConstant.HotfixUpteCheck), Text(RetryText))
            .SetLeftButton(() => Resume(CmdConstant.MaintainCheck), Text(SkipText))
            .Show();
    }

    private static void Resume(string step)
    {
        CoreUtils.uiManager.SetGuideStatus(false);
        Send(step);
    }

    private void OnDownloadEnded(HotfixRelease release, ResumableDownload download, DownloadOutcome outcome, string? reason)
    {
        var hasTransferred = m_progress != null;
        m_progress?.Cancel();
        (m_progress, m_download) = (null, null);
        if (outcome == DownloadOutcome.Complete)
        {
            if (hasTransferred)
                Send(CmdConstant.HotfixDownloadProgress, download.BytesReceived);
            Send(CmdConstant.HotfixDownCompleted, release.ArchivePath);
            return;
        }

        Log.Error($"Hot fix {release.Number} was not downloaded: {reason}");
        if (outcome == DownloadOutcome.Discarded)
            DownloadAgain();
        else
            AskForRetry(outcome == DownloadOutcome.Unreachable ? UnreachableText : DownloadFailedText);
    }

    private void DownloadAgain()
    {
        if (m_repeats++ < MostRepeats)
            Send(CmdConstant.HotfixUpteCheck);
        else
            GiveUp();
    }

    private void GiveUp()
    {
        m_repeats = 0;
        AskForRetry(InstallFailedText);
    }
}
