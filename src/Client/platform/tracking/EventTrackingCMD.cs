/*
 * Filters milestones before they reach the ad service. Execute drops malformed bodies, logs
 * refused kinds, lets repeated kinds through and asks MarkFirstTime about the others. That method
 * keeps its marks in Preferences, so they outlast a run. SendEvent does no such filtering: whoever
 * calls it directly reports the event each time.
 */
using static Client.EnumEventTracking;

namespace Client;

/// <summary>Passes milestones on to analytics: most once for each account, a few every time, a few never.</summary>
public sealed class EventTrackingCMD : GameCmd
{
    /// <summary>Only phones have analytics. Tests pretend to be one.</summary>
    internal bool HasAnalytics { get; init; } = OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    /// <summary>
    /// A kind without an arm goes out under its member name, so renaming the member renames the
    /// event. The Barbarian arm counts from the first level (BarbarianLevel1 + 2 gives "Barbarian
    /// 3") and needs the six members to be consecutive.
    /// </summary>
    public static string ConvertToEventKey(EnumEventTracking kind) => kind switch
    {
        APP_INSTALL => "App Installs",
        SetLanguage => "Set Language",
        CreatingCharacter => "Creating Character",
        ChooseCivilization => "Choose Civilization",
        APP_LAUNCH => "App Launches",
        IOS_VERSION_AND_ABOVE or ANDROID_VERSION_AND_ABOVE => " ",
        initiated_checkout => "Initiated Checkout",
        spent_credits => "Spent Credits",
        tutorial_completion => "Tutorials Completed",
        OpenMall => "Open Mall",
        LevelAchieved => "Levels Achieved",
        AchievementUnlocked => "Achievements Unlocked",
        WorldChat => "World Chat",
        >= BarbarianLevel1 and <= BarbarianLevel6 => $"Barbarian {kind - BarbarianLevel1 + 1}",
        BarbarianStronghold => "Barbarian Stronghold",
        SoloBattle => "Solo Battle",
        RallyBattle => "Rally Battle",
        _ => kind.ToString(),
    };

    public override void Execute(Notification notification)
    {
        if (notification.Body is not EventTrackingData { enumEventTracking: var kind } data || !Enum.IsDefined(kind))
            return;

        // The order matters: a refused kind never gets a mark, and a repeated one skips
        // MarkFirstTime, so it leaves none either.
        if (IsRefused(kind))
            Log.Error("不能处理的数据类型");
        else if (IsRepeated(kind) || MarkFirstTime(kind))
            SendEvent(kind, data.value);
    }

    public void SendEvent(EnumEventTracking kind, string value)
    {
        if (HasAnalytics)
            CoreUtils.adService.SendEvent(ConvertToEventKey(kind), value, Channel.All);
    }

    /// <summary>The analytics module reports these by itself.</summary>
    private static bool IsRefused(EnumEventTracking kind) => kind
        is APP_INSTALL or SIGN_UP or APP_LAUNCH or DAY2_RETENTION or IOS_VERSION_AND_ABOVE or ANDROID_VERSION_AND_ABOVE
        or AchievementUnlocked;

    private static bool IsRepeated(EnumEventTracking kind) =>
        kind is initiated_checkout or Purchases or spent_credits or earn_virtual_currency or LevelAchieved or PurchasesID;

    /// <returns>Whether somebody is logged in who has not reached the milestone on this device before.</returns>
    private static bool MarkFirstTime(EnumEventTracking kind)
    {
        var userId = TessivSession.currentSession.getTessivId();
        var key = $"{userId}_{kind}";
        // For user 17 the key is "17_OpenMall". A bare "OpenMall" blocks the milestone for every
        // account on the device.
        if (userId.Length == 0 || Preferences.Has(key) || Preferences.Has(kind.ToString()))
            return false;

        // Marked before Execute sends, so an event whose sending throws is not tried again.
        Preferences.SetInt(key, 1);
        Preferences.Save();
        return true;
    }
}
