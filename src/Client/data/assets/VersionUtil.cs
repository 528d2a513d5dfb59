using System.Globalization;
using System.Reflection;

namespace Client;

/// <summary>The client's version as a number (major, then two digits each for minor, patch and hot fix), and its folders.</summary>
public static class VersionUtil
{
    private static readonly long[] s_weights = [1_000_000, 10_000, 100, 1];

    /// <summary>The program alone has a version of its own in each build, so that not all of it must be compiled anew for that.</summary>
    private static readonly Assembly s_program = Assembly.GetEntryAssembly() ?? typeof(VersionUtil).Assembly;

    /// <summary>The installed application's version text, such as "1.0.52".</summary>
    public static string AppVersion { get; } = s_program.GetName().Version!.ToString(3);

    /// <summary>The version with the commit that it was built from, such as "1.0.52+1a2b3c4".</summary>
    public static string BuildName { get; } = s_program.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? AppVersion;

    /// <summary>The preferences that hold each version's hot fix begin so.</summary>
    public const string HotFixKeys = "HotFixVersion_";

    public static string HotFixKey { get; } = HotFixKeys + AppVersion;

    public static string HotfixVersionPath => $"{AppFolders.Persistent}/{AppVersion}";

    /// <summary>The installed hot fix; it mirrors the content folder.</summary>
    public static string HotfixRuntimePath => $"{HotfixVersionPath}/{HotfixNumber}";

    /// <summary>The part of the installed hot fix that the asset loader mounts over the shipped content.</summary>
    public static string HotfixAddressablesPath => Path.Combine(HotfixRuntimePath, "assets");

    public static string RemoteResourceRunetimePath => Path.Combine(HotfixVersionPath, "0");

    public static string RemoteResourceLocalPath => Path.Combine(RemoteResourceRunetimePath, GetPlatform());

    /// <summary>Kept for each application version, so a new version starts again at 0.</summary>
    public static int HotfixNumber
    {
        get => Preferences.GetInt(HotFixKey);
        set
        {
            Preferences.SetInt(HotFixKey, value);
            Preferences.Save();
        }
    }

    public static bool HasHotfix => HotfixNumber != 0;

    /// <summary>The content is the same on every system, so all ask the update server for the one folder that it has.</summary>
    public static string GetPlatform() => "Android";

    /// <summary>The installed hot fix's copy of a file of the content, if it has one; else the path itself.</summary>
    public static string PreferHotfixCopy(string path)
    {
        var copy = HasHotfix ? Files.Within(HotfixRuntimePath, Path.GetRelativePath(AppFolders.Content, path)) : null;
        return File.Exists(copy) ? copy : path;
    }

    public static long GetVersionNumber() => GetVersionNumber(AppVersion) + HotfixNumber;

    /// <exception cref="FormatException">One of the first four parts is no number.</exception>
    public static long GetVersionNumber(string version) =>
        version.Split('.').Zip(s_weights, (part, weight) => int.Parse(part, CultureInfo.InvariantCulture) * weight).Sum();

    public static string GetVersionStr() => GetVersionStr(GetVersionNumber());

    public static string GetVersionStr(long versionNumber) =>
        $"{versionNumber / 1_000_000}.{versionNumber % 1_000_000 / 10_000}.{versionNumber % 10_000 / 100}.{versionNumber % 100}";
}
