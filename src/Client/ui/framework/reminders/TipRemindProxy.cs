namespace Client;

/// <summary>
/// Small numbers for each role on this device, with the keys of all reminders and settings. What an entry means is told by
/// <see cref="DailyReminders"/> and <see cref="PersonalSettings"/>, to which the older names here hand on.
/// </summary>
public sealed class TipRemindProxy() : GameProxy(ProxyNAME)
{
    public const string ProxyNAME = "TipRemindProxy";

    public const string TavernSummonRemind = nameof(TavernSummonRemind);
    public const string TavernGoldSummonRemind = nameof(TavernGoldSummonRemind);
    public const string MysteryStoreBuyRemind = nameof(MysteryStoreBuyRemind);
    public const string MysteryStoreRefreshRemind = nameof(MysteryStoreRefreshRemind);
    public const string HideNameInAllianceGift = nameof(HideNameInAllianceGift);
    public const string StoreBuyRemind = nameof(StoreBuyRemind);
    public const string AddStarExpSureItemRemind = nameof(AddStarExpSureItemRemind);
    public const string ExchangeActivityRemind = nameof(ExchangeActivityRemind);
    public const string GrowingFuncRemind = nameof(GrowingFuncRemind);
    public const string ExpeiditonStoreResetRemind = nameof(ExpeiditonStoreResetRemind);
    public const string ShowHelpInMainInterface = nameof(ShowHelpInMainInterface);
    public const string WarFareRemind = nameof(WarFareRemind);
    public const string AllianceStorePurchaseRemind = nameof(AllianceStorePurchaseRemind);
    public const string TroopHpShow = nameof(TroopHpShow);
    public const string PrayKeyBuyRemind = nameof(PrayKeyBuyRemind);
    public const string IsFirstLogin = nameof(IsFirstLogin);

    /// <summary>The player of the present login.</summary>
    internal static PlayerProxy? Player { get; private set; }

    public static new void Init() => Player = FindProxy<PlayerProxy>();

    /// <summary>0 for a key that has never been written.</summary>
    /// <param name="key">One of the constants above.</param>
    /// <param name="useRid">False for an entry that all roles share.</param>
    public static int GetInt(string key, bool useRid = true) => Preferences.GetInt(StoreKey(key, useRid));

    public static void SetInt(string key, int value, bool useRid = true) => Preferences.SetInt(StoreKey(key, useRid), value);

    public static bool IsShowRemind(string key) => DailyReminders.IsDue(key);

    /// <summary>Despite its name it silences the reminder for today.</summary>
    public static void SaveRemind(string key) => DailyReminders.SkipToday(key);

    public static void ShowRemind(string key) => DailyReminders.Renew(key);

    public static bool IsShowRemindIgnoreTime(string key) => PersonalSettings.IsFlagSet(key);

    public static void ShowRemindIgnoreTime(string key) => PersonalSettings.SetFlag(key, true);

    public static void HideRemindIgnoreTime(string key) => PersonalSettings.SetFlag(key, false);

    public static bool IsShowRemind(EnumClientSettingType type) => PersonalSettings.IsOn(type);

    public static bool IsShowRemind(SettingPersonalityDefine config) => PersonalSettings.IsOn(config);

    public static void SetRemindInfo(EnumClientSettingType type, long value) => PersonalSettings.Set(type, value);

    public static void SetRemindInfo(SettingPersonalityDefine config, long value) => PersonalSettings.Set(config, value);

    public static void SetRemindInfo(string key, long value, bool isIgnoreTime) =>
        PersonalSettings.Store(key, value != 0, returns: !isIgnoreTime);

    public static void SetGeneralSetting() => PersonalSettings.SetDefaults();

    public override void OnRegister() => Log.Info(" TipRemindProxy register");

    public override void OnRemove() => Log.Info(" TipRemindProxy remove");

    internal static bool Has(string key) => Preferences.Has(StoreKey(key, useRid: true));

    private static string StoreKey(string key, bool useRid) => useRid ? $"{key}{Player?.StoredName ?? "0"}" : key;
}
