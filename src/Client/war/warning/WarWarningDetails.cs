/*
 * Holds what an alarm message says about the scout, army or caravan behind a warning, copied once
 * into read-only values. A part that the message lacks becomes 0, an empty string or an empty
 * list, so that readers need no null checks for it. WarWarningProxy builds a new object for each
 * alarm, and so replaces the details rather than changing them.
 */
namespace Client;

public sealed record WarWarningScoutData(long PlayerId, string PlayerName);

/// <summary>The army behind a warning. A hero's id is 0 where there is none.</summary>
public sealed class WarWarningWarData(Protomsg.MarchAlarmData alarm, bool isRally)
{
    public long EntityId { get; } = (long)alarm.EntityId;

    public string PlayerName { get; } = alarm.OwnerData?.PlayerName ?? "";

    public long GuildId { get; } = (long)(alarm.OwnerData?.GuildId ?? 0);

    public string GuildShortName { get; } = alarm.OwnerData?.GuildShortName ?? "";

    public int Hero1ID { get; } = (int)(alarm.ArmyData?.Hero1 ?? 0);

    public int Hero1Level { get; } = (int)(alarm.ArmyData?.Hero1Level ?? 0);

    public int Hero2ID { get; } = (int)(alarm.ArmyData?.Hero2 ?? 0);

    public int Hero2Level { get; } = (int)(alarm.ArmyData?.Hero2Level ?? 0);

    /// <summary>
    /// Without army data the whole chain yields null and the list is empty.
    /// </summary>
    public List<Amount> SoldierData { get; } =
        [.. alarm.ArmyData?.CurrentTroops.Select(troop => new Amount((int)troop.TroopId, troop.TroopUints)) ?? []];

    /// <summary>
    /// Comes from the alarm's type, which the march message itself is not asked for.
    /// </summary>
    public bool IsRally { get; } = isRally;
}

/// <summary>The caravan behind a warning.</summary>
public sealed class WarWarningTransportData(Protomsg.TransportAlarmData alarm)
{
    public long EntityId { get; } = (long)alarm.EntityId;

    public string PlayerName { get; } = alarm.CommandPackage?.GuildPackage?.FromPlayerName ?? "";

    public string GuildShortName { get; } = alarm.CommandPackage?.GuildPackage?.GuildShortName ?? "";

    public List<Amount> ResourceData { get; } =
        [.. alarm.CommandPackage?.GuildPackage?.ResourceSet.Select(load => new Amount((int)load.SubType, (long)load.Value)) ?? []];

    /// <summary>The number of the sender's caravan, from 1.</summary>
    public int TransportIndex { get; } = (int)alarm.TransportIndex;
}
