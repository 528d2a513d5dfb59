using System.Globalization;

namespace Client;

/// <summary>What the server configuration means for this installation. A part that is absent or unreadable stops nobody.</summary>
public static class LoginRules
{
    /// <summary>The configuration's times are wall-clock times of UTC−5, all year round.</summary>
    private const int ZoneHours = -5;

    /// <summary>Null without an app configuration, or when its text is unreadable.</summary>
    public static TessivServerConfig? Config => TessivSDK.appConfig?.getServerConfig();

    /// <summary>The maintenance clock: the platform's time, as the configuration writes its times.</summary>
    public static DateTime Now => DateTime.UnixEpoch.AddSeconds(TessivSDK.appConfig?.serverTime ?? 0).AddHours(ZoneHours);

    /// <summary>Whether the player's account is exempt from maintenance and gets the hot fix under test.</summary>
    public static bool IsWhiteListed =>
        TessivSession.currentSession.getTessivId() is { Length: > 0 } id
        && Config?.loginBox?.whiteList?.Exists(item => item?.userList == id) == true;

    /// <summary>The update that the installed version is due for; null if there is none.</summary>
    public static MaintainType? DueUpdate(TessivServerConfig? config, long installed)
    {
        if (installed < VersionOf(config?.loginBox?.forceVersion))
            return MaintainType.ForceUpdate;
        return installed < VersionOf(config?.loginBox?.version) ? MaintainType.OptionalUpdate : null;
    }

    public static bool IsReviewBuild(TessivServerConfig? config, long installed) => installed >= VersionOf(config?.reviewCheck?.version);

    /// <summary>The notice's period includes its start.</summary>
    public static bool ShowsLoginNotice(TessivServerConfig? config, DateTime now) =>
        config?.loginBox is { showLoginPop: 1 } box && box.startTime <= now && now < box.endTime;

    /// <summary>Whether every kingdom is closed, which is known before the login server is asked.</summary>
    public static bool IsAllClosed(TessivServerConfig? config, DateTime now) =>
        IsMaintenanceTime(config, now) && string.IsNullOrEmpty(config?.update?.singleServerMaintain?.server);

    /// <summary>Whether a maintenance of single kingdoms closes this one.</summary>
    public static bool IsKingdomClosed(TessivServerConfig? config, DateTime now, long kingdomId)
    {
        if (!IsMaintenanceTime(config, now) || config?.update?.singleServerMaintain is not { rule.Length: > 0, server.Length: > 0 } list)
            return false;

        var isListed = list.server.Split('\n')
            .Any(line => long.TryParse(line, CultureInfo.InvariantCulture, out var id) && id == kingdomId);
        return isListed == (list.rule == "include");
    }

    /// <summary>Null if the configuration names none.</summary>
    public static (string Host, int Port)? LoginServerOf(TessivServerConfig? config, long installed)
    {
        var first = config?.LoginServer?.FirstOrDefault();
        var (host, port) = IsReviewBuild(config, installed)
            ? (config?.reviewCheck?.server, config?.reviewCheck?.port)
            : (first?.host, first?.port);
        return !string.IsNullOrWhiteSpace(host) && port is > 0 and <= ushort.MaxValue ? (host, port.Value) : null;
    }

    /// <summary>Puts a period into a notice. The text comes from outside, so a stray brace in it must not matter.</summary>
    public static string WithPeriod(string notice, DateTime start, DateTime end) =>
        notice.Replace("{0}", Written(start)).Replace("{1}", Written(end));

    private static string Written(DateTime time) => time.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);

    // The period excludes both of its ends.
    private static bool IsMaintenanceTime(TessivServerConfig? config, DateTime now) =>
        config?.update?.isMaintain is { state: 1 } period && period.startAt < now && now < period.endAt;

    private static long? VersionOf(string? version)
    {
        if (string.IsNullOrEmpty(version))
            return null;

        try
        {
            return VersionUtil.GetVersionNumber(version);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Log.Warning($"The server configuration's \"{version}\" is no version.");
            return null;
        }
    }
}
