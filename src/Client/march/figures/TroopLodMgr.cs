namespace Client;

/// <summary>Spreads the rebuilding of formations over frames when the zoom changes, and keeps the frames of all kinds of figures.</summary>
public sealed class TroopLodMgr : MonoSingleton<TroopLodMgr>
{
    private readonly Dictionary<string, SpriteAniConfig> m_spriteAniConfigDict = [];
    private readonly Dictionary<string, Action?> m_loadSpriteAniCallback = [];

    public bool IsContainsSpriteAniConfig(string name) => m_spriteAniConfigDict.ContainsKey(name);

    public SpriteAniConfig? GetSpriteAniConfig(string name) => m_spriteAniConfigDict.GetValueOrDefault(name);

    /// <summary>Calls back, inside the call if it can, once the frames of that template are there. A failed load is tried anew next time.</summary>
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
            CoreUtils.assetService.LoadAssetAsync<SpriteAniConfig>(name + SpriteAniConfig.Suffix, record => Keep(name, record), Object);
    }

    /// <summary>Forgets whoever waits. What is loaded stays.</summary>
    public void DropPending()
    {
        m_loadSpriteAniCallback.Clear();
    }

    protected override void Clear() => DropPending();

    private void Keep(string name, IAsset record)
    {
        m_loadSpriteAniCallback.Remove(name, out var waiting);
        if (IsDestroyed || record.asset() is not SpriteAniConfig config)
            return;

        m_spriteAniConfigDict[name] = config;
        Guard.Each(waiting);
    }
}
