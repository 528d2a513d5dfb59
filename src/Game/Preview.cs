using Client;
using Tables;

namespace Launcher;

/// <summary>Draws the game's templates with its services running, but without the login and without touching a player's data.</summary>
internal static class Preview
{
    private const int MostStartFrames = 6000;

    public static int Run(CommandLine line)
    {
        var data = Directory.CreateTempSubdirectory("preview-");
        try
        {
            AppFolders.Use(ContentFolder.Find(), data.FullName);
            Preferences.SetFloat(PerformanceTester.ScoreKey, 100);
            var preview = new TemplatePreview(line);
            var exitCode = preview.Run(clock => StartServices(clock, preview.Language));
            return preview.OnlyLoads && !AreSettingsSound() ? 1 : exitCode;
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    /// <summary>In play, a file of the platform's that cannot be read counts as missing.</summary>
    private static bool AreSettingsSound()
    {
        string?[] faults = [SdkJson.FaultIn<TessivServerConfig>("server_config"), SdkJson.FaultIn<TessivGameConfig>(nameof(TessivGameConfig))];
        foreach (var fault in faults.OfType<string>())
            Console.Error.WriteLine(fault);
        return faults.All(fault => fault == null);
    }

    private static void StartServices(ManualClock clock, int language)
    {
        AppFacade.GetInstance().RemoveCommand(AppFacade.STARTUP);
        var app = ClientApp.OpenStartScene();
        for (var frame = 0; !app.mCanUpdate; frame++)
        {
            if (app.StartFailure != null || frame > MostStartFrames)
                throw new InvalidOperationException(app.StartFailure ?? "The services do not get ready.");

            clock.Settle();
            clock.Step();
        }

        // The preview brings a camera of its own.
        Camera.Main?.Object.Destroy();
        LanguageUtils.SetLanguage(language);
    }
}
