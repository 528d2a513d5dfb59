namespace Client;

/// <summary>Starts the developer's screens for trying the platform SDK, beneath the game's windows and alerts.</summary>
public sealed class TessivSDKDemo : Component
{
    /// <summary>Opens the demo's scene in a started client.</summary>
    public static void Open()
    {
        PlatformMessages.Install();
        Assets.Require<SceneTemplate>(nameof(TessivSDKDemo)).Open(additive: true);
    }

    protected override void OnStart() => Assets.Instantiate("TessivSDK", CoreUtils.uiManager.GetUILayer(UILayer.FullViewLayer).Object);
}
