/*
 * Collects the values that recipes or code set, then reports each "when." setting of a recipe that
 * waits for a value not among them.
 */
using System.Text.RegularExpressions;

namespace Content;

/// <summary>Values of the sound bank's states that neither an event nor the game ever sets: what waits for them stays silent.</summary>
internal sealed partial class SoundStateCheck : ICheck
{
    public string Kind => "state";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var lines = RecipeLine.Read(sources.Workspace, "assets/audio", BankSource.Pattern);
        // Settings of the defaults section count whatever their key, others only under "set.".
        // Values alone are kept, without the state they belong to.
        var set = lines.SelectMany(line => line.Settings.Where(setting => line.Section == "defaults" || setting.Key.StartsWith("set.", StringComparison.Ordinal)))
            .Select(setting => setting.Value).Concat(sources.InCode(SetByCode()).Select(mention => mention.Name)).ToHashSet();
        return
            from line in lines
            from setting in line.Settings
            where setting.Key.StartsWith("when.", StringComparison.Ordinal) && !set.Contains(setting.Value)
            select new Mention($"{setting.Key["when.".Length..]}={setting.Value}", line.GiverOf(setting.Key).Place);
    }

    /// <summary>
    /// Takes each quoted word after the call on its line, so both outcomes of a conditional
    /// argument count.
    /// </summary>
    [GeneratedRegex(@"(?<=\bSetState\(.*)""(?<name>\w+)""")]
    private static partial Regex SetByCode();
}
