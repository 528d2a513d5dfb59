namespace Client;

/// <summary>The record of one asset loaded by name.</summary>
public sealed class AddressAsset<T>(string name) : IAsset where T : class
{
    private const int MostDeadOwners = 16;

    private readonly string m_assetName = name;
    private readonly Queue<EngineObject?> m_owners = new();
    private AssetHandle<T>? m_handdler;
    private int m_refCount;
    private bool m_isDone;
    private bool m_isReleased;
    private bool m_isDontDestroy;
    private Action<IAsset>? m_onCompleteCallback;
    private bool m_hasAnswered;
    private int m_ownersAtNextSweep = 4;

    /// <summary>The frame in which the engine made the asset; below 0 if it was there already.</summary>
    public long MadeIn { get; private set; } = -1;

    public string assetName() => m_assetName;

    public OpenScene? scene() => null;

    public void UnloadScene()
    {
    }

    public object? asset() => m_handdler?.Result;

    public void Attack(EngineObject? obj)
    {
        m_owners.Enqueue(obj);
        m_refCount++;
        if (m_owners.Count >= m_ownersAtNextSweep)
            LetGoOfDeadOwners();
    }

    public bool Update()
    {
        if (!m_isDone)
            return false;

        // A parked owner is only resting: it will need the asset again.
        if (m_owners.TryPeek(out var oldest) && oldest is null or { IsDestroyed: true })
        {
            m_owners.Dequeue();
            m_refCount--;
        }

        if (m_refCount != 0 || m_isDontDestroy)
            return false;

        m_handdler?.Release();
        m_isReleased = true;
        return true;
    }

    public bool IsAwaitedIn(SceneObject place) =>
        !m_hasAnswered && m_owners.Any(owner => owner is SceneObject { IsDestroyed: false } part && part.IsWithin(place));

    public Exception? GetFailedReason() => m_handdler?.Error;

    public bool IsReleased() => m_isReleased;

    public void Retain() => m_refCount++;

    public void Release() => m_refCount--;

    public void DontDestroyOnLoad() => m_isDontDestroy = true;

    internal void Start(Action<AddressAsset<T>> loaded)
    {
        var isThere = true;
        Assets.Load<T>(m_assetName, handle =>
        {
            m_handdler = handle;
            m_isDone = true;
            MadeIn = isThere ? -1 : Time.Frame;
            loaded(this);
        });
        isThere = false;
    }

    /// <summary>Calls back at once if all earlier callers have had their answer, else after them.</summary>
    internal void WhenComplete(Action<IAsset>? callback)
    {
        if (m_hasAnswered)
            callback?.Invoke(this);
        else
            m_onCompleteCallback += callback;
    }

    internal void Answer()
    {
        while (m_onCompleteCallback is { } waiting)
        {
            m_onCompleteCallback = null;
            Guard.Each<IAsset>(waiting, this);
        }

        m_hasAnswered = true;
    }

    /// <summary>
    /// Dead owners keep their place in the queue, so that a window soon finds its assets again. But behind a live one they would pile up
    /// without end, and hold whole destroyed trees in memory.
    /// </summary>
    private void LetGoOfDeadOwners()
    {
        var placesLeft = MostDeadOwners;
        for (var left = m_owners.Count; left > 0; left--)
        {
            var owner = m_owners.Dequeue();
            if (owner is { IsDestroyed: false })
                m_owners.Enqueue(owner);
            else if (placesLeft-- > 0)
                m_owners.Enqueue(null);
            else
                m_refCount--;
        }

        m_ownersAtNextSweep = m_owners.Count + Math.Max(4, m_owners.Count / 8);
    }
}
