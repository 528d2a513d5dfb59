using System.Diagnostics;
using Hotfix;

namespace Client;

/// <summary>Runs the compiled-in game logic, after an installed hot patch has replaced the methods that it mends.</summary>
public sealed class HotFixService_Native : Module, IHotFixService
{
    private Game? mGame;
    private IAssetService? mAssetService;

    public override void BeforeInit() => mAssetService = mPluginManager.FindModule<IAssetService>();

    public override void Init()
    {
        if (mAssetService == null)
            PatchAndReportReady();
        else
            mAssetService.WaitInitAsync(PatchAndReportReady);
    }

    public override void AfterInit()
    {
        mGame = new Game();
        mGame.Initialize(mPluginManager, nameof(HotFixService_Native));
    }

    public override void Update() => mGame?.Update();

    public override void Shut()
    {
        base.Shut();
        mGame?.Shut();
    }

    public HotfixMode GetHotfixMode() => HotfixMode.NativeCode;

    public IHotfixObject Instantiate(string typeName, params object?[] args) => new HotfixObject_Native(typeName, args);

    public T Instantiate<T>(string typeName, params object?[] args) => (T)Instantiate(typeName, args).Object;

    public T Instantiate<T>(Type type) => (T)Instantiate(type);

    public object Instantiate(Type type) => Activator.CreateInstance(type)!;

    public object? Invoke(IHotfixObject? hotfixObject, string method, params object?[] args) => hotfixObject?.Invoke(method, args);

    public object? InvokeParent(IHotfixObject? hotfixObject, string parentTypeName, string method, params object?[] args) =>
        hotfixObject?.InvokeParent(parentTypeName, method, args);

    public object? InvokeStatic(string typeName, string method, params object?[] args) =>
        HotfixObject_Native.Call(HotfixObject_Native.FindType(typeName), null, method, args);

    public object? GetAppdomain() => null;

    private void PatchAndReportReady()
    {
        try
        {
            ApplyPatch(VersionUtil.AppVersion, VersionUtil.HotfixNumber);
        }
        catch (Exception error)
        {
            // The file was downloaded and can be anything; the game then runs as it was shipped.
            Log.Error($"hotfix.patch refused: {error.GetBaseException().Message}");
        }

        OnInitialized();
    }

    private static void ApplyPatch(string version, int hotfixNumber)
    {
        var path = Path.Combine(AppFolders.Persistent, $"{version}/{hotfixNumber}/Hotfix.patch.bytes");
        if (!File.Exists(path))
            return;

        var bytes = File.ReadAllBytes(path);
        if (bytes.Length == 0)
        {
            Log.Info("do not find hotfix.patch ...");
            return;
        }

        CoreUtils.Decrypt(bytes);
        Log.Info("loading hotfix.patch ...");
        var stopwatch = Stopwatch.StartNew();
        HotPatch.Apply(bytes, version, hotfixNumber, GameSettings.Current.PatchPublicKey);
        Log.Info($"patch hotfix, using {stopwatch.ElapsedMilliseconds} ms");
    }
}
