/*
 * Takes assets and objects through their life, from request to release. A load joins the tracked
 * record of the same name and type or starts a new one, and its callers are answered directly or,
 * for templates, through the load queue. A request for an object waits in m_ready, after its
 * template has loaded if it needs one, until a later frame hands over a copy or a pooled object.
 * Copies own their template's record, and records whose count falls to zero are released in
 * batches. Init has to run first, as it sets the log that the rest writes to.
 */
using System.Diagnostics;

namespace Client;

/// <summary>The asset module: loads through the engine's loader, tracks who owns what, and releases the rest in small batches.</summary>
public sealed class AddressAssetService : BaseAssetService
{
    private const int m_releaseAssetMaxCount = 10;
    private const int m_checkCanReleaseAssetMaxCount = 100;

    private const string WarmUpProfile = "PreWarmUpAssets";

    private readonly List<(string, Type)> m_releaseAssetName = [];
    /// <summary>
    /// A snapshot of the keys that the unload check walks over several calls; mAssets may change in
    /// the meantime.
    /// </summary>
    private readonly List<(string, Type)> m_tryReleaseAssetNameList = [];
    private readonly AssetBundleProvider m_bundles = new();
    private int m_curTryReleaseAssetIndex;
    private ILogService m_log = null!;

    /// <summary>
    /// Names of pools that have taken an object back. Requests for these names skip the template
    /// load.
    /// </summary>
    private readonly HashSet<string> m_objectHasPool = [];

    /// <summary>The requests whose templates have loaded; without a template, those that go straight to a pool.</summary>
    private readonly Queue<(InstanceRequest Request, IAsset? Template)> m_ready = new();

    private bool m_isPreWarmed;

    public override void Init()
    {
        m_log = mPluginManager.FindModule<ILogService>()!;
        m_log.WaitInitAsync(StartLoader);
    }

    /// <summary>
    /// Null only for a blank name, and then the callback never runs. Otherwise it runs even if the
    /// load fails, with an empty asset(), so callers must test the result.
    /// </summary>
    public override IAsset? LoadAssetAsync<T>(string? assetName, Action<IAsset>? completed)
    {
        if (string.IsNullOrWhiteSpace(assetName))
        {
            Log.Error("LoadAssetAsync param assetName is null");
            return null;
        }

        // The type is part of the key: one name loaded as two types has two records.
        if (mAssets.GetValueOrDefault((assetName, typeof(T))) is AddressAsset<T> tracked)
        {
            tracked.WhenComplete(completed);
            return tracked;
        }

        var record = new AddressAsset<T>(assetName);
        record.WhenComplete(completed);
        // An asset that lies in a remote bundle can start loading only after the bundle is
        // downloaded and provided.
        if (m_remoteResMgr?.BundleFileOf(assetName) is { } bundle)
            m_remoteResMgr.Download(assetName, () => m_bundles.Provide(bundle, () => record.Start(OnLoaded)));
        else
            record.Start(OnLoaded);

        return record;
    }

    public override IAsset LoadSceneAssetAsync(string assetName, bool addictive, Action<IAsset>? completed) =>
        new AddressSceneAsset(assetName, addictive, completed);

    /// <summary>
    /// The pool name on the object decides: with one, the object goes back to that pool; without
    /// one, it is really destroyed. Null or an already destroyed object is ignored.
    /// </summary>
    public override void Destroy(SceneObject? gameObject)
    {
        if (gameObject is null or { IsDestroyed: true })
            return;

        if (gameObject.Get<ObjectPoolItem>() is not { poolName: { Length: > 0 } poolName } item)
        {
            gameObject.Destroy();
            return;
        }

        ObjectPoolMgr.GetInstance().GetPool(poolName).DeSpawn(gameObject, item, false);
        m_objectHasPool.Add(poolName);
    }

    public override void Destroy(SceneObject? gameObject, float fadeTime) => Destroy(gameObject);

    public override void WarmupAllPoolItems()
    {
        if (m_isPreWarmed)
            return;

        m_isPreWarmed = true;
        LoadAssetAsync<DataAsset>(WarmUpProfile, record =>
        {
            if (record.asset() is AddressAssetProfile profile)
                WarmNext(new Queue<AssetWarmUpConfig>(profile.m_warmUpAssets));
        });
    }

    /// <summary>
    /// Each call goes on where the last one stopped and takes a new snapshot once the old one is
    /// used up. With 250 keys and nothing to release, three calls check 100, 100 and 50; ten
    /// releases end a call early.
    /// </summary>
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
            // Update also drops at most one dead owner per call, so a record with several of them
            // needs several rounds before its count reaches zero.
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

    /// <summary>
    /// A null record means that the request goes straight to the pool of its name. A template that
    /// failed to load still gives the caller an object, made by CreateMissing.
    /// </summary>
    private static void Deliver(InstanceRequest request, IAsset? record)
    {
        var name = request.assetName!;
        if (request.IsCancelled)
            return;

        if (record == null)
        {
            ObjectPoolMgr.GetInstance().GetPool(name).Spawn(request.callback);
        }
        else if (record.asset() is not SceneObject template)
        {
            request.callback?.Invoke(Assets.CreateMissing(name));
        }
        else if (template.Get<ObjectPoolItem>() is { } item)
        {
            // The name is written to the template's own item, so the first name used stays.
            item.poolName = string.IsNullOrEmpty(item.poolName) ? name : item.poolName;
            ObjectPoolMgr.GetInstance().GetPool(item.poolName).Spawn(request.callback);
        }
        else
        {
            var copy = template.Copy();
            // Makes the copy an owner before the callback runs, so the template stays loaded while
            // the copy lives, even if the callback throws.
            record.Attack(copy);
            request.callback?.Invoke(copy);
        }
    }

