namespace Client;

/// <summary>Spreads the rebuilding of formations over frames when the zoom changes, and keeps the frames of all kinds of figures.</summary>
public sealed class TroopLodMgr : MonoSingleton<TroopLodMgr>
{
    private readonly Dictionary<string, SpriteAniConfig> m_spriteAniConfigDict = [];
    private readonly Dictionary<string, Action?> m_loadSpriteAniCallback = [];
    private readonly Queue<MapFormation> m_troops = [], m_guardians = [];

    /// <summary>It waits once, however often it asks.</summary>
    public void AddUpdateFormationRequest(MapFormation formation)
    {
        if (!formation.IsQueued)
            (formation is Guardian ? m_guardians : m_troops).Enqueue(formation);
        formation.IsQueued = true;
    }

    public bool IsContainsSpriteAniConfig(string name) => m_spriteAniConfigDict.ContainsKey(name);

    public SpriteAniConfig? GetSpriteAniConfig(string name) => m_spriteAniConfigDict.GetValueOrDefault(name);

    /// <summary>
    /// Calls back, inside the call if it can, once the frames of that template are there. A failed load is tried anew next time.
    /// </summary>
    public void LoadSpriteAniConfig(string name, Action? callback)
    {
        if (IsContainsSpriteAniConfig(name))
        {
            callback?.Invoke();
            return;
        }

        var isLoading = m_loadSpriteAniCallback.TryGetValue(name, out var earlier);
        m_loadSpriteAniCallback[name] = earlier + callback;
        if (!isLoading)
            Decode(name, () => CoreUtils.assetService.LoadAssetAsync<SpriteAniConfig>(name + SpriteAniConfig.Suffix, Loaded, Object));

        void Loaded(IAsset record) => Keep(name, record);
    }

    /// <summary>Forgets whoever waits. What is loaded stays.</summary>
    public void DropPending()
    {
        m_loadSpriteAniCallback.Clear();
        foreach (var formation in m_troops.Concat(m_guardians))
            formation.IsQueued = false;
        m_troops.Clear();
        m_guardians.Clear();
    }

    protected override void Clear() => DropPending();

    protected override void OnUpdate()
    {
        RebuildNext(m_troops);
        RebuildNext(m_guardians);
    }

    private static void RebuildNext(Queue<MapFormation> waiting)
    {
        if (!waiting.TryDequeue(out var formation))
            return;

        formation.IsQueued = false;
        formation.OrNull()?.UpdateLodNow();
    }

    /// <summary>Has workers decode the figure's pages first: the data asset would hold up the frame for it.</summary>
    private void Decode(string name, Action decoded)
    {
        if (Assets.FindFile($"textures/{name}_mask.png") == null)
        {
            decoded();
            return;
        }

        CoreUtils.assetService.LoadAssetAsync<Sprite>(
            $"{name}[idle_0_0]", _ => CoreUtils.assetService?.LoadAssetAsync<Texture>($"{name}_mask", _ => decoded(), Object), Object);
    }

    private void Keep(string name, IAsset record)
    {
        m_loadSpriteAniCallback.Remove(name, out var waiting);
        if (IsDestroyed || record.asset() is not SpriteAniConfig config)
            return;

        m_spriteAniConfigDict[name] = config;
        Guard.Each(waiting);
    }
}
