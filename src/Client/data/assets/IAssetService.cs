namespace Client;

/// <summary>Loads assets by name, makes objects from templates and takes them back. Main thread only.</summary>
public interface IAssetService : IModule
{
    /// <summary>The bytes of a file, or null. For a file of the content, an installed hot fix's copy can take its place.</summary>
    byte[]? LoadFile(string path, bool readHotfix);

    /// <summary>Reads a file or a web address. Calls back once, never inside the call, with null after any failure.</summary>
    void LoadFileAsync(string path, Action<byte[]?>? completed);

    /// <summary>
    /// Loads an asset for good. The callback can come inside the call; after a failure the record has no asset. A blank name gives
    /// null and no callback.
    /// </summary>
    IAsset? LoadAssetAsync<T>(string? assetName, Action<IAsset>? completed) where T : class;

    /// <summary>Loads an asset that is released some time after its owners have been destroyed.</summary>
    IAsset? LoadAssetAsync<T>(string? assetName, Action<IAsset>? completed, EngineObject? autoDestroyOwner) where T : class;

    /// <summary>Whether a part of the place, or the place itself, waits for an asset that it is to own.</summary>
    bool IsLoadingFor(SceneObject place);

    IAsset LoadSceneAssetAsync(string assetName, bool addictive, Action<IAsset>? completed);

    /// <summary>
    /// Makes an object from a template, or takes one from its pool; in the next frame at the earliest. A template that fails to load
    /// arrives as an empty object marked <see cref="SceneObject.IsMissingAsset"/>.
    /// </summary>
    void Instantiate(string? assetName, Action<SceneObject>? completed);

    /// <summary>The same, unless the instance is deprecated while the request waits.</summary>
    void Instantiate(string? assetName, Action<SceneObject>? completed, IAssetInstance? assetInstance);

    void InstantiateOnePerFrame(string? assetName, Action<SceneObject>? completed);

    void InstantiateOnePerFrame(string? assetName, Action<SceneObject>? completed, IAssetInstance? assetInstance);

    /// <summary>Queues the request; each frame serves as many as the graphics quality allows.</summary>
    void InstantiateSlowly(string? assetName, Action<SceneObject>? completed);

    void InstantiateSlowly(string? assetName, Action<SceneObject>? completed, IAssetInstance? assetInstance);

    /// <summary>Gives an object back: into its pool if it has one, else it is destroyed.</summary>
    void Destroy(SceneObject? gameObject);

    void Destroy(SceneObject? gameObject, float fadeTime);

    /// <summary>A plain copy of a loaded template, made inside the call.</summary>
    SceneObject Instantiate(SceneObject gameObject);

    /// <summary>Names the update server and starts fetching the remote resources.</summary>
    void SetDownloadUrl(string? downloaUrl);

    /// <summary>Fills the pools that the warm-up profile lists, once.</summary>
    void WarmupAllPoolItems();
}
