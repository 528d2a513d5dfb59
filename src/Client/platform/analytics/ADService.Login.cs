/*
 * Sends the events that are due once a player has logged in, and keeps in the preferences what has
 * been dealt with. Each method first reads its own preference, returns if nothing is due, then
 * sends and stores the new state, so that the next login does not repeat the event. Sign-up and
 * system version are sent once, a launch once per local day, and retention on the day after the
 * first one stored.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Client;

// The events that follow a login. Each name is also the preference that remembers it.
public sealed partial class ADService
{
    private const string SignUp = "SIGN_UP";
    private const string Launch = "Tessiv_LAUNCH";
    private const string FirstDay = "DAY2_TODAY";
    private const string Retention = "DAY2_RETENTION";
    private const string VersionCheck = "OSVersionCheck";
    private const int OldestCountedSystem = 6;

    private static DateTime LocalNow => Time.Clock.GetLocalNow().DateTime;

    /// <summary>
    /// Written with the invariant culture, month first, because StoredDay parses it with the same
    /// culture. Another order of day and month could be read back as a different day.
    /// </summary>
    private static string NowText => LocalNow.ToString("M/d/yyyy h:mm:ss tt", CultureInfo.InvariantCulture);

    internal void SendSystemVersion(string description)
    {
        if (Preferences.GetInt(VersionCheck) == 1)
            return;

        Log.Info(VersionCheck);
        // A description without a match gives an empty group, which counts as 0. A system below
        // the limit stores nothing, so it is checked again at the next login and counts after an
        // upgrade.
        if (Number<int>(FirstNumber().Match(description).Groups[1].Value) < OldestCountedSystem)
            return;

        SendMilestone($"ANDROID_{OldestCountedSystem}_AND_ABOVE");
        Preferences.SetInt(VersionCheck, 1);
        Preferences.Save();
    }

    /// <summary>Null if nothing is stored, or nothing that is a date.</summary>
    private static DateTime? StoredDay(string key) =>
        DateTime.TryParse(Preferences.GetString(key), CultureInfo.InvariantCulture, out var moment) ? moment.Date : null;

    private static void Store(string key, string value)
    {
        Preferences.SetString(key, value);
        Preferences.Save();
    }

    [GeneratedRegex("([0-9]+)[^0-9]")]
    private static partial Regex FirstNumber();

    private void SendSignUp()
    {
        if (Preferences.Has(SignUp))
            return;

        SendAppsFlyerEvent(SignUp, User);
        SendFacebookEvent("Complete Registration", Account);
        SendFacebookEvent("fb_mobile_complete_registration", ("fb_registration_method", "facebook"));
        SendFirebaseEvent(SignUp, (ParamName.METHO, "guest"));
        Store(SignUp, "1");
    }

    private void SendLaunch()
    {
        Log.Info("OnTessivLaunch");
        if (StoredDay(Launch) is { } last)
        {
            Log.Info($"{Launch}:Read:{Preferences.GetString(Launch)}");
            // A stored day later than today, as after the clock was set back, also counts as sent.
            if (last >= LocalNow.Date)
                return;
        }

        SendFacebookEvent(Launch, Account);
        SendFirebaseEvent(Launch);
        // The AppsFlyer event waits for the id, but the day is stored below without waiting for
        // it.
        Firebase.GetAnalyticsInstanceId(id =>
        {
            Log.Info($"task.IsCompleted id：{id}");
            SendAppsFlyerEvent(Launch, User, (ParamName.GA4F_AIID, id));
        });
        Log.Info($"{Launch}:Save:{NowText}");
        Store(Launch, NowText);
    }

    private void SendRetention()
    {
        if (Preferences.GetInt(Retention) == 1)
            return;

        Log.Info("OnDayCheck");
        if (StoredDay(FirstDay) is not { } first)
        {
            Store(FirstDay, NowText);
            return;
        }

        // Calendar days count, not hours: 23:50 and 00:10 the next night are one day apart. After
        // three days nothing is sent, yet the flag is set, as the day that counts has passed.
        var days = (LocalNow.Date - first).Days;
        if (days == 0)
            return;
        if (days == 1)
            SendMilestone(Retention);
        Preferences.SetInt(Retention, 1);
        Preferences.Save();
    }

    private void SendMilestone(string name)
    {
        SendAppsFlyerEvent(name, User);
        SendFacebookEvent(name, Account);
        SendFirebaseEvent(name);
    }
}
