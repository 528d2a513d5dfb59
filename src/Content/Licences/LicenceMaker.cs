using System.Text;

namespace Content;

/// <summary>
/// Ships the credits, and the licences and notices of all packages that go into the game, as these ask. A package that brings none stops
/// the build.
/// </summary>
internal sealed class LicenceMaker : IMaker
{
    private const string Credits = "CREDITS.md";

    public string Name => "licences";

    public IEnumerable<string> Inputs => ["src/Content/Licences", Credits, .. Package.Sources];

    public void Make(Workspace workspace, string output)
    {
        FileCopy.To(Path.Combine(output, "credits.txt"), Path.Combine(workspace.Root, Credits));

        var libraries = Package.Libraries(workspace).OrderBy(package => package.Name, StringComparer.OrdinalIgnoreCase).ToList();
        File.WriteAllText(Path.Combine(output, "licences.txt"), Write(libraries, Package.Art(workspace)));
    }

    /// <summary>A line for each library, which the game's credits show, then each text under the names of those that bring it.</summary>
    private static string Write(List<Package> libraries, IEnumerable<Package> art)
    {
        var text = new StringBuilder();
        foreach (var library in libraries.Where(library => !libraries.Exists(whole => library.Name.StartsWith(whole.Name + '.'))))
            text.Append($"{library.Name} ({library.Author})\n");

        var texts = libraries.Concat(art).SelectMany(package => package.Texts(), (package, licence) => (package.Name, Licence: licence));
        foreach (var licence in texts.GroupBy(item => item.Licence, item => item.Name))
        {
            var names = string.Join(", ", licence.Distinct());
            var line = new string('=', Math.Min(names.Length, 100));
            text.Append($"\n\n{line}\n{names}\n{line}\n\n{licence.Key}\n");
        }

        return text.ToString();
    }
}
