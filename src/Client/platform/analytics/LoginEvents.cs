/*
 * Decides after a login which one-off and daily events are due, and sends them through the shared
 * TrackingServices. The owner must set the account id there before it calls Send or
 * SendSystemVersion, because events without an account are dropped while the preferences are still
 * written. Each check follows the same path: read the preference, return if nothing is due, send,
 * store. Dates are kept as text and compared as local calendar days.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>The events that follow a login. Each name is also the preference that remembers it.</summary>
internal sealed partial class LoginEvents(TrackingServices services)
{
    private const string SignUp = "SIGN_UP";
    private const string Launch = "Tessiv_LAUNCH";
    private const string FirstDay = "DAY2_TODAY";
    private const string Retention = "DAY2_RETENTION";
    private const string VersionCheck = "OSVersionCheck";
    private const int OldestCountedSystem = 6;

    private static DateTime LocalNow => Time.Clock.GetLocalNow().DateTime;

    /// <summary>
    /// StoredDay must be able to parse this text, so both use the invariant culture. The time is
    /// stored too, but is cut off when the day is read.
    /// </summary>
    private static string NowText => LocalNow.ToString("M/d/yyyy h:mm:ss tt", CultureInfo.InvariantCulture);

    public void Send()
    {
        SendSignUp();
        SendLaunch();
        SendRetention();
    }

    /// <summary>Once, from a system that is recent enough.</summary>
    public void SendSystemVersion(string description)
    {
        if (Preferences.GetInt(VersionCheck) == 1)
            return;

        Log.Info(VersionCheck);
        // "Android OS 13 / API-33" gives 13, which passes. No match gives an empty text and so 0,
        // and the method returns without storing anything, so the next login checks again.
        if (ADService.Number<int>(FirstNumber().Match(description).Groups[1].Value) < OldestCountedSystem)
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

    /// <summary>
    /// Takes the first run of digits that another character follows, so a number at the very end of
    /// the text is not matched.
    /// </summary>
    [GeneratedRegex("([0-9]+)[^0-9]")]
    private static partial Regex FirstNumber();

    private void SendSignUp()
    {
        // The mere presence of the key counts, whatever its value.
        if (Preferences.Has(SignUp))
            return;

        services.AppsFlyerEvent(SignUp, services.User);
        services.FacebookEvent("Complete Registration", services.Account);
        services.FacebookEvent("fb_mobile_complete_registration", ("fb_registration_method", "facebook"));
        services.FirebaseEvent(SignUp, (ADService.ParamName.METHO, "guest"));
        Store(SignUp, "1");
    }

    private void SendLaunch()
    {
        Log.Info("OnTessivLaunch");
        if (StoredDay(Launch) is { } last)
        {
            Log.Info($"{Launch}:Read:{Preferences.GetString(Launch)}");
            // Today's date means that the launch was sent. So does a later one, which occurs if
            // the clock was set back; nothing is then sent until the stored day has passed. A
            // missing or unreadable date skips this block and sends.
            if (last >= LocalNow.Date)
                return;
        }

        services.FacebookEvent(Launch, services.Account);
        services.FirebaseEvent(Launch);
        // AppsFlyer's launch event carries the analytics id and so is sent from the callback. If
        // there is no id the callback does not run, and that event is left out, though the day is
        // stored.
        services.GetAnalyticsInstanceId(id =>
        {
            Log.Info($"task.IsCompleted id：{id}");
            services.AppsFlyerEvent(Launch, services.User, (ADService.ParamName.GA4F_AIID, id));
        });
        Log.Info($"{Launch}:Save:{NowText}");
        Store(Launch, NowText);
    }

    private void SendRetention()
    {
        if (Preferences.GetInt(Retention) == 1)
            return;

        Log.Info("OnDayCheck");
        // The first login just records its day, from which later ones are counted.
        if (StoredDay(FirstDay) is not { } first)
        {
            Store(FirstDay, NowText);
            return;
        }

        // With the first login on a Monday, another on Monday gives 0 and leaves the question
        // open, one on Tuesday gives 1 and sends the event, and one on Thursday gives 3 and sends
        // nothing. The last two set the flag, which ends the check for good.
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
        services.AppsFlyerEvent(name, services.User);
        services.FacebookEvent(name, services.Account);
        services.FirebaseEvent(name);
    }
}
