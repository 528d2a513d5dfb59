using Client;
using Tables;

namespace Launcher;

/// <summary>Draws the game's templates with its services running, but without the login and without touching a player's data.</summary>
internal static class Preview
{
    private const int MostStartFrames = 6000;

    public static int Run(string[] arguments)
    {
        var data = Directory.CreateTempSubdirectory("preview-");
        try
        {
            AppFolders.Use(ContentFolder.Find(), data.FullName);
            var preview = new TemplatePreview(new CommandLine(arguments));
            return preview.Run(clock => StartServices(clock, preview.Language));
        }
        catch (FormatException error)
        {
            Console.Error.WriteLine($"{error.Message}\n{TemplatePreview.Usage}");
            return 2;
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    private static void StartServices(ManualClock clock, int language)
    {
        AppFacade.GetInstance().RemoveCommand(AppFacade.STARTUP);
        var app = new SceneObject("GameApp").Add(new ClientApp { logLevel = LogKind.Warning });
        for (var frame = 0; !app.mCanUpdate; frame++)
        {
            if (app.StartFailure != null || frame > MostStartFrames)
                throw new InvalidOperationException(app.StartFailure ?? "The services do not get ready.");

            clock.Step();
            Thread.Sleep(1);
        }

        LanguageUtils.SetLanguage(language);
    }
}
