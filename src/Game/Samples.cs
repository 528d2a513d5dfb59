/*
 * Opens the hub of the sample windows or the SDK's demo on a temporary data folder, which is
 * deleted when the launch returns or throws. Both entry points hand their opening action to the
 * private Run, which passes it through Start to a StartUp command. Start registers that command
 * under STARTUP before it opens the start scene, and the command calls the action last.
 */
using Client;
using Tables;

namespace Launcher;

/// <summary>Shows the sample windows or the SDK's demo with the real services, but without the login and a player's data.</summary>
internal static class Samples
{
    public const string Usage = """
        usage: Game samples|sdk-demo [--language N] [--size WxH] [--script FILE] [--shots FOLDER]
        """;

    public static int Run(CommandLine line) => Run(line, () => CoreUtils.uiManager.ShowUI(SampleWindows.Hub));

    public static int RunSdkDemo(CommandLine line) => Run(line, TessivSDKDemo.Open);

    private static int Run(CommandLine line, Action open)
    {
        var launch = new Launch(line);
        // Without the option this parses the number of English. A word that is no number throws
        // here, before the data folder is made.
        var language = int.Parse(line.Value("--language") ?? $"{(int)SystemLanguage.English}");
        line.RefuseRest();
        launch.ScriptStarting += WindowWatch.Join;
        launch.ScriptStarting += _ => Wording.Use(language);
        var data = Directory.CreateTempSubdirectory("samples-");
        try
        {
            return launch.Run("Samples", () => Start(data.FullName, language, open));
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    private static void Start(string data, int language, Action open)
    {
        AppFolders.Use(ContentFolder.Find(), data);
        Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
        AppFacade.GetInstance().RegisterCommand(AppFacade.STARTUP, () => new StartUp(language, open));
        ClientApp.OpenStartScene();
    }

    private sealed class StartUp(int language, Action open) : GameCmd
    {
        public override void Execute(Notification notification)
        {
            AudioManager.Instance.LoadMainBank();
            // Comes before open(), so the window is built with the language already chosen.
            LanguageUtils.SetLanguage(language);
            CoreUtils.uiManager.SetExitGame(GameLoop.RequestQuit);
            open();
        }
    }
}
