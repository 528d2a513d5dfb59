/*
 * Builds the messages that describe a player to clients. Base and PushSwitches give a player his
 * own data at entry, ChangedAttributes turns two states of one player into a list of changes, and
 * Lord gives the shorter description for others, which ProfileHandlers puts into its replies. Base
 * and ChangedAttributes walk the same currency list, so a currency's place in the one and its
 * subtype in the other stem from the same number. Nothing is sent from here: the methods return
 * messages and leave the sending to their callers.
 */
using Google.Protobuf;

namespace Server;

/// <summary>A player as the wire describes one.</summary>
internal static class PlayerNotices
{
    // The base notice lists each currency at its number minus one.
    private static readonly CurrencyType[] s_currencies =
        [.. Enumerable.Range(1, (int)CurrencyType.KCurrencyTypeFeeEmoney).Select(number => (CurrencyType)number)];

    /// <summary>
    /// Currencies go out by position alone, so a gap or another order in s_currencies would put
    /// amounts under the wrong currency. Portraits.Honour sends this notice during play too and has
    /// to put Hospital.OnEntry behind it; another such caller must do the same.
    /// </summary>
    [Entry(EntryOrder.PlayerBase)]
    public static IMessage[] Base(Turn turn, Player player) =>
    [
        new MsgGS2CLPlayerBaseNotice
        {
            // Records.Of makes up an empty record where none is saved, so a newcomer's counts go
            // out as 0.
            PlayerId = (ulong)player.Id,
            Name = player.Name,
            Head = player.Head,
            Level = (uint)Building.TownHallLevel(turn.Db, player.Id),
            CampId = (uint)player.CampId,
            OriginalCampId = (uint)player.OriginalCampId,
            Food = (ulong)player.Food,
            Wood = (ulong)player.Wood,
            Stone = (ulong)player.Stone,
            Gold = (ulong)player.Gold,
            Emoney = (ulong)player.Gems,
            Payemoney = (ulong)player.PaidGems,
            Currencies = { s_currencies.Select(currency => (ulong)player.AmountOf(currency)) },
            Power = (ulong)player.Power,
            KillCount = (ulong)Records.Of(turn, player).Kills,
            CollectionCount = (ulong)Records.Of(turn, player).Gathered,
            ScoutCount = (ulong)Records.Of(turn, player).Scoutings,
            HelpCount = (ulong)Records.Of(turn, player).Helps,
            ResHelpCount = (ulong)Records.Of(turn, player).Supplied,
            VipPoint = (ulong)player.VipPoints,
            ExternTrainCounts = (uint)ExtraTraining.Of(turn, player).Soldiers,
            ExternTrainPlies = (uint)ExtraTraining.Of(turn, player).Batches,
            GuildId = (ulong)player.AllianceId,
            CastlePos = Castles.Of(turn, player).Place.ToWire(),
            Displayphotos = { Portraits.OwnedBy(turn, player, Portraits.Heads) },
            DisplayPhotoFrame = { Portraits.OwnedBy(turn, player, Portraits.Frames) },
            ClientLocalDatas = { ClientData.SlotsOf(turn, player) },
            ActivityCommand5Reward = TaskRewards.HasKillStageGift(turn, player) ? 1u : 0,
            ServerStartTime = (ulong)Kingdom.Of(turn).StartTime,
            NoviceGuideStep = (ulong)Guide.Of(turn, player).Stages,
            NoviceGuideStepEx = (ulong)Guide.Of(turn, player).Hints,
        },
    ];

    /// <summary>
    /// The cast undoes the one in ProfileHandlers.SetPushSwitches, so the client gets back the bits
    /// that it sent.
    /// </summary>
    [Entry(EntryOrder.PushSwitches)]
    public static IMessage[] PushSwitches(Turn turn, Player player) =>
        [new MsgGS2CLPushMessageNoticeSetNotice { PushSwitch = (ulong)player.PushSwitches }];

    /// <summary>The new values, whole, of what differs.</summary>
    public static MsgGS2CLPlayerAttributeNotice ChangedAttributes(Player before, Player after)
    {
        // Other fields, such as the name or the head, are not compared, so a change in them alone
        // leaves the list empty.
        var notice = new MsgGS2CLPlayerAttributeNotice();
        foreach (var currency in s_currencies)
            Compare(PlayerAttributeType.KPlayerAttrCurrency, before.AmountOf(currency), after.AmountOf(currency), currency);
        // These three leave out the currency, so their subtype is the default, 0.
        Compare(PlayerAttributeType.KPlayerAttrPower, before.Power, after.Power);
        Compare(PlayerAttributeType.KPlayerAttrAp, before.ActionPoints, after.ActionPoints);
        Compare(PlayerAttributeType.KPlayerAttrGuild, before.AllianceId, after.AllianceId);
        // When nothing differs this is a notice with an empty list, not null.
        return notice;

        void Compare(PlayerAttributeType type, long old, long value, CurrencyType currency = default)
        {
            // Power that falls from 500 to 300 is sent as 300, not as -200.
            if (value != old)
                notice.Attributes.Add(new PlayerAttribute { Type = (uint)type, SubType = (uint)currency, Value = (ulong)value });
        }
    }

    /// <summary>What anybody may know of a player.</summary>
    public static PlayerLordInfo Lord(Turn turn, Player player)
    {
        // Null if there is no alliance. The texts below then fall back to "", since a protobuf
        // string field throws when it is set to null.
        var alliance = Alliances.Of(turn, player);
        return new PlayerLordInfo
        {
            PlayerId = (ulong)player.Id,
            Name = player.Name,
            Head = player.Head,
            Power = (ulong)player.Power,
            KillCount = (ulong)Records.Of(turn, player).Kills,
            CollectionCount = (ulong)Records.Of(turn, player).Gathered,
            ScoutCount = (ulong)Records.Of(turn, player).Scoutings,
            HelpCount = (ulong)Records.Of(turn, player).Helps,
            ResHelpCount = (ulong)Records.Of(turn, player).Supplied,
            CampId = (uint)player.CampId,
            CastleLv = (uint)Building.TownHallLevel(turn.Db, player.Id),
            GuildId = (ulong)player.AllianceId,
            GuildName = alliance?.Name ?? "",
            GuildShortName = alliance?.Tag ?? "",
            GuildIcon = alliance?.Flag ?? 0,
        };
    }
}
