namespace Client;

/// <summary>The idle labels or icons of one template. One that is given back fades out before it can be taken again.</summary>
public sealed class LodPopViewObjectCache(string assetName, PopViewType viewType)
{
    public const float SmoothTime = 0.2f;

    private static readonly Vector3 s_away = new(99999);

    /// <summary>Those that fade, and those that wait; the latter once more in the stack.</summary>
    private readonly HashSet<SceneObject> m_held = [];
    private readonly Stack<SceneObject> m_objPool = [];

    public string AssetName => assetName;

    public PopViewType ViewType => viewType;

    public bool HasCache() => m_objPool.Count > 0;

    public SceneObject? Pop()
    {
        if (!m_objPool.TryPop(out var taken))
            return null;

        m_held.Remove(taken);
        taken.SetActive(true);
        taken.Get<TerrainUIItem>()?.InPool = false;
        return taken.OrNull();
    }

    public void Push(SceneObject given)
    {
        m_held.Add(given);
        given.Name = assetName;
        given.Get<TerrainUIItem>()?.SetUIFadeShow(TerrainUIItem.FadeType.AllFadeOut);
        given.Get<LevelDetailAutoScale>()?.SetLogicActive(false);
        Timer.Start(SmoothTime, () => Park(given), owner: given);
    }

    /// <summary>The scene outlives the pool.</summary>
    public void DestroyAll()
    {
        foreach (var held in m_held)
            CoreUtils.assetService?.Destroy(held.OrNull());
        m_held.Clear();
        m_objPool.Clear();
    }

    private void Park(SceneObject given)
    {
        given.Get<TerrainUIItem>()?.InPool = true;
        given.Get<LevelDetailAutoScale>()?.ForceSetLogicActiveFalse();
        given.SetActive(false);

        // Out of view, its scaler no longer hears of the zoom.
        if (viewType == PopViewType.Obj)
            given.Position = s_away;
        m_objPool.Push(given);
    }
}
