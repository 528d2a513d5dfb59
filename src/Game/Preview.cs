/*
 * Runs the template preview on a temporary data folder, which is deleted at the end even when the
 * run throws. The preview calls back into StartServices with its clock, and that opens the
 * client's start scene and steps the clock until the client can update. When the preview only
 * loads, faults found in the content also decide the exit code.
 */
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
            // The scenarios are checked on another thread while the preview loads; Result below
            // waits for that check to end.
            var scenarios = preview.OnlyLoads ? Task.Run(ContentFaults.InScenarios) : Task.FromResult<List<string>>([]);
            var exitCode = preview.Run(clock => StartServices(clock, preview.Language));
            if (!preview.OnlyLoads)
                return exitCode;

            List<string> faults = [.. ContentFaults.InSettings(), .. scenarios.Result];
            faults.ForEach(Console.Error.WriteLine);
            return faults.Count > 0 ? 1 : exitCode;
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    private static void StartServices(ManualClock clock, int language)
    {
        AppFacade.GetInstance().RemoveCommand(AppFacade.STARTUP);
        var app = ClientApp.OpenStartScene();
        for (var frame = 0; !app.mCanUpdate; frame++)
        {
            // Frame 6001 is the first above the limit, so a client that never gets ready is given
            // up after 6001 steps.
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
