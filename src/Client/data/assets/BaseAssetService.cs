/*
 * Reads files, queues requests for objects and spends each frame's share of work on them, while
 * subclasses supply the loading and making of objects. Requests wait in two queues, one served by
 * a budget and one served singly, and Update passes them to the abstract Instantiate. Update then
 * answers finished loads, lets the subclass deliver objects and runs the timed cleaning. Records
 * loaded with an owner are kept in mAssets, which is also what IsLoadingFor searches.
 */
namespace Client;

/// <summary>What the asset service does however assets are loaded: files, request queues and the frame's work.</summary>
public abstract class BaseAssetService : Module, IAssetService
{
    private const float m_unload_unused_asset_time = 2;
    private const float m_clean_unused_asset_time = 30;

    /// <summary>The records that have owners. A name asked for as another type is a load of its own.</summary>
    private protected readonly Dictionary<(string Name, Type Type), IAsset> mAssets = [];
    /// <summary>
    /// This class only empties the queue, in AnswerLoads; an entry whose asset has been released by
    /// then is dropped without its callback.
    /// </summary>
    private protected readonly Queue<LoadedCallback> mLoadAssetQueue = new();
    private protected RemoteResMgr? m_remoteResMgr;

    private readonly Queue<InstanceRequest> m_instanceOnePerFrameQueue = new();
    private readonly Queue<InstanceRequest> m_instanceSlowlyQueue = new();
    private float m_unload_unused_asset_timer;
    private float m_clean_unused_asset_timer;

    public byte[]? LoadFile(string path, bool readHotfix) => CoreUtils.TryRead(readHotfix ? VersionUtil.PreferHotfixCopy(path) : path);

    public void LoadFileAsync(string path, Action<byte[]?>? completed)
    {
        const string FileScheme = "file://";
        if (Device.IsWebAddress(path))
            WebRequest.Get(path).Send(response => completed?.Invoke(response.IsSuccess ? response.Bytes : null));
        else
            CoreUtils.LoadFileAsync(path.StartsWith(FileScheme, StringComparison.Ordinal) ? path[FileScheme.Length..] : path, completed);
    }

    public abstract IAsset? LoadAssetAsync<T>(string? assetName, Action<IAsset>? completed) where T : class;

    public IAsset? LoadAssetAsync<T>(string? assetName, Action<IAsset>? completed, EngineObject? autoDestroyOwner) where T : class
    {
        if (LoadAssetAsync<T>(assetName, completed) is not { } record)
            return null;

        // The owner is attached after the load has been started, so a callback that comes inside
        // that call runs before the record has this owner.
        record.Attack(autoDestroyOwner);
        // A load that has already failed is not entered, so its name and type stay free for a
        // later try. TryAdd leaves a record that is already there in place.
        if (record.GetFailedReason() == null)
            mAssets.TryAdd((record.assetName(), typeof(T)), record);

        return record;
    }

    public bool IsLoadingFor(SceneObject place) => mAssets.Values.Any(record => record.IsAwaitedIn(place));

    public abstract void WarmupAllPoolItems();

    public abstract IAsset LoadSceneAssetAsync(string assetName, bool addictive, Action<IAsset>? completed);

    public void Instantiate(string? assetName, Action<SceneObject>? completed) =>
        Instantiate(assetName, completed, new AddressAssetInstance());

    public void Instantiate(string? assetName, Action<SceneObject>? completed, IAssetInstance? assetInstance) =>
        Instantiate(new InstanceRequest(completed, assetName, assetInstance));

    public void InstantiateOnePerFrame(string? assetName, Action<SceneObject>? completed) =>
        InstantiateOnePerFrame(assetName, completed, new AddressAssetInstance());

    public void InstantiateOnePerFrame(string? assetName, Action<SceneObject>? completed, IAssetInstance? assetInstance) =>
        m_instanceOnePerFrameQueue.Enqueue(new InstanceRequest(completed, assetName, assetInstance));

    public void InstantiateSlowly(string? assetName, Action<SceneObject>? completed) =>
        InstantiateSlowly(assetName, completed, new AddressAssetInstance());

    public void InstantiateSlowly(string? assetName, Action<SceneObject>? completed, IAssetInstance? assetInstance) =>
        m_instanceSlowlyQueue.Enqueue(new InstanceRequest(completed, assetName, assetInstance));

