using System.Globalization;

namespace Client;

/// <summary>One hot fix of this application version, as the server configuration publishes it.</summary>
public sealed record HotfixRelease(int Number, string Url, string Digest)
{
    /// <summary>Holds the archives of each version in a folder of its own.</summary>
    public static string ArchiveFolder => Path.Combine(AppFolders.Temporary, "HotFix");

    public string ArchivePath => ArchiveOf(Number);

    /// <summary>Why it must not be installed; null if it may be.</summary>
    public string? Objection =>
        HotfixTrial.IsBad(Number) ? "the game did not reach the town with it" : ResumableDownload.ObjectionTo(Url, Digest);

    public static string ArchiveOf(int number) => Path.Combine(ArchiveFolder, VersionUtil.AppVersion, $"{number}.zip");

    /// <summary>The hot fix that the player is due for; null if the installed one is as new.</summary>
    public static HotfixRelease? Due(TessivServerConfig.Update? update, bool isWhiteListed)
    {
        var version = VersionUtil.AppVersion;
        var number = TargetNumber(update?.hotfixVersion, version, isWhiteListed);
        if (update is { hotfixVersion.Length: > 0 } && !update.hotfixVersion.Contains('|'))
            Log.Warning($"The hot fix \"{update.hotfixVersion}\" is for nobody, since no bar follows it.");
        if (update == null || VersionUtil.HotfixNumber >= number)
            return null;

        return new HotfixRelease(
            number,
            $"{update.hotfixUrl}/{VersionUtil.GetPlatform()}/{version}/{number}.zip",
            update.hotfixDigests.GetValueOrDefault($"{version},{number}") ?? "");
    }

    /// <summary>The table's last entry is the white list's alone. Of the others, the last one for the version holds.</summary>
    public static int TargetNumber(string? table, string version, bool isWhiteListed)
    {
        var entries = (table ?? "").Split('|');
        if (entries.Length < 2)
            return 0;

        var target = 0;
        foreach (var entry in isWhiteListed ? entries[^1..] : entries[..^1])
        {
            if (entry.Split(',') is not [var name, var text] || name != version)
                continue;
            if (int.TryParse(text, CultureInfo.InvariantCulture, out var number))
                target = number;
        }

        return target;
    }
}
