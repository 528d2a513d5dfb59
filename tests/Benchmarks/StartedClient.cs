using Client;
using Server;
using Tables;

namespace Benchmarks;

/// <summary>The client's modules without a window, on a clock stepped by hand.</summary>
internal sealed class StartedClient : IDisposable
{
    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("benchmark-");
    private GameServer? _server;

    /// <param name="scenario">GM commands. With them the game is entered on a local server; without, there is no login.</param>
    public StartedClient(string[]? scenario = null)
    {
        GameLoop.Reset(Clock);
        AppFolders.Use(ContentFolder.Find(), _data.FullName);
        Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
        if (scenario == null)
            AppFacade.GetInstance().RemoveCommand(AppFacade.STARTUP);
        else
            StartServer(scenario);
        var app = ClientApp.OpenStartScene();
        while (!app.mCanUpdate)
        {
            if (app.StartFailure != null)
                throw new InvalidOperationException(app.StartFailure);

            Clock.Step();
            Thread.Sleep(1);
        }

        LanguageUtils.SetLanguage((int)SystemLanguage.English);
        while (scenario != null && Shortcuts.FindMediator<CityGlobalMediator>() is not { IsSettled: true })
            Clock.Run(0.1);
    }

    public ManualClock Clock { get; } = new();

    /// <summary>All of a frame before its first GL call.</summary>
    public void Frame()
    {
        Clock.Step();
        FrameRenderer.Prepare();
    }

    public void Dispose()
    {
        GameLoop.Shutdown();
        _server?.Dispose();
        _data.Delete(recursive: true);
    }

    private void StartServer(string[] scenario)
    {
        var server = _server = new GameServer(new ServerOptions
        {
            Port = 0,
            DatabasePath = Path.Combine(_data.FullName, ServerOptions.DatabaseName),
            Clock = Clock,
            DeveloperMode = true,
            Scenario = scenario,
            Seed = 1,
            IsPopulated = false,
        });
        Clock.IsPeerInStep = () => CoreUtils.IsInStepWith(server.Port, server.IsInStep);
        var settings = GameSettings.Current;
        (settings.Server, settings.ServerSite, settings.DeveloperMode) = (server.Address, server.Site, true);
        StandInSdk.Current.Switches.AgreementVersion = 0;
    }
}
