namespace Client;

/// <summary>A component that follows the camera's zoom, and turns it into a level by thresholds of its own.</summary>
public abstract class LevelDetailBase : ObjectPoolItemLogic
{
    /// <summary>Ascending. A level reaches up to and including its threshold; the last one has no end.</summary>
    public float[]? m_lod_array;

    /// <summary>Whether <see cref="UpdateLodOnMove"/> runs too.</summary>
    public bool m_registerCameraMoveHandle;

    /// <summary>Whether it rests while its object is out of view.</summary>
    public bool IsCalcInCameraView;

    private const int Unknown = -1;

    private LevelDetailManager? m_registeredWith;
    private int m_curLod = Unknown, m_lastSeenBand = Unknown;

    protected static float LodDistance => LevelDetailManager.Instance?.GetLodDistance() ?? 0;

    protected static float ModelDistance => LevelDetailManager.Instance?.GetModelDistance() ?? 0;

    /// <summary>The zoom that counts for its levels.</summary>
    protected virtual float LevelDistance => LodDistance;

    /// <summary>Whether somebody else calls <see cref="OnUpdateLod"/>, in place of the manager.</summary>
    protected virtual bool IsToldByOwner => false;

    public void RegisterLod()
    {
        if (m_registeredWith != null || IsToldByOwner || LevelDetailManager.Instance is not { } manager)
            return;

        m_registeredWith = manager;
        manager.AddLodChangeHandler(OnUpdateLod, IsCalcInCameraView ? Object : null);
        if (m_registerCameraMoveHandle)
            manager.AddCameraMoveHandlers(OnUpdateLodOnMove, IsCalcInCameraView ? Object : null);
    }

    public void OnUpdateLod()
    {
        m_curLod = Unknown;
        UpdateLod();
    }

    public void OnUpdateLodOnMove() => UpdateLodOnMove();

    public int GetCurrentLodLevel() => m_curLod != Unknown ? m_curLod : m_curLod = LevelOf(LevelDistance);

    public int GetPreviousLodLevel() => LevelOf(LevelDetailManager.Instance?.GetPreviousLodDistance() ?? 0);

    /// <summary>True at the first call, and whenever the zoom has crossed a threshold since the last, the last threshold too.</summary>
    public bool IsLodChanged()
    {
        var before = m_lastSeenBand;
        return (m_lastSeenBand = BandOf(LevelDistance)) != before;
    }

    public virtual void UpdateLod()
    {
    }

    public virtual void UpdateLodOnMove()
    {
    }

    protected int LevelOf(float distance) => m_lod_array == null ? 0 : Math.Min(BandOf(distance), m_lod_array.Length - 1);

    protected override void OnStart() => OnEnable();

    protected override void OnEnable()
    {
        RegisterLod();
        if (m_registeredWith != null)
            OnUpdateLod();
    }

    protected override void OnDestroy() => Unregister();

    protected override void OnAddObjectItemAction()
    {
        AddAction(ObjectPoolItemActionType.Complete, OnUpdateLod);
        AddAction(ObjectPoolItemActionType.Spwan, OnSpawnAction);
        AddAction(ObjectPoolItemActionType.DeSpwan, OnDespawnAction);
    }

    protected virtual void OnSpawnAction()
    {
        RegisterLod();
        m_curLod = Unknown;
        Enabled = true;
    }

    protected virtual void OnDespawnAction()
    {
        Unregister();
        Enabled = false;
    }

    private int BandOf(float distance)
    {
        var band = 0;
        while (band < m_lod_array?.Length && distance > m_lod_array[band])
            band++;
        return band;
    }

    private void Unregister()
    {
        m_registeredWith?.RemoveLodChangeHandler(OnUpdateLod);
        m_registeredWith?.RemoveCameraMoveHandles(OnUpdateLodOnMove);
        m_registeredWith = null;
    }
}
