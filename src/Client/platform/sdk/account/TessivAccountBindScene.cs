namespace Client;

/// <summary>Hands out the binding scene of each route.</summary>
public sealed class TessivAccountBindScene(ISdkObject? handle) : TessivObject(handle)
{
    public TessivThirdPartyAccountBindingScene getThirdPartyAccountBindingScene() => new(CallObject("getThirdPartyAccountBindingScene"));

    public TessivPassportBindingScene getTessivPassportBindingScene() => new(CallObject("getTessivPassportBindingScene"));

    public TessivGameCenterBindingScene getGameCenterBindingScene() => new();
}

/// <summary>Binds an identity at an outside service to the current account.</summary>
public sealed class TessivThirdPartyAccountBindingScene(ISdkObject? handle) : TessivObject(handle)
{
    private const string Listener = "bindscene.TessivThirdPartyAccountBindingScene$TessivThirdPartyAccountBindListener";

    public void bind(TessivThirdPartyAuthorizationProfile profile, BindCallback? callback) =>
        mObject.Call("bind", profile.GetObject(), new SceneListener(Listener, callback));
}

/// <summary>Binds a name and a password, which the SDK asks for, to the current account.</summary>
public sealed class TessivPassportBindingScene(ISdkObject? handle) : TessivObject(handle)
{
    private const string Listener = "bindscene.TessivPassportBindingScene$TessivPassportBindingListener";

    public void bind(BindCallback? callback)
    {
        mObject.Call("setBehavior", TessivPassportLoginScene.Behavior);
        mObject.Call("bind", ActivityBridge.currentActivity, new SceneListener(Listener, callback));
    }
}

/// <summary>Game Center has no object in this SDK, and no edition offers its button.</summary>
public sealed class TessivGameCenterBindingScene : TessivObject
{
    /// <summary>Never calls back.</summary>
    public void bind(BindCallback? callback)
    {
    }
}
