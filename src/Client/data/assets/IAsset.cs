namespace Client;

/// <summary>The record of one load, with the owners and counts that keep the asset loaded.</summary>
public interface IAsset
{
    string assetName();

    OpenScene? scene();

    void UnloadScene();

    /// <summary>Null while it loads, after a failure and after its release.</summary>
    object? asset();

    /// <summary>Attaches an owner: the asset stays loaded at least until that is destroyed.</summary>
    void Attack(EngineObject? obj);

    /// <summary>One step of the unload scan; true if it has just released the asset.</summary>
    bool Update();

    /// <summary>An owner there has asked for it and has had no answer yet.</summary>
    bool IsAwaitedIn(SceneObject place);

    Exception? GetFailedReason();

    bool IsReleased();

    void Retain();

    void Release();

    /// <summary>Keeps the asset for good.</summary>
    void DontDestroyOnLoad();
}
