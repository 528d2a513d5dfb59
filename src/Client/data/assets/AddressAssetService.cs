using System.Diagnostics;

namespace Client;

/// <summary>The asset module: loads through the engine's loader, tracks who owns what, and releases the rest in small batches.</summary>
public sealed partial class AddressAssetService : BaseAssetService
{
    private const int m_releaseAssetMaxCount = 10;
    private const int m_checkCanReleaseAssetMaxCount = 100;

    private readonly List<(string, Type)> m_releaseAssetName = [];
    private readonly List<(string, Type)> m_tryReleaseAssetNameList = [];
    private readonly AssetBundleProvider m_bundles = new();
    private int m_curTryReleaseAssetIndex;
    private ILogService m_log = null!;

    public override void Init()
    {
        m_log = mPluginManager.FindModule<ILogService>()!;
        m_log.WaitInitAsync(StartLoader);
    }

    public override IAsset? LoadAssetAsync<T>(string? assetName, Action<IAsset>? completed)
    {
        if (string.IsNullOrWhiteSpace(assetName))
        {
            Log.Error("LoadAssetAsync param assetName is null");
            return null;
        }

        if (mAssets.GetValueOrDefault((assetName, typeof(T))) is AddressAsset<T> tracked)
        {
            tracked.WhenComplete(completed);
            return tracked;
        }

        var record = new AddressAsset<T>(assetName);
        record.WhenComplete(completed);
        if (m_remoteResMgr?.BundleFileOf(assetName) is { } bundle)
            m_remoteResMgr.Download(assetName, () => m_bundles.Provide(bundle, () => record.Start(OnLoaded)));
        else
            record.Start(OnLoaded);

        return record;
    }

    public override IAsset LoadSceneAssetAsync(string assetName, bool addictive, Action<IAsset>? completed) =>
        new AddressSceneAsset(assetName, addictive, completed);

    protected override void UnloadUnusedAssets()
    {
        if (m_curTryReleaseAssetIndex >= m_tryReleaseAssetNameList.Count)
        {
            m_curTryReleaseAssetIndex = 0;
            m_tryReleaseAssetNameList.Clear();
            m_tryReleaseAssetNameList.AddRange(mAssets.Keys);
        }

        var start = Stopwatch.GetTimestamp();
        var end = Math.Min(m_curTryReleaseAssetIndex + m_checkCanReleaseAssetMaxCount, m_tryReleaseAssetNameList.Count);
        m_releaseAssetName.Clear();
        while (m_curTryReleaseAssetIndex < end && m_releaseAssetName.Count < m_releaseAssetMaxCount)
        {
            var key = m_tryReleaseAssetNameList[m_curTryReleaseAssetIndex++];
            if (mAssets.TryGetValue(key, out var record) && record.Update())
                m_releaseAssetName.Add(key);
        }

        if (m_releaseAssetName.Count == 0)
            return;

        foreach (var key in m_releaseAssetName)
            mAssets.Remove(key);

        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        m_log.Info("unload assets: release count:{0} using count:{1},costtime1:{2}", m_releaseAssetName.Count, mAssets.Count, seconds);
    }

    private void StartLoader()
    {
        var settings = VersionUtil.HotfixAddressablesPath + "/settings.json";
        m_log.Info(settings, Color.Green);

        Log.Info($"Asset loader initialisation starts {Time.RealNow}");
        TemplateTypes.RegisterNeighboursOf<AddressAssetService>();
        Assets.Mount(AppFolders.Content);
        if (File.Exists(settings))
            Assets.Mount(VersionUtil.HotfixAddressablesPath);

        Log.Info($"Asset loader initialisation ended {Time.RealNow}");
        new SceneObject("AddressAssetService").Add<ObjectPoolHandler>();
        OnInitialized();
    }

    private void OnLoaded<T>(AddressAsset<T> record) where T : class
    {
        if (!Initialized())
            return;

        if (record.asset() == null)
        {
            m_log.Error("LoadAssetAsync {0} failed, reason: {1}", record.assetName(), record.GetFailedReason()?.Message ?? "unknow");

            // The next request tries again.
            if (mAssets.GetValueOrDefault((record.assetName(), typeof(T))) == record)
                mAssets.Remove((record.assetName(), typeof(T)));
        }

        if (typeof(T) != typeof(SceneObject))
        {
            record.Answer();
            return;
        }

        record.Retain();
        mLoadAssetQueue.Enqueue(new LoadedCallback(record.Answer, record));
    }
}
