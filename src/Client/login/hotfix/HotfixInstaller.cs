namespace Client;

/// <summary>
/// Downloads, unpacks and patches a hot fix. It ends in a restart, or in an alert with the old version kept. Unpacking and patching run on
/// a worker and report to the main thread.
/// </summary>
public sealed class HotfixInstaller : TSingleton<HotfixInstaller>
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

    private const string s_patchExt = ".patch";

    /// <summary>Hears of a hot fix that has just been installed, before the client starts again with it.</summary>
    public static Action? Installed { get; set; }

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

        HotfixTrial.End();
        Preferences.SetInt(NumberKey, release.Number);
        Log.Info($"Download HotFix File:{release.ArchivePath}");
        var download = m_download = new ResumableDownload(release.Url, release.ArchivePath, release.ArchivePath, release.Digest);
        download.TransferStarted += need =>
        {
            Log.Info($"Start Download HotFix:{release.Url}");
            m_progress = Timer.Start(1, null, _ => Notify(CmdConstant.HotfixDownloadProgress, download.BytesReceived), looped: true);
            Notify(CmdConstant.HotfixStartDownload, need);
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

    /// <summary>Installs a verified archive as the hot fix whose number the download has stored.</summary>
    public void Unpack(string archive)
    {
        // The folder is emptied first, which must never happen to the one in use.
        var number = Preferences.GetInt(NumberKey);
        if (number <= VersionUtil.HotfixNumber)
        {
            Notify(CmdConstant.MaintainCheck);
            return;
        }

        m_isUnpacking = true;
        var job = new Job(archive, number, Path.GetFullPath($"{VersionUtil.HotfixVersionPath}/{number}"), CoreUtils.assetService);
        Workers.Watch(Task.Run(() => Install(job)));
    }

    /// <summary>The fault may lie in the hot fix or its server, so the player can also go on without it until the next login.</summary>
    private static void AskForRetry(int textId) => Alert.CreateAlert(textId)
        .SetRightButton(() => Notify(CmdConstant.HotfixUpteCheck), Text(RetryText))
        .SetLeftButton(() => Notify(CmdConstant.MaintainCheck), Text(SkipText))
        .CanAndroidBack(false)
        .Show();

    private static bool TryPatch(Job job, string patchFile)
    {
        var name = Path.GetRelativePath(job.Folder, patchFile)[..^s_patchExt.Length];
        var packaged = Files.Within(AppFolders.Content, name);
        Log.Info($"pkg_file:{packaged}");
        if (packaged == null || job.Assets.LoadFile(packaged, false) is not { } bytes)
        {
            Log.Error($"Patch loadfile :{packaged ?? name} failed");
            return false;
        }

        var oldFile = Path.Combine(job.Scratch, VersionUtil.AppVersion, name);
        var newFile = patchFile[..^s_patchExt.Length];
        Files.Write(oldFile, bytes);
        Log.Info($"old_file:{oldFile}");
        Log.Info($"new_file:{newFile}");
        var result = BinaryPatch.Apply(oldFile, newFile, patchFile);
        if (result != BinaryPatch.Result.Applied)
            Log.Error($"lbsdiff.bspatch2 ret:{(int)result} {oldFile} {newFile} {patchFile}");
        return result == BinaryPatch.Result.Applied;
    }

    private static void Finish(int number)
    {
        HotfixTrial.Install(number);
        Installed?.Invoke();
        if (Scene.FindComponent<LogConsole>() is { } console)
            CoreUtils.assetService.Destroy(console.Object);
        CoreUtils.RestarGame();
    }

    private void OnDownloadEnded(HotfixRelease release, ResumableDownload download, DownloadOutcome outcome, string? reason)
    {
        var hasTransferred = m_progress != null;
        m_progress?.Cancel();
        (m_progress, m_download) = (null, null);
        if (outcome == DownloadOutcome.Complete)
        {
            if (hasTransferred)
                Notify(CmdConstant.HotfixDownloadProgress, download.BytesReceived);
            Notify(CmdConstant.HotfixDownCompleted, release.ArchivePath);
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
            Notify(CmdConstant.HotfixUpteCheck);
        else
            GiveUp();
    }

    private void GiveUp()
    {
        m_repeats = 0;
        AskForRetry(InstallFailedText);
    }

    private async Task Install(Job job)
    {
        Action next = GiveUp;
        try
        {
            // What an attempt that was cut short has left is not part of this archive.
            var files = HotfixFiles.TryDelete(job.Folder) ? await Extract(job) : null;
            if (files != null && PatchAll(job, files))
            {
                next = () => Finish(job.Number);
            }
            else
            {
                HotfixFiles.TryDelete(job.Folder);
                next = files == null ? DownloadAgain : GiveUp;
            }
        }
        catch (Exception error)
        {
            // Whatever the disk does, the loading screen waits for an end.
            Log.Error($"Hot fix {job.Number} was not installed: {error.Message}");
            HotfixFiles.TryDelete(job.Folder);
        }

        HotfixFiles.TryDelete(job.Scratch);
        OnMainThread(() =>
        {
            m_isUnpacking = false;
            next();
        });
    }

    /// <summary>The unpacked files in their order; null if the archive is no good, which is deleted then.</summary>
    private async Task<List<string>?> Extract(Job job)
    {
        List<string> files = [];
        var hasFailed = false;
        await CoreUtils.unZipFileAsync(
            job.Archive,
            job.Folder,
            onError: () => hasFailed = true,
            onTotalFileCount: total => Report(CmdConstant.HotfixUnCompress, total),
            onProgress: (done, _, file) =>
            {
                files.Add(file);
                Report(CmdConstant.HotfixUnCompressProgress, done);
            });
        if (!hasFailed)
        {
            Log.Info($"Extract HotFix Finished:{job.Folder}");
            return files;
        }

        Log.Error("File Uncompress Error ! Re Download !");
        HotfixFiles.TryDelete(job.Archive);
        return null;
    }

    private bool PatchAll(Job job, List<string> files)
    {
        Report(CmdConstant.HotfixPatch, files.Count);
        for (var index = 0; index < files.Count; index++)
        {
            if (Path.GetExtension(files[index]) == s_patchExt && !TryPatch(job, files[index]))
                return false;
            Report(CmdConstant.HotfixPathcProgress, index + 1);
        }

        return true;
    }

    private void Report(Note<long> name, long count) => OnMainThread(() => Notify(name, count));

    private void OnMainThread(Action action) => MainThread.Post(() =>
    {
        if (!m_hasEnded)
            action();
    });

    private sealed record Job(string Archive, int Number, string Folder, IAssetService Assets)
    {
        /// <summary>Holds the copies of the packaged files that are being patched.</summary>
        public string Scratch { get; } = Path.Combine(AppFolders.Temporary, "Hotfix");
    }
}