    private void StartLoader()
    {
        var settings = VersionUtil.HotfixAddressablesPath + "/settings.json";
        m_log.Info(settings, Color.Green);

        Log.Info($"Asset loader initialisation starts {Time.RealNow}");
        TemplateTypes.RegisterNeighboursOf<AddressAssetService>();
        Assets.Mount(AppFolders.Content);
        // The hotfix folder is mounted second, and only if its settings file exists.
        if (File.Exists(settings))
            Assets.Mount(VersionUtil.HotfixAddressablesPath);

        Log.Info($"Asset loader initialisation ended {Time.RealNow}");
        new SceneObject("AddressAssetService").Add<ObjectPoolHandler>();
        OnInitialized();
    }

    private void OnLoaded<T>(AddressAsset<T> record) where T : class
    {
        // A result that arrives while the module is not initialised is dropped, and its callers
        // get no answer.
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

        // The retain keeps the template's count above zero while its answer waits in the queue.
        record.Retain();
        mLoadAssetQueue.Enqueue(new LoadedCallback(record.Answer, record));
    }

    private protected override void Instantiate(InstanceRequest request)
    {
        var name = request.assetName;
        if (string.IsNullOrWhiteSpace(name))
        {
            Log.Error("Instantiate assetName is null");
        }
        else if (m_objectHasPool.Contains(name))
        {
            // A pool does not ask for the state that the instance has now, but the request can still be withdrawn while it waits.
            m_ready.Enqueue((request.IsCancelled ? request with { assetInstance = null } : request, null));
        }
        else if (request.assetInstance == null)
        {
            m_log.Error("AssetName = " + name + ", Please check assetInstance == null");
        }
        else if (!request.IsCancelled)
        {
            LoadAssetAsync<SceneObject>(name, template => Hold(request, template), null);
        }
    }

    /// <summary>
    /// The count is taken once, so each waiting request is looked at once per pass, and requests
    /// that callbacks add wait for the next pass.
    /// </summary>
    private protected override void DeliverObjects()
    {
        // No object arrives in the frame that asked for it, so a closed window is gone before its successor binds.
        for (var left = m_ready.Count; left > 0; left--)
        {
            var (request, template) = m_ready.Dequeue();
            if (request.Frame == Time.Frame)
            {
                m_ready.Enqueue((request, template));
                continue;
            }

            // Ends the retain from Hold on every path, also for a cancelled request. It only
            // lowers the count, so the template can still be copied below.
            template?.Release();
            try
            {
                Deliver(request, template);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    private void Hold(InstanceRequest request, IAsset template)
    {
        template.Retain();

        // Making a large template takes as long as copying it and opening its window, so the copy comes in the frame after.
        var madeIn = (template as AddressAsset<SceneObject>)?.MadeIn ?? -1;
        // If the template was made in this very frame, the later frame number wins and
        // DeliverObjects puts the request back once more.
        m_ready.Enqueue((request with { Frame = Math.Max(request.Frame, madeIn) }, template));
    }

    private void WarmNext(Queue<AssetWarmUpConfig> configs)
    {
        if (!configs.TryDequeue(out var config))
            m_log.Info("WarmupAllPoolItems complete");
        else if (LoadAssetAsync<SceneObject>(config.assetName, record => Warm(config, record, () => WarmNext(configs))) == null)
            WarmNext(configs);
    }

    private void Warm(AssetWarmUpConfig config, IAsset record, Action next)
    {
        record.DontDestroyOnLoad();
        if (record.asset() is not SceneObject template || config.instanceNum <= 0)
        {
            next();
        }
        else if (template.Get<ObjectPoolItem>() == null)
        {
            m_log.Error("{0} has instanceNum, but dont contain ObjectPoolItem", config.assetName);
            next();
        }
        else
        {
            FillPool(config, next);
        }
    }

    /// <summary>
    /// Force fill is on from before the first request until the last object is back. With
    /// instanceNum 3, missing falls 2, 1, 0, and only the third Park turns it off and moves on.
    /// </summary>
    private void FillPool(AssetWarmUpConfig config, Action next)
    {
        var pools = ObjectPoolMgr.GetInstance();
        pools.SetDontClean(config.assetName);
        pools.SetForceFill(config.assetName, true);

        var missing = config.instanceNum;
        for (var i = 0; i < config.instanceNum; i++)
            InstantiateOnePerFrame(config.assetName, Park);

        void Park(SceneObject made)
        {
            // Hidden before it is handed back, so it is already inactive when the pool gets it.
            if (config.showActiveFalse)
                made.SetActive(false);

            Destroy(made);
            if (--missing > 0)
                return;

            pools.SetForceFill(config.assetName, false);
            next();
        }
    }
}
