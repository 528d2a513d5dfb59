using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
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
            .Concat(sources.InClips(InList()))
            .Concat(InFigures(sources))
            .Concat(sources.Named<SpriteAttribute>().Select(sprite => sprite.Entry))
            .Where(mention => sprites.Find(mention.Name) == null && !clipSets.Contains(mention.Name.Split('[')[0]));
    }

    /// <summary>A figure's frames are read from the atlas that it names.</summary>
    private static IEnumerable<Mention> InFigures(Sources sources) =>
        from template in sources.Templates
        from figure in template.Value.Descendants("SpriteAniConfig")
        where figure.Attribute("DrawnStates") != null
        let atlas = figure.Attribute("m_name")
        select new Mention($"{atlas?.Value}[idle_0_0]", new SourcePlace(template.Key, ((IXmlLineInfo)(atlas ?? (XObject)figure)).LineNumber));

    [GeneratedRegex(@"""(?<name>\w+\[[\w-]+\])""")]
    private static partial Regex Quoted();

    // A bracket that is not closed makes a name that nobody has drawn.
    [GeneratedRegex(@"(?<=["" ,;])(?<name>\w+\[[\w-]+(?:\]|(?=["" ,;])))")]
    private static partial Regex InList();
}
