namespace Client;

// Loading sprites into what shows them. The target owns the load, so its end releases the sprite.
public static partial class ClientUtils
{
    private static LoadSpriteCache? s_loadSpriteCacheMgr;

    /// <summary>Null while the scene has no sprite cache.</summary>
    public static LoadSpriteCache? LoadSpriteCacheMgr =>
        s_loadSpriteCacheMgr = s_loadSpriteCacheMgr.OrNull() ?? Scene.Find("MonoSingleton")?.Get<LoadSpriteCache>();

    /// <summary>
    /// Shows a sprite in an image. The newest name wins, and the callback of one that it has replaced does not come. A failure keeps
    /// the picture and calls back; an empty name does nothing.
    /// </summary>
    public static void LoadSprite(PolygonImage image, string? assetName, bool isNativeSize = false, Action? callback = null)
    {
        if (string.IsNullOrEmpty(assetName))
            return;
        if (image.assetName == assetName)
            callback?.Invoke();
        else
            ChangeSprite(image, assetName, isNativeSize, callback);
    }

    /// <summary>Shows a sprite in the scene. The callback comes only when there is one: before it is shown, unless it was cached.</summary>
    public static void LoadSprite(SpriteRenderer renderer, string? assetName, Action? callback = null)
    {
        if (CachedSprite(assetName) is { } cached)
        {
            renderer.Sprite = cached;
            callback?.Invoke();
            return;
        }

        Request<Sprite>(assetName, renderer, sprite =>
        {
            if (sprite == null)
                return;
            callback?.Invoke();
            renderer.Sprite = sprite;
        });
    }

    /// <summary>The same for a sprite of the city, where the newest name wins.</summary>
    public static void LoadSprite(MaskSprite maskSprite, string? assetName, Action? callback = null)
    {
        maskSprite.SetCurSpriteName(assetName);
        if (CachedSprite(assetName) is { } cached)
        {
            maskSprite.SetSprite(assetName, cached);
            callback?.Invoke();
            return;
        }

        Request<Sprite>(assetName, maskSprite, sprite =>
        {
            if (sprite == null)
                return;
            callback?.Invoke();
            maskSprite.SetSprite(assetName, sprite);
        });
    }

    /// <summary>Apart from its caller, so that asking for the sprite that is shown allocates nothing.</summary>
    private static void ChangeSprite(PolygonImage image, string assetName, bool isNativeSize, Action? callback)
    {
        image.assetName = assetName;
        if (CachedSprite(assetName) is { } cached)
            Show(cached);
        else
            Request<Sprite>(assetName, image, Show);

        void Show(Sprite? sprite)
        {
            if (image.assetName != assetName)
                return;
            if (sprite != null)
            {
                image.Sprite = sprite;
                if (isNativeSize)
                    image.SetNativeSize();
            }

            callback?.Invoke();
        }
    }

    private static Sprite? CachedSprite(string? assetName) => assetName == null ? null : LoadSpriteCacheMgr?.GetSprite(assetName);

    /// <summary>Answers with the asset, or with null after a failure; not at all once the target is destroyed.</summary>
    private static void Request<T>(string? assetName, Component target, Action<T?> answered) where T : class =>
        CoreUtils.assetService.LoadAssetAsync<T>(assetName, record =>
        {
            if (target.IsDestroyed)
            {
                Log.Warning($"物件已经被销毁了{assetName}");
                return;
            }

            var asset = record.asset() as T;
            if (asset == null)
                Log.Info($"找不到资源2{assetName}");
            answered(asset);
        }, target.Object);
}
