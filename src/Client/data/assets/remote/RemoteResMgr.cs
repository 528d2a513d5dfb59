/*
 * Brings the bundles named in a config list to a local folder and remembers which have arrived.
 * Init reads the list and starts a looped timer that passes queued bundles to DownloadAB; Download
 * reaches the same method by way of an asset's name. Requests for one bundle share a
 * DownloadHandler, which stays registered until it reports its end. Update has to be called
 * regularly, because retries start from there. Before Init and after Clear no asset counts as
 * remote, so Download calls back at once.
 */
using System.Text;
using System.Text.Json;

namespace Client;

/// <summary>Fetches the remote bundles: at once when an asset needs one, else two at a time in the background.</summary>
public sealed class RemoteResMgr(IAssetService assets)
{
    private const int m_autoDownloadMaxNumber = 2;

    /// <summary>
    /// Holds a handler through its pauses between attempts too, so that a later request for the
    /// same bundle joins it instead of starting a second download.
    /// </summary>
    private readonly Dictionary<string, DownloadHandler> m_remoteResDownloading = [];
    private readonly HashSet<string> m_remoteResDownloaded = [];
    private RemoteResConfig? m_remoteResConfig;
    private string m_downloadUrl = "";
    private bool m_isInited;
    private int m_autoDownloadingNumber;
    private Queue<string> m_autoDownloadQueue = new();
    private Timer? m_autoDownloadTimer;

    public void Init(string downloadUrl)
    {
        m_isInited = true;
        m_downloadUrl = $"{downloadUrl}/{VersionUtil.GetPlatform()}/{VersionUtil.AppVersion}/0";
        if (ReadList() is not { } config)
            return;

        m_remoteResConfig = config;
        CancleAutoDownloadTimer();
        m_autoDownloadQueue = new Queue<string>(config.RemoteAssetBundleList);
        if (m_autoDownloadQueue.Count > 0)
            m_autoDownloadTimer = Timer.Start(1, null, _ => DownloadInBackground(), looped: true);
    }

    /// <summary>Does not look at the disk: a bundle of an earlier run counts only once it has been asked for.</summary>
    public bool IsNeedDownload(string assetName) => BundleOf(assetName) is { } bundle && !m_remoteResDownloaded.Contains(bundle);

    /// <summary>Where the bundle that holds an asset lies once it is fetched; null if the asset is not remote.</summary>
    public string? BundleFileOf(string assetName) => BundleOf(assetName) is { } bundle ? LocalFile(bundle) : null;

    public void Download(string assetName, Action? callback)
    {
        if (BundleOf(assetName) is { } bundle)
            DownloadAB(bundle, callback);
        else
            callback?.Invoke();
    }

    /// <summary>Calls back when the bundle is on disk, or when its download has been given up; the next request starts it anew.</summary>
    public void DownloadAB(string remoteAB, Action? callback)
    {
        if (m_remoteResDownloaded.Contains(remoteAB) || IsDownloaded(remoteAB))
        {
            m_remoteResDownloaded.Add(remoteAB);
            callback?.Invoke();
            return;
        }

        if (!m_remoteResDownloading.TryGetValue(remoteAB, out var handler))
            handler = m_remoteResDownloading[remoteAB] = DoDownload(remoteAB);

        // DoDownload has attached its own callback first, so the bookkeeping is done by the time
        // the caller's runs: one that asks again after a failure gets a new handler.
        handler.DownCallback += callback;
    }

    public bool IsDownloaded(string abFile) => File.Exists(LocalFile(abFile));

    /// <summary>Starts the attempts that are due.</summary>
    public void Update()
    {
        // A handler whose download is refused here posts its callback for later, so that refusal
        // does not change the dictionary during the loop.
        foreach (var handler in m_remoteResDownloading.Values)
            handler.Update();
    }

    public void Clear()
    {
        m_isInited = false;
        CancleAutoDownloadTimer();
        // A cancelled attempt reports no end, so its waiting callers are not called back. A
        // handler in a pause is not retried once it has left the dictionary.
        foreach (var handler in m_remoteResDownloading.Values)
            handler.Cancel();

        m_remoteResDownloading.Clear();
        m_autoDownloadingNumber = 0;
    }

    public void CancleAutoDownloadTimer()
    {
        m_autoDownloadTimer?.Cancel();
        m_autoDownloadTimer = null;
    }

    /// <summary>
    /// DownloadAB and IsDownloaded can be given names that Parse has not checked; one with a
    /// separator or ".." could lead out of the folder.
    /// </summary>
    private static string LocalFile(string bundle) => RemoteResConfig.IsFileName(bundle)
        ? Path.Combine(VersionUtil.RemoteResourceLocalPath, bundle)
        : throw new ArgumentException($"\"{bundle}\" is no plain file name.", nameof(bundle));

    private string? BundleOf(string assetName) =>
        m_isInited ? m_remoteResConfig?.RemoteAssetToAssetbundleMap.GetValueOrDefault(assetName) : null;

    private RemoteResConfig? ReadList()
    {
        if (assets.LoadFile(Path.Combine(AppFolders.Content, RemoteResConfig.RemoteResConfigFileName), true) is not { Length: > 0 } bytes)
            return null;

        CoreUtils.Decrypt(bytes);
        // GetString keeps a byte order mark, which the JSON parser would reject.
        var text = Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF');
        Log.Info("RemoteResConfigFile\n" + text);
        try
        {
            return RemoteResConfig.Parse(text);
        }
        catch (JsonException error)
        {
            Log.Error($"{RemoteResConfig.RemoteResConfigFileName} is refused: {error.Message}");
            return null;
        }
    }

    private void DownloadInBackground()
    {
        if (m_autoDownloadQueue.Count == 0)
            CancleAutoDownloadTimer();

        while (m_autoDownloadingNumber < m_autoDownloadMaxNumber && m_autoDownloadQueue.TryDequeue(out var bundle))
        {
            // Counted before the call, because a bundle already on disk calls back at once. With
            // three of those at the head of the queue, one tick passes over them and starts the
            // next two.
            m_autoDownloadingNumber++;
            DownloadAB(bundle, () => m_autoDownloadingNumber = Math.Max(0, m_autoDownloadingNumber - 1));
        }
    }

    private DownloadHandler DoDownload(string bundle)
    {
        var digest = m_remoteResConfig?.RemoteAssetBundleDigestMap.GetValueOrDefault(bundle);
        var handler = new DownloadHandler(() => $"{m_downloadUrl}/{Uri.EscapeDataString(bundle)}", LocalFile(bundle), digest);
        handler.DownCallback += () =>
        {
            m_remoteResDownloading.Remove(bundle);
            // The callback also comes when the download has been given up, so the disk decides.
            if (IsDownloaded(bundle))
                m_remoteResDownloaded.Add(bundle);
        };
        handler.Start();
        return handler;
    }
}
