/*
 * Loads the icon package's JSON once, in the constructor, and turns the path data in an icon's
 * markup into a Skia path on request. Two kinds of absence differ: without the package the table
 * stays null and Shape gives an empty path, while an unknown name in a present package throws.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Content;

/// <summary>The silhouettes of the icon package.</summary>
internal sealed partial class IconPackage
{
    public const string Manifest = $"node_modules/{Package}/package.json";

    private const string Package = "@iconify-json/game-icons";

    private readonly Dictionary<string, string>? _bodies;

    public IconPackage(Workspace workspace)
    {
        if (workspace.Package(Package) is not { } folder)
            return;
        using var file = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(folder, "icons.json")));
        _bodies = file.RootElement.GetProperty("icons").EnumerateObject()
            .ToDictionary(icon => icon.Name, icon => icon.Value.GetProperty("body").GetString()!);
    }

    /// <summary>An icon's shape. On a machine without the package it is empty, which leaves the plain plate.</summary>
    public SKPath Shape(string name)
    {
        if (_bodies == null)
            return new SKPath();
        if (!_bodies.TryGetValue(name, out var body))
            throw new FormatException($"the icon package has no '{name}'");

        using var builder = new SKPathBuilder();
        // A body can hold several path elements, which are joined into one shape.
        foreach (Match data in PathData().Matches(body))
        {
            using var piece = Paints.Outline(data.Groups[1].Value);
            builder.AddPath(piece, SKPathAddMode.Append);
        }

        return builder.Detach();
    }

    /// <summary>
    /// The leading space keeps out attributes that merely end in d, such as id.
    /// </summary>
    [GeneratedRegex(" d=\"([^\"]+)\"")]
    private static partial Regex PathData();
}
