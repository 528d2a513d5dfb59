namespace Client;

/// <summary>
/// What a player can do without for the rest of the day (in UTC): a question, or the red dot of an offer that he has seen. Kept by its key
/// for each role on this device.
/// </summary>
public static class DailyReminders
{
    public static bool IsDue(string key)
    {
        var skippedAt = TipRemindProxy.GetInt(key);
        var (today, skipped) = (ServerTimeModule.Instance.ConvertToUTCTime(ServerNow), ServerTimeModule.Instance.ConvertToUTCTime(skippedAt));
        return skippedAt <= 0 || (today.Month, today.Day) != (skipped.Month, skipped.Day);
    }

    public static void SkipToday(string key) => TipRemindProxy.SetInt(key, (int)ServerNow);

    /// <summary>Makes it due again on the same day.</summary>
    public static void Renew(string key) => TipRemindProxy.SetInt(key, 0);
}
