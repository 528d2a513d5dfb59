namespace Client;

/// <summary>The record of one asset loaded by name.</summary>
public sealed class AddressAsset<T>(string name) : IAsset where T : class
{
    private readonly string mAssetName = name;
    private readonly Queue<EngineObject?> mOwners = new();
    private AssetHandle<T>? mHanddler;
    private int mRefCount;
    private bool mIsDone;
    private bool mIsReleased;
    private bool mIsDontDestroy;
    private Action<IAsset>? OnCompleteCallback;
    private bool _hasAnswered;
    private int _ownersAtNextSweep = 16;

    public string assetName() => mAssetName;

    public OpenScene? scene() => null;

    public void UnloadScene()
    {
    }

    public object? asset() => mHanddler?.Result;

    public void Attack(EngineObject? obj)
    {
        mOwners.Enqueue(obj);
        mRefCount++;
        if (mOwners.Count >= _ownersAtNextSweep)
            LetGoOfDeadOwners();
    }

    public bool Update()
    {
        if (!mIsDone)
            return false;

        // A parked owner is only resting: it will need the asset again.
        if (mOwners.TryPeek(out var oldest) && oldest is null or { IsDestroyed: true })
        {
            mOwners.Dequeue();
            mRefCount--;
        }

        if (mRefCount != 0 || mIsDontDestroy)
            return false;

        mHanddler?.Release();
        mIsReleased = true;
        return true;
    }

    public Exception? GetFailedReason() => mHanddler?.Error;

    public bool IsReleased() => mIsReleased;

    public void Retain() => mRefCount++;

    public void Release() => mRefCount--;

    public void DontDestroyOnLoad() => mIsDontDestroy = true;

    internal void Start(Action<AddressAsset<T>> loaded) => Assets.Load<T>(mAssetName, handle =>
    {
        mHanddler = handle;
        mIsDone = true;
        loaded(this);
    });

    /// <summary>Calls back at once if all earlier callers have had their answer, else after them.</summary>
    internal void WhenComplete(Action<IAsset>? callback)
    {
        if (_hasAnswered)
            callback?.Invoke(this);
        else
            OnCompleteCallback += callback;
    }

    internal void Answer()
    {
        while (OnCompleteCallback is { } waiting)
        {
            OnCompleteCallback = null;
            Guard.Each<IAsset>(waiting, this);
        }

        _hasAnswered = true;
    }

    /// <summary>Dead owners keep their place in the queue, but behind a live one they would hold whole destroyed trees in memory.</summary>
    private void LetGoOfDeadOwners()
    {
        for (var left = mOwners.Count; left > 0; left--)
            mOwners.Enqueue(mOwners.Dequeue() is { IsDestroyed: false } owner ? owner : null);

        _ownersAtNextSweep = mOwners.Count + Math.Max(16, mOwners.Count / 8);
    }
}
