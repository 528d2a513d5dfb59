using System.Text.Json;
using Client;
using Server;
using Tables;

namespace Launcher;

/// <summary>Mistakes in files of the content folder that the game would read only late, or as if they were missing. Each names its source.</summary>
internal static class ContentFaults
{
    /// <summary>Settings, and the notices that the local server publishes.</summary>
    public static IEnumerable<string> InSettings()
    {
        var notices = Directory.GetFiles(Path.Combine(AppFolders.Content, "web", "notices"), "*.json").Select(FaultIn<ServerNoticeBoardData>);
        var editions = FaultIn<TessivGameConfig>(Path.Combine(AppFolders.Content, $"{nameof(TessivGameConfig)}.json"));
        string?[] faults = [editions, LightFile.FindFault(), LogService.FindFault(), .. notices];
        return faults.OfType<string>();
    }

    /// <summary>Has a server without neighbours play each scenario, which tells too whether the tables make a world and a player.</summary>
    public static List<string> InScenarios()
    {
        var (faults, said) = (new List<string>(), "");
        using var server = new GameServer(new ServerOptions { Seed = 1, IsPopulated = false, Log = message => said = message });
        foreach (var file in Directory.GetFiles(Path.Combine(ContentFolder.Find(), "scenarios")))
        {
            try
            {
                if (server.FindRefusal(File.ReadAllLines(file)) is >= 0 and var line)
                    faults.Add($"{ContentFolder.SourceOf(file)}({line + 1}): {said}");
            }
            catch (Exception error)
            {
                // The next scenario would meet the same.
                faults.Add($"assets/tables: nobody could begin to play with them: {GameServer.Describe(error)}");
                break;
            }
        }

        return faults;
    }

    private static string? FaultIn<T>(string path)
    {
        var text = File.ReadAllText(path);
        try
        {
            SdkJson.Verify<T>(text);
            return null;
        }
        catch (JsonException fault)
        {
            var (line, problem) = JsonFault.Of(text, fault);
            return $"{AppFolders.SourceOf(path)}({line}): {problem}";
        }
    }
}
