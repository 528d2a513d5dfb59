using System.Globalization;
using Protomsg;
using static Client.EnumClientSettingType;

namespace Client;

/// <summary>
/// The switches of the personal settings, for each role on this device. One whose row has a time returns by itself: instead of its state it
/// keeps the moment in which it was switched off.
/// </summary>
public static class PersonalSettings
{
    private const ClientLocalDataType HideNameSlot = ClientLocalDataType.HideName;

    private static PlayerProxy? Player => TipRemindProxy.Player;

    /// <summary>True also for a switch that the table lacks.</summary>
    public static bool IsOn(EnumClientSettingType type) => Data.Find<SettingPersonalityDefine>((int)type) is not { } row || IsOn(row);

    public static bool IsOn(SettingPersonalityDefine row) => (EnumClientSettingType)row.ID switch
    {
        var type when KeyOf(type) is { } key => row.resetTime == 0 ? IsFlagSet(key) : ServerNow - TipRemindProxy.GetInt(key) > row.resetTime,
        GuildGiftPlayerNameHide => IsNameHidden(row),
        SampleMode => UI.s_Pop_WorldArmySimple.IsOpen,
        _ => false,
    };

    public static void SwitchOff(EnumClientSettingType type) => Set(type, 0);

    public static void Set(EnumClientSettingType type, long value)
    {
        if (Data.Find<SettingPersonalityDefine>((int)type) is { } row)
            Set(row, value);
    }

    /// <param name="row">The switch.</param>
    /// <param name="value">0 for off.</param>
    public static void Set(SettingPersonalityDefine row, long value)
    {
        var type = (EnumClientSettingType)row.ID;
        if (KeyOf(type) is { } key)
            Store(key, value != 0, returns: row.resetTime != 0);

        switch (type)
        {
            case GuildGiftPlayerNameHide:
                Player?.SetClientLocalData(HideNameSlot, value.ToString(CultureInfo.InvariantCulture));
                break;
            case ShowQuickHelp:
                Notify(CmdConstant.QuickHelpInMainInterface);
                break;
            case TroopHpShow:
                Notify(CmdConstant.OnArmyHpShow);
                break;
            case SampleMode:
                Notify(CmdConstant.SwitchSampleMode, value != 0);
                break;
        }
    }

    /// <summary>Gives a role the table's defaults, once on each device; a switch that is newer than the role gets its own later.</summary>
    public static void SetDefaults()
    {
        var isFirst = !IsFlagSet(TipRemindProxy.IsFirstLogin);
        SetFlag(TipRemindProxy.IsFirstLogin, true);
        foreach (var row in Data.All<SettingPersonalityDefine>())
        {
            var isNew = KeyOf((EnumClientSettingType)row.ID) is { } key && !TipRemindProxy.Has(key);
            if (!isFirst && !isNew)
                continue;

            // This one lives on the server, where the role may have chosen it from another device.
            var isChosen = row.ID == (int)GuildGiftPlayerNameHide && !string.IsNullOrEmpty(Player?.GetClientLocalData(HideNameSlot));
            if (!isChosen)
                Set(row, row.open);
        }
    }

    internal static bool IsFlagSet(string key) => TipRemindProxy.GetInt(key) == 1;

    internal static void SetFlag(string key, bool isOn) => TipRemindProxy.SetInt(key, isOn ? 1 : 0);

    internal static void Store(string key, bool isOn, bool returns)
    {
        if (returns)
            TipRemindProxy.SetInt(key, isOn ? 0 : (int)ServerNow);
        else
            SetFlag(key, isOn);
    }

    private static string? KeyOf(EnumClientSettingType type) => type switch
    {
        GemUseConfirm => TipRemindProxy.StoreBuyRemind,
        ShowQuickHelp => TipRemindProxy.ShowHelpInMainInterface,
        ActiveWarFareRemind => TipRemindProxy.WarFareRemind,
        AllianceItemPurchaseConfirm => TipRemindProxy.AllianceStorePurchaseRemind,
        TroopHpShow => TipRemindProxy.TroopHpShow,
        PrayKeyGemUseConfirm => TipRemindProxy.PrayKeyBuyRemind,
        _ => null,
    };

    private static bool IsNameHidden(SettingPersonalityDefine row)
    {
        var stored = Player?.GetClientLocalData(HideNameSlot);
        if (string.IsNullOrEmpty(stored))
        {
            Set(row, row.open);
            return row.open == 1;
        }

        if (int.TryParse(stored, CultureInfo.InvariantCulture, out var value))
            return value == 1;

        Log.Error($"EnumClientSettingType.GuildGiftPlayerNameHide get value error -> {stored}");
        return false;
    }
}
