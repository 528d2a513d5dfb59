using System.Text.RegularExpressions;

namespace Content;

/// <summary>Sound events whose name stands in none of the sources of the sound banks.</summary>
internal sealed partial class SoundCheck : ICheck
{
    private static readonly (string Table, string Columns)[] Columns =
    [
        ("ChooseInfluence", "bgm"),
        ("EffectInfo", "sound"),
        ("Hero", "voiceOpening voiceSelect voiceMove voiceDialog1 voiceDialog2 voiceDialog3"),
        ("HeroSkill", "sound"),
    ];

    public string Kind => "sound";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var described = sources.Workspace.Files("assets/audio")
            .SelectMany(file => Word().Matches(File.ReadAllText(file)))
            .Select(word => word.Value)
            .ToHashSet();
        return sources.InCode(EventName())
            .Concat(sources.InTemplates(ButtonSound()))
            .Concat(Columns.SelectMany(chosen => sources.InCells(chosen.Table, chosen.Columns)))
            .Where(mention => !described.Contains(mention.Name));
    }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    [GeneratedRegex(@"""(?<name>(?:Sound|Bgm)_\w*[^\W_])""")]
    private static partial Regex EventName();

    [GeneratedRegex(@"SoundAssetName=""(?<name>\w+)""", RegexOptions.IgnoreCase)]
    private static partial Regex ButtonSound();
}
