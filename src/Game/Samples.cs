using Client;
using Tables;

namespace Launcher;

/// <summary>Shows the sample windows, alerts and tips with the real services, but without the login and a player's data.</summary>
internal static class Samples
{
    public const string Usage = """
        usage: Game samples [--language N] [--size WxH] [--script FILE] [--shots FOLDER]
        """;

    public static int Run(CommandLine line)
    {
        var launch = new Launch(line);
        var language = int.Parse(line.Value("--language") ?? $"{(int)SystemLanguage.English}");
        line.RefuseRest();
        var data = Directory.CreateTempSubdirectory("samples-");
        try
        {
            return launch.Run("Samples", () => Start(data.FullName, language));
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    private static void Start(string data, int language)
    {
        AppFolders.Use(ContentFolder.Find(), data);
        Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
        AppFacade.GetInstance().RegisterCommand(AppFacade.STARTUP, () => new OpenHub(language));
        ClientApp.OpenStartScene();
    }

    private sealed class OpenHub(int language) : GameCmd
    {
        public override void Execute(Notification notification)
        {
            LanguageUtils.SetLanguage(language);
            CoreUtils.uiManager.SetExitGame(GameLoop.RequestQuit);
            CoreUtils.uiManager.ShowUI(SampleWindows.Hub);
        }
    }
}
