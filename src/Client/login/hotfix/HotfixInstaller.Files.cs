namespace Client;

// Unpacking and patching. Both run on a worker and report to the main thread.
public sealed partial class HotfixInstaller
{
    private const string s_patchExt = ".patch";

    /// <summary>Installs a verified archive as the hot fix whose number the download has stored.</summary>
    public void Unpack(string archive)
    {
        // The folder is emptied first, which must never happen to the one in use.
        var number = Preferences.GetInt(NumberKey);
        if (number <= VersionUtil.HotfixNumber)
        {
            Send(CmdConstant.MaintainCheck);
            return;
        }

        m_isUnpacking = true;
        var job = new Job(archive, number, Path.GetFullPath($"{VersionUtil.HotfixVersionPath}/{number}"), CoreUtils.assetService);
        Workers.Watch(Task.Run(() => Install(job)));
    }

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

    private static bool TryDelete(string path)
    {
        try
        {
            if (Directory.Exists(path))
                Directory.Delete(path, recursive: true);
            else if (File.Exists(path))
                File.Delete(path);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{path}\" was not deleted: {error.Message}");
            return false;
        }
    }

    private static void Finish(int number)
    {
        VersionUtil.HotfixNumber = number;
        if (Scene.FindComponent<LogConsole>() is { } console)
            CoreUtils.assetService.Destroy(console.Object);
        CoreUtils.RestarGame();
    }

    private async Task Install(Job job)
    {
        Action next = GiveUp;
        try
        {
            // What an attempt that was cut short has left is not part of this archive.
            var files = TryDelete(job.Folder) ? await Extract(job) : null;
            if (files != null && PatchAll(job, files))
            {
                next = () => Finish(job.Number);
            }
            else
            {
                TryDelete(job.Folder);
                next = files == null ? DownloadAgain : GiveUp;
            }
        }
        catch (Exception error)
        {
            // Whatever the disk does, the loading screen waits for an end.
            Log.Error($"Hot fix {job.Number} was not installed: {error.Message}");
            TryDelete(job.Folder);
        }

        TryDelete(job.Scratch);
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
        TryDelete(job.Archive);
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

    private void Report(string name, long count) => OnMainThread(() => Send(name, count));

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
