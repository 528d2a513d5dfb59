using System.Text.RegularExpressions;

namespace Content;

/// <summary>
/// Clips that nothing plays, as after a change of their name. The first of a file plays by itself; names with an underscore can be put
/// together at run time.
/// </summary>
internal sealed partial class ClipUseCheck : ICheck
{
    public string Kind => "player of the clip";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var named = sources.InCode(Quoted()).Concat(sources.InTemplates(InSet())).Concat(sources.InClips(Next()))
            .Select(mention => mention.Name).ToHashSet();
        return sources.InClips(Clip()).GroupBy(clip => clip.Place.File).SelectMany(file => file.Skip(1))
            .Where(clip => !named.Contains(clip.Name) && !IsFoundByPart(clip.Name));
    }

    /// <summary>A window closes with the clip that has one of these in its name.</summary>
    private static bool IsFoundByPart(string name) => name.Contains('_') || name.Contains("Close") || name.Contains("Off");

    // One that waits for a number is played with it.
    [GeneratedRegex(@"^clip (?!.* when=)(?:.* state=)?(?<name>\w+)")]
    private static partial Regex Clip();

    [GeneratedRegex(@"""(?<name>\w+)""")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"\w\[(?<name>\w+)\]")]
    private static partial Regex InSet();

    [GeneratedRegex(@"^clip .* next=(?<name>\w+)")]
    private static partial Regex Next();
}
