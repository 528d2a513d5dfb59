/*
 * Opens a scene from a template loaded by name and holds the load handle until the scene is
 * unloaded or its owner is gone. The constructor starts the load, and a posted action then opens
 * the scene and calls back. Retain and Release count nothing here, so only UnloadScene and Update
 * give the handle up.
 */
namespace Client;

/// <summary>The record of one scene loaded by name.</summary>
public sealed class AddressSceneAsset : IAsset
{
    private readonly string m_assetName;
    private AssetHandle<SceneTemplate> m_handdler;
    private EngineObject? m_owner;
    private OpenScene? m_scene;

    internal AddressSceneAsset(string name, bool additive, Action<IAsset>? completed)
    {
        m_assetName = name;
        m_handdler = Assets.Load<SceneTemplate>(name, handle =>
        {
            m_handdler = handle;

            // A scene that is loaded already would else be replaced under the feet of the caller.
            MainThread.Post(() =>
            {
                // A failed load leaves the scene null, yet the callback still runs, so the caller
                // has to check scene() or GetFailedReason().
                m_scene = handle.Result?.Open(additive);
                completed?.Invoke(this);
            });
        });
    }

    public string assetName() => m_assetName;

    public OpenScene? scene() => m_scene;

    public void UnloadScene()
    {
        m_scene?.Close();
        m_scene = null;
        m_handdler.Release();
    }

    public object? asset() => null;

    /// <summary>
    /// Holds a single owner; a later call replaces the earlier one.
    /// </summary>
    public void Attack(EngineObject? obj) => m_owner = obj;

    /// <summary>
    /// With no owner attached, the first call releases the handle.
    /// </summary>
    public bool Update()
    {
        if (m_owner is { IsDestroyed: false })
            return false;

        m_handdler.Release();
        return true;
    }

    public bool IsAwaitedIn(SceneObject place) => false;

    public Exception? GetFailedReason() => m_handdler.Error;

    public bool IsReleased() => false;

    public void Retain()
    {
    }

    public void Release()
    {
    }

    public void DontDestroyOnLoad()
    {
    }
}
