using System.IO.Compression;
using System.Reflection;
using System.Security.Cryptography;

namespace Content;

/// <summary>Makes a hot fix: an archive of what has changed in the content since a game was published.</summary>
internal sealed class HotfixArchive(Workspace workspace, TextWriter log)
{
    /// <summary>Holds what the game mounts over its content, which it does only if the file is there.</summary>
    private const string Mounted = "assets/", Mark = Mounted + "settings.json";

    /// <summary>What tells the players of a hot fix does not travel in one.</summary>
    private const string Publication = "server_config.json";

    private static readonly string[] s_mounted = ["atlases", "data", "fx", "materials", "scenes", "skeletons", "textures", "ui", "world"];
    private static readonly string[] s_others = ["BadWordConfig", "CityGrid", "Config", "LightSetting.txt", "Logging.xml", "Plugin.xml"];

    /// <param name="game">The folder that ./publish has left, as the players have it.</param>
    /// <param name="number">Higher than that of any earlier one for the same version.</param>
    public void Make(string game, int number)
    {
        var program = Directory.GetFiles(game, "Game.dll", SearchOption.AllDirectories).FirstOrDefault()
            ?? throw new FileNotFoundException($"{game} is no published game.");
        var version = AssemblyName.GetAssemblyName(program).Version!.ToString(3);
        var changed = Changed(Path.Combine(Path.GetDirectoryName(program)!, "content")).ToLookup(name => PlaceOf(name) != null);
        foreach (var name in changed[false])
            log.WriteLine($"left out: {name}, which only a new version can bring");
        if (!changed[true].Any())
        {
            // There is none before the first that it could take back.
            if (number == 1)
                throw new FileNotFoundException($"A hot fix for {game} would be empty.");
            log.WriteLine("Nothing differs from the published game, so this one takes back those before it.");
        }

        var archive = Path.Combine(workspace.Root, "out", "hotfix", "Android", version, $"{number}.zip");
        Directory.CreateDirectory(Path.GetDirectoryName(archive)!);
        using (var zip = new ZipArchive(File.Create(archive), ZipArchiveMode.Create))
        {
            foreach (var name in changed[true])
            {
                log.WriteLine($"changed: {name}");
                zip.CreateEntryFromFile(Path.Combine(workspace.Output, name), PlaceOf(name)!);
            }

            zip.CreateEntry(Mark).Open().Dispose();
        }

        log.WriteLine($$"""
            Made {{archive}}. These lines in "update" of server_config.json publish it:
                "hotfixVersion": "{{version}},{{number}}|",
                "hotfixDigests": { "{{version}},{{number}}": "{{Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(archive)))}}" }
            """);
    }

    /// <summary>Where the game looks for a hot fix's copy of the file; null if it takes none.</summary>
    private static string? PlaceOf(string name) => name.Split('/')[0] switch
    {
        // The server keeps to the land that the world was begun on.
        "data" when name.EndsWith(".bytes", StringComparison.Ordinal) => null,
        var top when s_mounted.Contains(top) => Mounted + name,
        var top => s_others.Contains(top) ? name : null,
    };

    /// <summary>The changed files of the content. An atlas counts as one, since it is read from one folder.</summary>
    private IEnumerable<string> Changed(string shipped) => workspace.Files(workspace.Output)
        .Select(file => Path.GetRelativePath(workspace.Output, file).Replace('\\', '/'))
        .GroupBy(name => name.StartsWith("atlases/", StringComparison.Ordinal) ? Path.GetDirectoryName(name) : name)
        .Where(part => part.Any(name => name != Publication && !IsSame(Path.Combine(workspace.Output, name), Path.Combine(shipped, name))))
        .SelectMany(part => part);

    private static bool IsSame(string file, string other) =>
        File.Exists(other) && new FileInfo(file).Length == new FileInfo(other).Length
        && File.ReadAllBytes(file).AsSpan().SequenceEqual(File.ReadAllBytes(other));
}
