namespace Client;

/// <summary>The switches of the personal settings: the ids of their table.</summary>
public enum EnumClientSettingType
{
    GemUseConfirm = 1,
    GuildGiftPlayerNameHide,
    ShowQuickHelp,
    ActiveWarFareRemind,
    AllianceItemPurchaseConfirm,
    TroopHpShow,
    SampleMode,
    PrayKeyGemUseConfirm,
}
