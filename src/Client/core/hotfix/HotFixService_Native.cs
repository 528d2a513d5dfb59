/*
 * Puts the hot patch on disk, if there is one, into the running process, then forwards the
 * module's callbacks to the game logic. BeforeInit looks up the asset service, and Init hands it
 * the patching step as a callback, or patches at once when there is no such service. A refused
 * patch is logged and start-up goes on. The members that take a class or method name go through
 * HotfixObject_Native.
 */
using System.Diagnostics;
using Hotfix;

namespace Client;

/// <summary>Runs the compiled-in game logic, after an installed hot patch has replaced the methods that it mends.</summary>
public sealed class HotFixService_Native : Module, IHotFixService
{
    /// <summary>
    /// Null until AfterInit, so an earlier Update or Shut reaches no game.
    /// </summary>
    private Game? m_game;
    private IAssetService? m_assetService;

    public override void BeforeInit() => m_assetService = mPluginManager.FindModule<IAssetService>();

    public override void Init()
    {
        if (m_assetService == null)
            PatchAndReportReady();
        else
            m_assetService.WaitInitAsync(PatchAndReportReady);
    }

    public override void AfterInit()
    {
        m_game = new Game();
        m_game.Initialize(mPluginManager, nameof(HotFixService_Native));
    }

    public override void Update() => m_game?.Update();

    public override void Shut()
    {
        base.Shut();
        m_game?.Shut();
    }

    public HotfixMode GetHotfixMode() => HotfixMode.NativeCode;

    public IHotfixObject Instantiate(string typeName, params object?[] args) => new HotfixObject_Native(typeName, args);

    public T Instantiate<T>(string typeName, params object?[] args) => (T)Instantiate(typeName, args).Object;

    public T Instantiate<T>(Type type) => (T)Instantiate(type);

    public object Instantiate(Type type) => Activator.CreateInstance(type)!;

    /// <summary>
    /// A null object gives null instead of an exception.
    /// </summary>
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

        // Stands after the try, so a missing or refused patch still lets the module report that it
        // is ready.
        OnInitialized();
    }

    private static void ApplyPatch(string version, int hotfixNumber)
    {
        // The game can have restarted within the process, for another hot fix than this one.
        HotPatch.Revert();
        // Version "1.2.0" with hot fix 7 gives "1.2.0/7/Hotfix.patch.bytes" under the persistent
        // folder.
        var path = Path.Combine(AppFolders.Persistent, $"{version}/{hotfixNumber}/Hotfix.patch.bytes");
        if (!File.Exists(path))
            return;

        var bytes = File.ReadAllBytes(path);
        if (bytes.Length == 0)
        {
            Log.Info("do not find hotfix.patch ...");
            return;
        }

        // Works on the array in place, and must come before Apply, which reads the first 64 bytes
        // as the signature.
        CoreUtils.Decrypt(bytes);
        Log.Info("loading hotfix.patch ...");
        var stopwatch = Stopwatch.StartNew();
        // Throws when the signature does not fit this version and number, so the line below logs
        // only patches that took.
        HotPatch.Apply(bytes, version, hotfixNumber, GameSettings.Current.PatchPublicKey);
        Log.Info($"patch hotfix, using {stopwatch.ElapsedMilliseconds} ms");
    }
}
