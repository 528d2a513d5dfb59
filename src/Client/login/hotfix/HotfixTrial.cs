namespace Client;

/// <summary>
/// Drops an installed hot fix with which the game does not reach the town. Each start is a trial until then. It counts against the hot fix
/// if something has broken by the time the game ends, or if two in a row end without a word, as a crash does. Whoever closes the game while
/// it loads, or while it waits for him, says nothing about the hot fix.
/// </summary>
public static class HotfixTrial
{
    private const int MostCrashes = 2;

    /// <summary>The preference that counts the starts which have ended without a word, the present one included.</summary>
    private static readonly string s_crashes = $"HotFixCrashes_{VersionUtil.AppVersion}";

    private static readonly string s_fault = $"HotFixFault_{VersionUtil.AppVersion}";

    /// <summary>The preference that holds the hot fix before a new one, until the new one has led into the town.</summary>
    private static readonly string s_former = $"HotFixFormer_{VersionUtil.AppVersion}";

    private static readonly string s_bad = $"HotFixBad_{VersionUtil.AppVersion}";

    /// <summary>The preference that holds what the installed files take: a power cut can have emptied them.</summary>
    private static readonly string s_size = $"HotFixSize_{VersionUtil.AppVersion}";

    private static bool s_isUnderWay;

    /// <summary>What has broken first.</summary>
    private static volatile string? s_broken;

    /// <summary>Waits for the log's file, which is not open yet when a hot fix is dropped.</summary>
    private static string? s_verdict;

    static HotfixTrial() => GameLoop.Resetting += Stop;

    private static bool IsNew => Preferences.Has(s_former);

    private static int Crashes
    {
        get => Preferences.GetInt(s_crashes);
        set => Preferences.SetInt(s_crashes, value);
    }

    /// <summary>Whether that hot fix has been dropped for good.</summary>
    public static bool IsBad(int number) => Preferences.GetInt(s_bad) == number;

    /// <summary>Puts a hot fix that has just been unpacked in the place of the installed one.</summary>
    public static void Install(int number)
    {
        var former = IsNew ? Preferences.GetInt(s_former) : VersionUtil.HotfixNumber;
        Forget();
        Preferences.SetInt(s_former, former);
        Preferences.SetString(s_size, HotfixFiles.SizeOf(number));
        VersionUtil.HotfixNumber = number;
    }

    /// <summary>Drops the installed hot fix if need be, for the one before. Comes before client and server read it.</summary>
    public static void Judge()
    {
        var number = VersionUtil.HotfixNumber;
        if (number == 0)
            return;

        var (size, fault) = (HotfixFiles.SizeOf(number), Preferences.GetString(s_fault));
        var isWhole = size.Length > 0 && size == Preferences.GetString(s_size, size);
        if (isWhole && fault.Length == 0 && Crashes < MostCrashes)
            return;

        // One that has led into the town before must be damaged, and can come anew.
        var isBad = isWhole && IsNew;
        s_verdict = $"Hot fix {number} is dropped: {(isBad ? "the game did not reach the town with it" : "its files are damaged")}. {fault}";
        if (isBad)
            Preferences.SetInt(s_bad, number);
        var former = Preferences.GetInt(s_former);
        Forget();
        Preferences.Delete(s_size);
        VersionUtil.HotfixNumber = former;
        if (isBad)
            HotfixFiles.DeleteOthers();
    }

    public static void TellVerdict()
    {
        if (s_verdict != null)
            Log.Warning(s_verdict);
        s_verdict = null;
    }

    /// <summary>A start begins.</summary>
    public static void Begin()
    {
        if (!VersionUtil.HasHotfix || s_isUnderWay)
            return;

        (s_isUnderWay, s_broken) = (true, null);
        Log.Written += Watch;
        Crashes++;
        if (IsNew)
            Preferences.Save();
    }

    /// <summary>The game cannot start.</summary>
    /// <returns>What to do if that can be the hot fix's fault, else null.</returns>
    public static string? Blame(Exception error)
    {
        if (error.GetBaseException() is var cause and not (IOException or UnauthorizedAccessException or SQLite.SQLiteException))
            s_broken ??= $"{cause.GetType().Name}: {cause.Message}";
        return s_isUnderWay && s_broken != null ? "Start it once more: it then does without its latest update, or installs that anew." : null;
    }

    /// <summary>The town has been reached.</summary>
    public static void Pass()
    {
        if (!s_isUnderWay)
            return;

        Stop();
        if (IsNew)
            HotfixFiles.DeleteOthers();
        Forget();
    }

    /// <summary>The start ends before the town, or goes on with a newer hot fix.</summary>
    public static void End()
    {
        if (!s_isUnderWay)
            return;

        Stop();
        Crashes--;
        if (s_broken != null)
            Preferences.SetString(s_fault, s_broken);
    }

    private static void Stop()
    {
        s_isUnderWay = false;
        Log.Written -= Watch;
    }

    private static void Forget()
    {
        Preferences.Delete(s_crashes);
        Preferences.Delete(s_fault);
        Preferences.Delete(s_former);
    }

    /// <summary>An error with a trace is one that nobody has foreseen.</summary>
    private static void Watch(string message, string trace, LogKind kind)
    {
        if (trace.Length > 0)
            s_broken ??= message;
    }
}
