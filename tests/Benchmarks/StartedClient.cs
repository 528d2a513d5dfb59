using Client;
using Tables;

namespace Benchmarks;

/// <summary>The client's modules without a window and without a login, on a clock stepped by hand.</summary>
internal sealed class StartedClient : IDisposable
{
    private readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("benchmark-");

    public StartedClient()
    {
        GameLoop.Reset(Clock);
        AppFolders.Use(ContentFolder.Find(), _data.FullName);
        Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
        AppFacade.GetInstance().RemoveCommand(AppFacade.STARTUP);
        var app = ClientApp.OpenStartScene();
        while (!app.mCanUpdate)
        {
            if (app.StartFailure != null)
                throw new InvalidOperationException(app.StartFailure);

            Clock.Step();
            Thread.Sleep(1);
        }

        LanguageUtils.SetLanguage((int)SystemLanguage.English);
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
        _data.Delete(recursive: true);
    }
}
