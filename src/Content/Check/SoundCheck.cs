/*
 * Gathers the event names that code, template attributes and table cells ask for, and reports
 * those that the recipes under assets/audio do not describe.
 */
using System.Text.RegularExpressions;
using Tables;

namespace Content;

/// <summary>Sound events whose name stands in none of the sources of the sound banks.</summary>
internal sealed partial class SoundCheck : ICheck
{
    public string Kind => "sound";

    public IEnumerable<Mention> FindMissing(Sources sources)
    {
        var described = BankSource.EventsOf(RecipeLine.Read(sources.Workspace, "assets/audio", BankSource.Pattern)).ToHashSet();
        return sources.InCode(EventName())
            .Concat(sources.InTemplates(ButtonSound()))
            .Concat(sources.Named<SoundAttribute>().Select(sound => sound.Entry))
            .Where(mention => !described.Contains(mention.Name));
    }

    /// <summary>
    /// The last character may not be an underscore, so a prefix that is completed at run time, such
    /// as "Sound_Hit_", is passed over.
    /// </summary>
    [GeneratedRegex(@"(?:""(?=Sound_|Bgm_)|(?:PlaySound|StopSound|3DSound|PlayEvent)\(""|string Sound\w+ = ""|register\(AudioEvent.*?"")(?<name>\w*[^\W_])""")]
    private static partial Regex EventName();

    [GeneratedRegex(@"(?:SoundAssetName|Sound(?:Open|Close)View|EventName)=""(?<name>\w+)""", RegexOptions.IgnoreCase)]
    private static partial Regex ButtonSound();
}
