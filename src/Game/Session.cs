using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Client;
using Server;
using Tables;

namespace Launcher;

/// <summary>The client and its local server on one data folder, which no other run can use meanwhile.</summary>
internal sealed class Session(PlayOptions options) : IDisposable
{
    private static readonly string[] s_libraries = ["libSkiaSharp", "libHarfBuzzSharp", "e_sqlite3"];

    private int? _language = options.Language;
    private FolderLock? _folderLock;
    private ClientApp? _app;
    private StandInSdk? _platform;

    /// <summary>Client and server read the same.</summary>
    private static string? Hotfix => VersionUtil.HasHotfix ? VersionUtil.HotfixRuntimePath : null;

    public PlayOptions Options => options;

    /// <summary>Null on another server.</summary>
    public GameServer? LocalServer { get; private set; }

    public bool HasStarted => _app is { StartFailure: null } && LocalServer?.Ready.IsFaulted != true;

    /// <summary>The window is open by now, so a fault in the files can be told to a player who has no console.</summary>
    public void Start()
    {
        try
        {
            RequireLibraries();
            if (!OpenFolder(ContentFolder.Find()))
                return;

            HotfixTrial.Judge();
            var settings = GameSettings.Current;
            settings.DeveloperMode |= options.IsDeveloper;
            settings.Server = options.Server ?? settings.Server;
            settings.AnswerDelay = options.Delay / 1000.0 ?? settings.AnswerDelay;
            if (settings.Server.Length == 0)
                StartServer(port: 0, webPort: 0);
            (Time.Clock as ManualClock)?.IsPeerInStep = IsServerInStep;
            StartClient();
            DressWindow();
        }
        catch (Exception error)
        {
            GameApp.GiveUp(error.Message, error);
        }
    }

    /// <summary>Stops the local server and starts it again with the same ports and the same world.</summary>
    public void RestartServer()
    {
        var old = LocalServer ?? throw new ScriptException("That needs the local server.");
        old.Dispose();
        StartServer(old.Port, new Uri(old.Site).Port);
    }

    /// <summary>Ends the local server for the rest of the run.</summary>
    public void StopServer()
    {
        (Time.Clock as ManualClock)?.IsPeerInStep = null;
        LocalServer?.Dispose();
        LocalServer = null;
    }

    /// <summary>Ends the client as closing the window does, and starts it again on its data.</summary>
    public void RestartClient()
    {
        // The player may have chosen another one since.
        if (_language != null)
            _language = LanguageUtils.GetLanguage();
        GameLoop.Shutdown();
        GameLoop.Reset(Time.Clock);
        UseFolder(ContentFolder.Find());
        StartClient();
    }

    public void Dispose()
    {
        LocalServer?.Dispose();
        _folderLock?.Dispose();
        if (options.IsThrowaway)
            Directory.Delete(options.Data, recursive: true);
    }

    /// <summary>Without one of them the game would go on, and blame the first picture, text or world that needs it.</summary>
    private static void RequireLibraries()
    {
        if (s_libraries.FirstOrDefault(name => !NativeLibrary.TryLoad(name, typeof(Session).Assembly, null, out _)) is { } missing)
        {
            throw new DllNotFoundException(
                $"{missing} cannot be loaded: it is missing in the game's folder, or the system lacks what it needs, such as fontconfig.");
        }
    }

    private static void DressWindow()
    {
        if (Window.Current is not { IsOffscreen: false } window)
            return;
        Assets.Load<Sprite>("ui_touch[cursor]", cursor => window.SetCursor(cursor.Result));
        Assets.Load<Sprite>("program[emblem]", icon => window.SetIcon(icon.Result));
    }

    // The server has one channel for what it drops and for what it fails at.
    private static void LogOfServer(string text)
    {
        var kind = text.Contains(nameof(Exception)) ? LogKind.Error : LogKind.Warning;
        var firstLine = text.AsSpan().IndexOf('\n') is >= 0 and var end ? text[..end] : text;
        Log.Write(kind, $"Server: {firstLine.TrimEnd()}", firstLine == text ? "" : $"Server: {text}");
    }

