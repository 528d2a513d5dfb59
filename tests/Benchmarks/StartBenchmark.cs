/*
 * Measures starts in processes of their own, because a start happens only once in each. Without
 * "--data", Run creates a temporary folder and launches this program on it four times in turn: the
 * first makes the world, and three more start with it in place. Each child finds "--data" among
 * its options and goes to StartHere, which plays until the main screen is there, prints the
 * figures and quits.
 */
using System.Diagnostics;
using Client;
using Launcher;

namespace Benchmarks;

/// <summary>Starts the program as a player does, in real time and drawing every frame, and waits for the main screen.</summary>
internal sealed class StartBenchmark : IBenchmark
{
    private const int Starts = 3;

    public string Name => "start";

    /// <param name="options">Go to the game, such as "--size 320x180" where drawing is done in software.</param>
    public void Run(string[] options)
    {
        if (options.Contains("--data"))
        {
            StartHere(options);
            return;
        }

        var data = Directory.CreateTempSubdirectory("benchmark-").FullName;
        for (var start = 0; start <= Starts; start++)
        {
            Console.Write(start == 0 ? "making the world: " : "a later start (4 s and 800 MB allowed): ");
            string[] arguments = [typeof(StartBenchmark).Assembly.Location, Name, "--scenario", "grown", "--data", data, .. options];
            using var game = Process.Start(new ProcessStartInfo("dotnet", arguments)
            {
                Environment =
                {
                    ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy",

                    // As ./play sets them.
                    ["DOTNET_EnableWriteXorExecute"] = "0", ["GLIBC_TUNABLES"] = "glibc.malloc.hugetlb=1",
                },
            });
            // The starts share one folder, so each must have ended before the next begins, and the
            // last before the folder is deleted.
            game!.WaitForExit();
        }

        Directory.Delete(data, recursive: true);
    }

    private static void StartHere(string[] options)
    {
        using var process = Process.GetCurrentProcess();
        double? firstPicture = null;
        GameLoop.Add(FramePhase.End, () =>
        {
            // Counted from the start of the process, so loading the runtime is included.
            var seconds = (DateTime.Now - process.StartTime).TotalSeconds;
            // Only the first frame that ends with the loading screen open sets this; later ones
            // leave it as it is.
            if (CoreUtils.uiManager != null && UI.s_Loading.IsOpen)
                firstPicture ??= seconds;
            // The manager is tested first, because this already runs in frames before it exists.
            if (CoreUtils.uiManager == null || !UI.s_mainInterface.IsActive || UI.s_Loading.IsOpen)
                return;

            // Process keeps the values it has read, so without this the peak could be an old one.
            process.Refresh();
            // Shifting by 20 bits turns bytes into units of 1,048,576: 838,860,800 bytes are
            // printed as 800 MB.
            Console.WriteLine($"{seconds:F2} s and {Time.Frame} frames, a picture after {firstPicture:F2} s, "
                + $"{ThreadClock.Milliseconds / 1000:F2} s of the main thread, {process.PeakWorkingSet64 >> 20} MB at most");
            GameLoop.RequestQuit();
        });
        Play.Run(new CommandLine(options));
    }
}
