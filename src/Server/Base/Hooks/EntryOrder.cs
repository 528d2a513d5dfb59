namespace Server;

/// <summary>The order of the notices on entering, on which the client relies.</summary>
internal enum EntryOrder
{
    PlayerBase,
    Items,
    Heroes,
    Tavern,
    Soldiers,
    Training,
    Research,
    Hospital,
    Wall,
    ActionPoints,
    Statuses,
    Vip,
    PushSwitches,
    Offers,
    Shops,
    Tasks,
    MailQuota,
    MapData,
    OwnEntities,
    Fog,
    HiddenCity,
    Monsters,
    Bookmarks,
    Alarms,
    Alliance,
}
