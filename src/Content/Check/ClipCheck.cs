using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Content;

/// <summary>
/// Clips that code plays or measures on an object of a template, and that no object of its name has. It sees those that are named on the
/// same line as the object.
/// </summary>
internal sealed partial class ClipCheck : ICheck
{
    public string Kind => "clip";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var players = sources.Templates.Values.SelectMany(PlayersIn).ToLookup(player => player.Name, player => player.Clips);
        return Missing(Played(), State()).Concat(Missing(Measured(), Clip()));

        IEnumerable<Mention> Missing(Regex asked, Regex provided)
        {
            var clips = sources.InClips(provided).ToLookup(clip => Path.GetFileNameWithoutExtension(clip.Place.File), clip => clip.Name);
            return
                from line in sources.InCode(LineWithPlayer())
                from player in NamesIn(line, Player())
                where players.Contains(player)
                from clip in NamesIn(line, asked)
                where !players[player].Any(set => clips[set].Contains(clip))
                select line with { Name = $"{clip} of {player}" };
        }
    }

    /// <summary>An object without a name bears that of its template.</summary>
    private static IEnumerable<(string Name, string Clips)> PlayersIn(XElement template) =>
        from element in template.DescendantsAndSelf()
        from attribute in element.Attributes()
        where attribute.Name.LocalName.EndsWith(".clips", StringComparison.OrdinalIgnoreCase)
        select ((string?)element.Attribute("name") ?? element.Name.LocalName, attribute.Value);

    private static IEnumerable<string> NamesIn(Mention line, Regex pattern) =>
        pattern.Matches(line.Name).Select(match => match.Groups["name"].Value);

    [GeneratedRegex(@"^clip (?<name>\w+)")]
    private static partial Regex Clip();

    [GeneratedRegex(@"^clip (?:.* state=)?(?<name>\w+)")]
    private static partial Regex State();

    // Where a name is put together, its parts are none.
    [GeneratedRegex(@"^(?!.*\$"")(?<name>.*_Animat(?:or|ion)\b.*)")]
    private static partial Regex LineWithPlayer();

    [GeneratedRegex(@"\bm_(?<name>\w+)_Animat(?:or|ion)\b")]
    private static partial Regex Player();

    [GeneratedRegex(@"(?<=\.(?:Play|PlayUIAnimation)\(.*)""(?<name>\w+)""")]
    private static partial Regex Played();

    [GeneratedRegex(@"(?<=\.GetClipLength\(.*)""(?<name>\w+)""")]
    private static partial Regex Measured();
}
