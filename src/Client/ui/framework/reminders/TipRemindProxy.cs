using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>
/// Remembers, for each role on this device, the answers to "don't remind me" and the personal settings. An entry is a flag (1 shows,
/// anything else hides) or a stamp (0 shows; else the server time at which the player declined).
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

    private const ClientLocalDataType HideNameSlot = ClientLocalDataType.HideName;

    private static PlayerProxy? s_playerProxy;

    private static long Now => ServerTimeModule.Instance.GetServerTime();

    /// <summary>Takes the player's proxy of the new login.</summary>
    public static new void Init() => s_playerProxy = FindProxy<PlayerProxy>();

    public static int GetInt(string key, bool useRid = true) => Preferences.GetInt(StoreKey(key, useRid));

    public static void SetInt(string key, int value, bool useRid = true) => Preferences.SetInt(StoreKey(key, useRid), value);

    /// <summary>True unless the reminder was declined on today's month and day, in UTC.</summary>
    public static bool IsShowRemind(string key)
    {
        var stamp = GetInt(key);
        var today = ServerTimeModule.Instance.ConvertToUTCTime(Now);
        var declined = ServerTimeModule.Instance.ConvertToUTCTime(stamp);
        return stamp <= 0 || today.Month != declined.Month || today.Day != declined.Day;
    }

    public static void SaveRemind(string key) => SetInt(key, (int)Now);

    public static void ShowRemind(string key) => SetInt(key, 0);

    public static bool IsShowRemindIgnoreTime(string key) => GetInt(key) == 1;

    public static void ShowRemindIgnoreTime(string key) => SetInt(key, 1);

    public static void HideRemindIgnoreTime(string key) => SetInt(key, 0);

    /// <summary>True also for a setting that the table lacks.</summary>
    public static bool IsShowRemind(EnumClientSettingType type) => SettingOf(type) is not { } config || IsShowRemind(config);

    public static bool IsShowRemind(SettingPersonalityDefine config)
    {
        var type = (EnumClientSettingType)config.ID;
        if (KeyOf(type) is { } key)
            return config.resetTime == 0 ? IsShowRemindIgnoreTime(key) : Now - GetInt(key) > config.resetTime;

        return type switch
        {
            EnumClientSettingType.GuildGiftPlayerNameHide => IsNameHidden(config),
            EnumClientSettingType.SampleMode => UI.s_Pop_WorldArmySimple.IsOpen,
            _ => false,
        };
    }

    public static void SetRemindInfo(EnumClientSettingType type, long value)
    {
        if (SettingOf(type) is { } config)
            SetRemindInfo(config, value);
    }

    public static void SetRemindInfo(SettingPersonalityDefine config, long value)
    {
        var type = (EnumClientSettingType)config.ID;
        if (KeyOf(type) is { } key)
            SetRemindInfo(key, value, isIgnoreTime: config.resetTime == 0);

        switch (type)
        {
            case EnumClientSettingType.GuildGiftPlayerNameHide:
                s_playerProxy?.SetClientLocalData(HideNameSlot, value.ToString(CultureInfo.InvariantCulture));
                break;
            case EnumClientSettingType.ShowQuickHelp:
                Notify(CmdConstant.QuickHelpInMainInterface);
                break;
            case EnumClientSettingType.TroopHpShow:
                Notify(CmdConstant.OnArmyHpShow);
                break;
            case EnumClientSettingType.SampleMode:
                Notify(CmdConstant.SwitchSampleMode, value != 0);
                break;
        }
    }

    /// <summary>Any value but 0 switches the reminder on. It is stored as a flag if the time is ignored, else as a stamp.</summary>
    public static void SetRemindInfo(string key, long value, bool isIgnoreTime)
    {
        if (isIgnoreTime)
            SetInt(key, value != 0 ? 1 : 0);
        else if (value != 0)
            ShowRemind(key);
        else
            SaveRemind(key);
    }

    /// <summary>Gives a role the table's defaults, once on each device; a switch that is newer than the role gets its own later.</summary>
    public static void SetGeneralSetting()
    {
        var isFirst = !IsShowRemindIgnoreTime(IsFirstLogin);
        ShowRemindIgnoreTime(IsFirstLogin);
        foreach (var config in CoreUtils.dataService.QueryRecords<SettingPersonalityDefine>())
        {
            var isNew = KeyOf((EnumClientSettingType)config.ID) is { } key && !Preferences.Has(StoreKey(key, useRid: true));
            if (!isFirst && !isNew)
                continue;

            // This one lives on the server, where the role may have chosen it from another device.
            var isChosen = config.ID == (int)EnumClientSettingType.GuildGiftPlayerNameHide
                && !string.IsNullOrEmpty(s_playerProxy?.GetClientLocalData(HideNameSlot));
            if (!isChosen)
                SetRemindInfo(config, config.open);
        }
    }

    public override void OnRegister() => Log.Info(" TipRemindProxy register");

    public override void OnRemove() => Log.Info(" TipRemindProxy remove");

    private static string StoreKey(string key, bool useRid) => useRid ? $"{key}{s_playerProxy?.Rid ?? 0}" : key;

    private static SettingPersonalityDefine? SettingOf(EnumClientSettingType type) =>
        CoreUtils.dataService.QueryRecord<SettingPersonalityDefine>((int)type);

    private static string? KeyOf(EnumClientSettingType type) => type switch
    {
        EnumClientSettingType.GemUseConfirm => StoreBuyRemind,
        EnumClientSettingType.ShowQuickHelp => ShowHelpInMainInterface,
        EnumClientSettingType.ActiveWarFareRemind => WarFareRemind,
        EnumClientSettingType.AllianceItemPurchaseConfirm => AllianceStorePurchaseRemind,
        EnumClientSettingType.TroopHpShow => TroopHpShow,
        EnumClientSettingType.PrayKeyGemUseConfirm => PrayKeyBuyRemind,
        _ => null,
    };

    private static bool IsNameHidden(SettingPersonalityDefine config)
    {
        var stored = s_playerProxy?.GetClientLocalData(HideNameSlot);
        if (string.IsNullOrEmpty(stored))
        {
            SetRemindInfo(config, config.open);
            return config.open == 1;
        }

        if (int.TryParse(stored, CultureInfo.InvariantCulture, out var value))
            return value == 1;

        Log.Error($"EnumClientSettingType.GuildGiftPlayerNameHide get value error -> {stored}");
        return false;
    }
}
