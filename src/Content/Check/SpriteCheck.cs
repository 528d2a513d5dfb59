using System.Text.RegularExpressions;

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
            .Concat(sources.InCells((_, _) => true).SelectMany(Sources.Entries).Where(entry => Whole().IsMatch(entry.Name)))
            .Where(mention => sprites.Find(mention.Name) == null && !clipSets.Contains(mention.Name.Split('[')[0]));
    }

    [GeneratedRegex(@"""(?<name>\w+\[[\w-]+\])""")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"(?<=["" ,;])(?<name>\w+\[[\w-]+\])")]
    private static partial Regex InList();

    [GeneratedRegex(@"^\w+\[[\w-]+\]$")]
    private static partial Regex Whole();
}
