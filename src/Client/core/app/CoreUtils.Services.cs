/*
 * Gives static access to the framework's services by caching what the plugin manager finds. A
 * property's getter passes its field by reference to one shared helper, which returns the cached
 * service or searches for it by the field's interface type. The modules must be registered before
 * a search can succeed, and ClearCore empties the fields at shutdown so that a restarted game
 * finds its new modules.
 */
namespace Client;

// The services. Each is looked up among the modules when it is first asked for.
public static partial class CoreUtils
{
    /// <summary>
    /// ClearCore finds these fields by reflection, as non-public static ones whose type is an
    /// IModule. A public cache field would be skipped and keep a module that has been shut down.
    /// </summary>
    private static ILogService? s_logService;
    private static IHotFixService? s_hotService;
    private static IInputManager? s_inputManager;
    private static INetServcice? s_netService;
    private static IDataService? s_dataService;
    private static IAssetService? s_assetService;
    private static IAudioService? s_audioService;
    private static IUIManager? s_uiManager;
    private static IADService? s_adService;

    public static ILogService logService
    {
        get => Service(ref s_logService)!;
        // An assigned service is returned without any lookup until ClearCore empties the field.
        set => s_logService = value;
    }

    public static IHotFixService hotService
    {
        get => Service(ref s_hotService)!;
        set => s_hotService = value;
    }

    public static IInputManager inputManager
    {
        get => Service(ref s_inputManager)!;
        set => s_inputManager = value;
    }

    public static INetServcice netService
    {
        get => Service(ref s_netService)!;
        set => s_netService = value;
    }

    public static IDataService dataService
    {
        get => Service(ref s_dataService)!;
        set => s_dataService = value;
    }

    public static IAssetService assetService
    {
        get => Service(ref s_assetService)!;
        set => s_assetService = value;
    }

    public static IAudioService audioService
    {
        get => Service(ref s_audioService)!;
        set => s_audioService = value;
    }

    public static IUIManager uiManager
    {
        get => Service(ref s_uiManager)!;
        set => s_uiManager = value;
    }

    public static IADService adService
    {
        get => Service(ref s_adService)!;
        set => s_adService = value;
    }

    /// <summary>
    /// Whether a server on this machine, asked with the client's port and its bytes sent and received, agrees with every link.
    /// </summary>
    public static bool IsInStepWith(int serverPort, Func<int, long, long, bool> agrees) =>
        s_netService?.Traffic.All(link => link.ServerPort != serverPort || agrees(link.ClientPort, link.Sent, link.Received)) != false;

    /// <summary>The game's global constants.</summary>
    public static ConfigDefine Config => dataService.QueryRecord<ConfigDefine>(0)
        ?? throw new InvalidDataException("The table Config has no row 0.");

    /// <summary>
    /// A search that finds nothing leaves the field null, so a service asked for too early is
    /// searched for again on the next call.
    /// </summary>
    private static T? Service<T>(ref T? cache) where T : class, IModule => cache ??= PluginManager.Instance.FindModule<T>();
}
