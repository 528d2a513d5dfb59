/*
 * Reads two lists of patterns once, in the constructor; Covers then excuses a missing thing if its
 * kind, its name and the asking file's name all fit the same pattern.
 */
using System.IO.Enumeration;

namespace Content;

/// <summary>What features that are still to be built will bring, and so may be missing now.</summary>
internal sealed class PlannedContent
{
    public const string ListFile = "assets/planned.txt";

    private const string ViewsFile = "assets/ui/planned.txt";

    private readonly List<(string Kind, string Name, string File)> _patterns = [];

    public PlannedContent(Workspace workspace)
    {
        foreach (var (place, words) in ReadLines(workspace, ListFile))
        {
            // "sprite icon_* in Shop.cs" excuses such sprites only where Shop.cs asks for them;
            // without "in" the file is "*", which fits any.
            _patterns.Add(words switch
            {
                [var kind, var name] => (kind, name, "*"),
                [var kind, var name, "in", var file] => (kind, name, file),
                _ => throw place.Error("a line is a kind, a name, and optionally \"in\" and the file that asks for it"),
            });
        }

        _patterns.AddRange(ReadLines(workspace, ViewsFile).Select(line => (TemplateCheck.Word, line.Words[0], "*")));
    }

    public bool Covers(string kind, Mention mention) => _patterns.Exists(pattern =>
        Fits(pattern.Kind, kind) && Fits(pattern.Name, mention.Name) && Fits(pattern.File, Path.GetFileName(mention.Place.File)));

    /// <summary>
    /// The wildcards are * and ?, and case counts. As lines are split at spaces, a kind of several
    /// words needs one: "odds*" for "odds of".
    /// </summary>
    private static bool Fits(string pattern, string text) => FileSystemName.MatchesSimpleExpression(pattern, text, ignoreCase: false);

    /// <summary>
    /// Lines are numbered before comments and blank lines drop out, so places stay true to the
    /// file.
    /// </summary>
    private static IEnumerable<(SourcePlace Place, string[] Words)> ReadLines(Workspace workspace, string path) =>
        from file in workspace.Files(path)
        from line in File.ReadLines(file).Index()
        let words = line.Item.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries)
        where words.Length > 0
        select (new SourcePlace(file, line.Index + 1), words);
}
