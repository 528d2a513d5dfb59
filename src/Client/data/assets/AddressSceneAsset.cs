namespace Client;

/// <summary>The record of one scene loaded by name.</summary>
public sealed class AddressSceneAsset : IAsset
{
    private readonly string mAssetName;
    private AssetHandle<SceneTemplate> mHanddler;
    private EngineObject? mOwner;
    private OpenScene? _scene;

    internal AddressSceneAsset(string name, bool additive, Action<IAsset>? completed)
    {
        mAssetName = name;
        mHanddler = Assets.Load<SceneTemplate>(name, handle =>
        {
            mHanddler = handle;

            // A scene that is loaded already would else be replaced under the feet of the caller.
            MainThread.Post(() =>
            {
                _scene = handle.Result?.Open(additive);
                completed?.Invoke(this);
            });
        });
    }

    public string assetName() => mAssetName;

    public OpenScene? scene() => _scene;

    public void UnloadScene()
    {
        _scene?.Close();
        _scene = null;
        mHanddler.Release();
    }

    public object? asset() => null;

    public void Attack(EngineObject? obj) => mOwner = obj;

    public bool Update()
    {
        if (mOwner is { IsDestroyed: false })
            return false;

        mHanddler.Release();
        return true;
    }

    public Exception? GetFailedReason() => mHanddler.Error;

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