    // The login could only show a code and offer to try again, for ever.
    private async Task GiveUpUnlessReady(GameServer server)
    {
        try
        {
            await server.Ready;
        }
        catch (IOException error)
        {
            GameApp.GiveUp(error.Message, error, StartAdvice.On(error.InnerException, options.WorldFolder));
        }
    }

    /// <returns>False if the player has been told why the folder cannot be used.</returns>
    private bool OpenFolder(string content)
    {
        try
        {
            if (!LockFolder())
                return false;

            UseFolder(content);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            GameApp.GiveUp($"The folder {options.Data} cannot be used: {error.Message}", error, StartAdvice.On(error, options.Data));
            return false;
        }
    }

    /// <summary>The server's thread goes by the current language, so it is there from the start.</summary>
    private void UseFolder(string content)
    {
        AppFolders.Use(content, options.Data);
        LanguageUtils.GetLanguage();
    }

    private bool LockFolder()
    {
        try
        {
            _folderLock = new FolderLock(options.Data);
            return true;
        }
        catch (FolderInUseException)
        {
            Device.ShowMessageBox("The game is already running", $"Another window of the game uses {options.Data}.\nGo on playing there.");
            GameLoop.RequestQuit();
            return false;
        }
    }

    private void StartServer(int port, int webPort)
    {
        if (GameSettings.Current.GiftCodeKey.Length == 0)
            GameSettings.Current.GiftCodeKey = RandomNumberGenerator.GetHexString(32, lowercase: true);
        LocalServer = new GameServer(new ServerOptions
        {
            GiftCodeKey = GameSettings.Current.GiftCodeKey,
            Port = port,
            WebPort = webPort,
            Hotfix = Hotfix,
            DatabasePath = options.WorldFile,
            CopyFolder = options.IsThrowaway ? null : ServerOptions.CopyOf(options.WorldFolder),
            Language = () => LanguageUtils.Current,
            Clock = Time.Clock,
            DeveloperMode = GameSettings.Current.DeveloperMode,
            Scenario = options.Scenario,
            MaySettle = (account, key) => options.IsScripted || _platform?.HasAccount(account, key) == true,
            Seed = options.Seed ?? (Time.Clock is ManualClock ? 1 : null),
            Log = LogOfServer,
        });
        GameSettings.Current.OwnServer = GameSettings.Current.Server = LocalServer.Address;
        GameSettings.Current.ServerSite = LocalServer.Site;
        _ = GiveUpUnlessReady(LocalServer);
    }

    private void StartClient()
    {
        _platform = StandInSdk.Current;
        if (options.PlatformFile != null)
            _platform.Switches = StandInSwitches.Parse(File.ReadAllText(options.PlatformFile));
        if (options.Scenario != null)
            _platform.Switches.AgreementVersion = 0;
        if (LocalServer != null)
        {
            _platform.Purchased = (order, player, product) => LocalServer?.Purchase(order, player, product) == true;
            _platform.IsDelivered = order => LocalServer?.HasDelivered(order);
        }

        HotfixInstaller.Installed = OnHotfixInstalled;
        StartUpCommand.LanguageOfRun = _language;

        // A script's pictures must not depend on how busy the machine is.
        if (Time.Clock is ManualClock && !Preferences.Has(PerformanceTester.ScoreKey))
            Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
        _app = ClientApp.OpenStartScene();
    }

    private void OnHotfixInstalled()
    {
        if (LocalServer == null)
            return;

        LocalServer.Reopen(Hotfix);
        _ = GiveUpUnlessReady(LocalServer);
    }

    private bool IsServerInStep()
    {
        if (LocalServer != null)
            return LocalServer.Ready.IsCompleted && CoreUtils.IsInStepWith(LocalServer.Port, LocalServer.IsInStep);

        // Another server cannot be asked, and lives in real time.
        Thread.Sleep(TimeSpan.FromSeconds(1.0 / 60));
        return true;
    }
}
