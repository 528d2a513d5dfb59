using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Sprites, written <c>atlas[sprite]</c>, that no atlas holds. A name that is put together at run time is not seen.</summary>
internal sealed partial class SpriteCheck : ICheck
{
    public string Kind => "sprite";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var sprites = new BuiltSprites(sources.Workspace.Output);

        // A clip inside a set of clips is written the same way.
        var clipSets = sources.Workspace.Files("assets", "*.anim").Select(Path.GetFileNameWithoutExtension).ToHashSet();
        return sources.InCode(Quoted())
            .Concat(sources.InTemplates(InList()))
            .Concat(sources.Tables.Values.SelectMany(table => table.Columns.SelectMany(column => InColumn(sources, table, column))))
            .Where(mention => sprites.Find(mention.Name) == null && !clipSets.Contains(mention.Name.Split('[')[0]));
    }

    /// <summary>Where one cell names a sprite, the others do too, however they are written.</summary>
    private static IEnumerable<Mention> InColumn(Sources sources, TableSource table, Column column)
    {
        var entries = sources.InCells((candidate, other) => candidate == table && other == column).SelectMany(Sources.Entries).ToList();
        return entries.Exists(entry => Whole().IsMatch(entry.Name)) ? entries.Where(entry => !int.TryParse(entry.Name, out _)) : [];
    }

    [GeneratedRegex(@"""(?<name>\w+\[[\w-]+\])""")]
    private static partial Regex Quoted();

    // A bracket that is not closed makes a name that nobody has drawn.
    [GeneratedRegex(@"(?<=["" ,;])(?<name>\w+\[[\w-]+(?:\]|(?=["" ,;])))")]
    private static partial Regex InList();

    [GeneratedRegex(@"^\w+\[\S*$")]
    private static partial Regex Whole();
}
