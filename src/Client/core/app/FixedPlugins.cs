namespace Client;

/// <summary>The framework's services, for an application that does not read the plugin configuration.</summary>
public sealed class CorePlugin() : Plugin(nameof(CorePlugin))
{
    protected override void OnAddModule()
    {
        AddModule<ILogService>(new LogService());
        AddModule<INetServcice>(new NetService());
        AddModule<IAssetService>(new AddressAssetService());
        AddModule<IAudioService>(new AudioService());
        AddModule<IUIManager>(new UIManager());
        AddModule<IInputManager>(new InputManager());
        AddModule<IADService>(new ADService());
        AddModule<IHotFixService>(new HotFixService_Native());
    }
}

/// <summary>The modules of the game's side.</summary>
public sealed class ClientPlugin() : Plugin(nameof(ClientPlugin))
{
    protected override void OnAddModule() => AddModule(new ItemFlyAniManager());
}

/// <summary>The modules that need the game logic compiled in. There are none, but a configuration may name the plugin.</summary>
public sealed class NativePlugin() : Plugin(nameof(NativePlugin));
