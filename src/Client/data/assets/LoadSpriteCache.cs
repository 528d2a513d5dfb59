using System.Diagnostics.CodeAnalysis;

namespace Client;

/// <summary>Keeps the sprites that the interface shows everywhere, so that images get them without waiting for a load.</summary>
public sealed class LoadSpriteCache : Component
{
    public SpriteCacheNameList? cacheList;

    private readonly Dictionary<string, Sprite> m_spCache = [];
    private bool m_isLoaded;

    public void Load()
    {
        if (m_isLoaded)
            return;

        m_isLoaded = true;
        foreach (var name in cacheList?.lstSpriteNameCache ?? [])
            CoreUtils.assetService.LoadAssetAsync<Sprite>(name, Store, Object);
    }

    public Sprite? GetSprite(string name) => m_spCache.GetValueOrDefault(name);

    public bool TryGetSprite(string name, [NotNullWhen(true)] out Sprite? sp) => m_spCache.TryGetValue(name, out sp);

    private void Store(IAsset record)
    {
        if (record.asset() is not Sprite sprite)
            return;

        Log.Info("save sp cache:" + sprite.Name);
        m_spCache.TryAdd(record.assetName(), sprite);
    }
}

/// <summary>The names of the sprites that <see cref="LoadSpriteCache"/> keeps.</summary>
public sealed class SpriteCacheNameList : DataAsset
{
    public List<string> lstSpriteNameCache = [];
}

/// <summary>A list of sprites that loads them together with itself.</summary>
public sealed class SpriteCacheDictionary : DataAsset
{
    public List<Sprite> dicSpriteCache = [];
}