    public SceneObject Instantiate(SceneObject gameObject) => gameObject.Copy();

    public virtual void Destroy(SceneObject? gameObject) => gameObject?.Destroy();

    public virtual void Destroy(SceneObject? gameObject, float fadeTime) => gameObject?.DestroyAfter(fadeTime);

    /// <summary>
    /// The manager is created at the first address that is not empty; later calls initialise the
    /// same one again. A null or empty address changes nothing.
    /// </summary>
    public void SetDownloadUrl(string? downloaUrl)
    {
        if (!string.IsNullOrEmpty(downloaUrl))
            (m_remoteResMgr ??= new RemoteResMgr(this)).Init(downloaUrl);
    }

    /// <summary>
    /// Queued requests are fed before loads are answered and objects delivered, so a request that a
    /// callback queues in those later steps waits for the next frame's feeding.
    /// </summary>
    public override void Update()
    {
        FeedSlowRequests();
        FeedOneRequest();
        AnswerLoads();
        DeliverObjects();
        m_remoteResMgr?.Update();

        if (IsDue(ref m_unload_unused_asset_timer, m_unload_unused_asset_time))
            UnloadUnusedAssets();
        if (IsDue(ref m_clean_unused_asset_timer, m_clean_unused_asset_time))
            ObjectPoolMgr.GetInstance().TryCleanPool();
    }

    public override void Shut()
    {
        base.Shut();
        m_remoteResMgr?.Clear();
    }

    protected virtual void UnloadUnusedAssets()
    {
    }

    private protected abstract void Instantiate(InstanceRequest request);

    /// <summary>Answers the requests of earlier frames whose templates have loaded.</summary>
    private protected abstract void DeliverObjects();

    /// <summary>
    /// Adds the frame's time and restarts from zero when the period is reached, dropping any
    /// excess. With a period of 2 and frames of 0.3, the seventh frame reaches 2.1 and fires, and
    /// the next count starts at 0, not 0.1.
    /// </summary>
    private static bool IsDue(ref float timer, float period)
    {
        timer += Time.Delta;
        if (timer < period)
            return false;

        timer = 0;
        return true;
    }

    private void FeedSlowRequests()
    {
        var budget = GraphicManager.QualitySetData.SlowLoadAndInstanceObjectNumberPerFrame;
        // Withdrawn requests leave the queue without being counted. With a budget of 2 and a queue
        // of withdrawn, A, B, C, this frame feeds A and B, and C waits. A budget of 0 feeds
        // nothing, and a negative one is never met, so the queue is emptied.
        for (var count = 0; count != budget && m_instanceSlowlyQueue.TryDequeue(out var request);)
        {
            if (Feed(request))
                count++;
        }
    }

    private void FeedOneRequest()
    {
        var isFed = false;
        // Discards withdrawn requests until one counts as fed or the queue is empty, so a run of
        // them does not cost a frame each.
        while (!isFed && m_instanceOnePerFrameQueue.TryDequeue(out var request))
            isFed = Feed(request);
    }

    /// <summary>False if the request was withdrawn, and so costs nothing of the frame's budget.</summary>
    private bool Feed(InstanceRequest request)
    {
        // Without a callback nobody would receive the object, so none is made, though the request
        // still counts as fed.
        if (request.callback == null)
            return true;
        if (request.IsCancelled)
            return false;

        Instantiate(request);
        return true;
    }

    private void AnswerLoads()
    {
        while (mLoadAssetQueue.TryDequeue(out var loaded))
        {
            if (loaded.asset.IsReleased())
                continue;

            loaded.callback();
            // Released only after the callback, so that this hold on the asset lasts while the
            // callback uses it.
            loaded.asset.Release();
        }
    }

    private protected readonly record struct InstanceRequest(
        Action<SceneObject>? callback, string? assetName, IAssetInstance? assetInstance)
    {
        /// <summary>
        /// Set when the request is created, not when it leaves its queue: one queued in frame 10
        /// and fed in frame 12 still carries 10.
        /// </summary>
        public long Frame { get; init; } = Time.Frame;

        /// <summary>
        /// Read afresh at each check, so deprecating the instance while the request waits withdraws
        /// it. A request without an instance cannot be withdrawn.
        /// </summary>
        public bool IsCancelled => assetInstance is { IsDeprecated: true };
    }

    private protected readonly record struct LoadedCallback(Action callback, IAsset asset);
}
