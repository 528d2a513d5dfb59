using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Content;

/// <summary>A restored package of which something goes to players, with what it says of its licence.</summary>
/// <param name="Declared">The name of a standard licence, or of several to choose from: "MS-PL OR Apache-2.0".</param>
internal sealed partial record Package(Workspace Workspace, string Name, string Folder, string Author, string? Copyright, string? Declared)
{
    private const string StandardTexts = "assets/licences";
    private const string Restored = "src/Game/obj/project.assets.json";
    private const string ArtPackages = "package.json";
    private const string Runtime = "Microsoft.NETCore.App.Runtime";

    /// <summary>What the packages and their texts depend on.</summary>
    public static IEnumerable<string> Sources => [StandardTexts, Restored, ArtPackages, "node_modules/.package-lock.json"];

    /// <summary>Whether it brings code of its own and somebody else's native library that this calls.</summary>
    private bool IsBinding { get; init; }

    [GeneratedRegex("^(?<licence>licen[cs]e|copying)|^notice|^third-?party-?notices", RegexOptions.IgnoreCase)]
    private static partial Regex NameOfText { get; }

    /// <summary>The libraries in the game's folder, .NET itself among them; none before the game has first been restored.</summary>
    public static IEnumerable<Package> Libraries(Workspace workspace)
    {
        if (workspace.Files(Restored) is not [var file])
            yield break;

        using var restored = JsonDocument.Parse(File.ReadAllText(file));
        var root = restored.RootElement;
        var folders = root.GetProperty("packageFolders").EnumerateObject().Select(folder => folder.Name).ToList();
        var libraries = root.GetProperty("libraries");
        foreach (var library in root.GetProperty("targets").EnumerateObject().First().Value.EnumerateObject().Where(IsShipped))
            yield return Read(Text(libraries.GetProperty(library.Name), "path")!) with { IsBinding = BindsNative(library.Value) };

        // Its text is the same for every system. The range names one version: "[10.0.1, 10.0.1]". Some SDKs bring the runtime along.
        var runtime = root.GetProperty("project").GetProperty("frameworks").EnumerateObject().First().Value
            .GetProperty("downloadDependencies").EnumerateArray()
            .FirstOrDefault(package => Text(package, "name")!.StartsWith(Runtime, StringComparison.Ordinal));
        yield return runtime.ValueKind == JsonValueKind.Undefined
            ? new Package(workspace, ".NET", Path.GetFullPath("../../..", RuntimeEnvironment.GetRuntimeDirectory()), "Microsoft", null, "MIT")
            : Read($"{Text(runtime, "name")!.ToLowerInvariant()}/{Text(runtime, "version")!.Trim('[').Split(',')[0]}") with { Name = ".NET" };

        Package Read(string path) => OfLibrary(workspace, folders.Select(folder => Path.Combine(folder, path)).First(Directory.Exists));
    }

    /// <summary>The packages of icons, emoji and fonts; none on a machine without npm.</summary>
    public static IEnumerable<Package> Art(Workspace workspace)
    {
        if (workspace.Files(ArtPackages) is not [var file])
            yield break;

        using var list = JsonDocument.Parse(File.ReadAllText(file));
        foreach (var name in list.RootElement.GetProperty("dependencies").EnumerateObject().Select(package => package.Name))
        {
            if (workspace.Package(name) is not { } folder)
                continue;
            using var description = JsonDocument.Parse(File.ReadAllText(Path.Combine(folder, "package.json")));
            yield return new Package(workspace, name, folder, "", null, Text(description.RootElement, "license"));
        }
    }

    /// <summary>
    /// The texts that the package brings, if no licence is among them the standard text of the one that it names, and what it leaves out of
    /// the works of others in it.
    /// </summary>
    /// <exception cref="ContentException">A licence is missing.</exception>
    public IEnumerable<string> Texts()
    {
        var own = Directory.EnumerateFiles(Folder).Order(StringComparer.OrdinalIgnoreCase)
            .Select(file => (File: file, Name: NameOfText.Match(Path.GetFileName(file)))).Where(text => text.Name.Success).ToList();
        if (!own.Exists(text => text.Name.Groups["licence"].Success))
            yield return $"{Copyright}\n\n{StandardText()}".Trim();
        foreach (var text in own)
            yield return Read(text.File);

        var leftOut = Workspace.Files($"{StandardTexts}/{Name}");
        if (IsBinding && leftOut.Count == 0 && own.TrueForAll(text => text.Name.Groups["licence"].Success))
            throw Missing($"brings a library without its licence. Put that into {StandardTexts}/{Name}.");
        foreach (var file in leftOut)
            yield return Read(file);
    }

    private static bool IsShipped(JsonProperty library) =>
        library.Value.GetProperty("type").GetString() == "package"
        && new[] { "runtime", "native", "runtimeTargets" }.Any(kind => Files(library.Value, kind).Any());

    /// <summary>Where a package holds nothing but native libraries, its licence is theirs.</summary>
    private static bool BindsNative(JsonElement library) =>
        Files(library, "runtime").Any()
        && (Files(library, "native").Any() || Files(library, "runtimeTargets").Any(file => Text(file.Value, "assetType") == "native"));

    private static IEnumerable<JsonProperty> Files(JsonElement library, string kind) =>
        library.TryGetProperty(kind, out var files)
            ? files.EnumerateObject().Where(file => !file.Name.EndsWith("/_._", StringComparison.Ordinal))
            : [];

    private static Package OfLibrary(Workspace workspace, string folder)
    {
        using var file = File.OpenRead(Directory.EnumerateFiles(folder, "*.nuspec").Single());
        var description = XDocument.Load(file).Root!.Elements().First();
        var author = Value("authors") ?? "";
        return new Package(workspace, Value("id")!, folder, author, Value("copyright") ?? $"Copyright (c) {author}", Value("license"));

        string? Value(string name) => description.Elements().FirstOrDefault(element => element.Name.LocalName == name)?.Value.Trim();
    }

    private static string? Text(JsonElement element, string name) => element.TryGetProperty(name, out var value) ? value.GetString() : null;

    private static string Read(string file) => File.ReadAllText(file).ReplaceLineEndings("\n").Trim('\n');

    private string StandardText()
    {
        // Of several that are offered, any will do.
        var file = (Declared ?? "").Split(" OR ").SelectMany(name => Workspace.Files($"{StandardTexts}/{name.Trim('(', ')')}.txt")).FirstOrDefault();
        return file != null
            ? SourceFile.ReadText(file).ReplaceLineEndings("\n").Trim('\n')
            : throw Missing($"brings no licence. If \"{Declared}\" is a standard one, put its text into {StandardTexts}.");
    }

    private ContentException Missing(string problem) =>
        new(Path.Combine(Workspace.Root, "Directory.Packages.props"), 1, $"The package {Name} goes to players and {problem}");
}
