namespace Client;

// What the features of marches keep in the player's preferences.
public static partial class TroopHelp
{
    /// <summary>Notes the time, in seconds, at which the player asked not to be warned again that day.</summary>
    public static void SetShowAttackOtherTroopPlayerPrefs(string key, int value)
    {
        Preferences.SetInt(key, value);
        Preferences.Save();
    }

    /// <summary>False on the day of the mark; on any other day the mark goes.</summary>
    public static bool IsShowAttackOtherTroopView(string key)
    {
        var mark = Preferences.GetInt(key);
        if (mark <= 0)
            return true;

        var (marked, today) = (ServerTimeModule.Instance.ConvertToUTCTime(mark), ServerTimeModule.Instance.GetCurrServerDateTime());
        if (marked.Month == today.Month && marked.Day == today.Day)
            return false;

        Preferences.Delete(key);
        return true;
    }

    /// <summary>No strings at all leave the key as it is.</summary>
    public static bool SetStringArray(string key, char separator, params string[] strings)
    {
        if (strings.Length > 0)
            Preferences.SetString(key, string.Join(separator, strings));
        return strings.Length > 0;
    }

    public static bool SetStringArray(string key, params string[] strings) => SetStringArray(key, '\n', strings);

    public static string[] GetStringArray(string key, char separator = '\n') =>
        Preferences.Has(key) ? Preferences.GetString(key).Split(separator) : [];
}
