/*
 * Holds an alliance's amounts, one row for each currency, and the record of what was spent. Income
 * and spending both go through Add, which applies the limit, refuses a negative result, saves and
 * tells the alliance. Pay takes a price by adding negative amounts, then writes a history entry
 * and drops the oldest ones. Tithe brings in a share of members' harvests, and Query shows
 * amounts, limits and history together.
 */
using Google.Protobuf;
using SQLite;
using static Protomsg.GuildCurrencyType;

namespace Server;

[Table("depots")]
internal sealed class DepotAmount : AllianceRow
{
    public GuildCurrencyType Currency { get; set; }
    public long Amount { get; set; }
}

/// <summary>What the depot has paid for, as a <see cref="GuildStoreActionInfo"/>.</summary>
[Table("depot_history")]
internal sealed class DepotEntry : AllianceRow
{
    /// <summary>
    /// Pay writes a serialized message here and Query parses it again, so both must use the same
    /// message type.
    /// </summary>
    public byte[] Action { get; set; } = [];
}

/// <summary>An alliance's funds and resources, with its points towards the next gift level and treasure.</summary>
internal static class Depot
{
    private const long Endowment = 20_000;

    /// <summary>
    /// None is left out because it stands for no currency: CounterpartOf returns it when nothing
    /// matches.
    /// </summary>
    private static readonly GuildCurrencyType[] s_currencies = [.. Enum.GetValues<GuildCurrencyType>().Except([KGuildCurrencyTypeNone])];

    /// <summary>The depot's counterpart of a player's resource; none for anything else.</summary>
    public static GuildCurrencyType CounterpartOf(CurrencyType resource) => resource switch
    {
        CurrencyType.KCurrencyTypeFood => KGuildCurrencyTypeFood,
        CurrencyType.KCurrencyTypeWood => KGuildCurrencyTypeWood,
        CurrencyType.KCurrencyTypeStone => KGuildCurrencyTypeStone,
        CurrencyType.KCurrencyTypeGold => KGuildCurrencyTypeGold,
        _ => KGuildCurrencyTypeNone,
    };

    /// <summary>
    /// A currency never touched has no row and reads as 0.
    /// </summary>
    public static long AmountOf(Turn turn, Alliance alliance, GuildCurrencyType currency) => RowOf(turn, alliance, currency).Amount;

    /// <summary>Enough for a new alliance's first research.</summary>
    public static void Endow(Turn turn, Alliance alliance)
    {
        Add(turn, alliance, KGuildCurrencyTypeFood, Endowment);
        Add(turn, alliance, KGuildCurrencyTypeWood, Endowment);
    }

    /// <summary>What goes beyond the limit is lost.</summary>
    /// <returns>The new amount.</returns>
    public static long Add(Turn turn, Alliance alliance, GuildCurrencyType currency, long amount)
    {
        var row = RowOf(turn, alliance, currency);
        // With a limit of 1000, 900 plus 300 gives 1000. An amount already above the limit is kept
        // but cannot grow: 1500 plus 300 stays 1500, and 1500 less 200 is 1300.
        row.Amount = Math.Min(Goods.Add(row.Amount, amount), Math.Max(row.Amount, LimitOf(turn, alliance, currency)));
        // This is where spending too much fails, ahead of the save.
        Refusal.Unless(row.Amount >= 0, ErrorCode.KEcguildBuildingResourceLimit);
        turn.Save(row);
        turn.PushToAlliance(alliance.Id, new MsgGS2CLGuildResourceUpdateNotice { Type = (uint)currency, Value = (ulong)row.Amount });
        return row.Amount;
    }

    /// <summary>
    /// Only looks and takes nothing; an empty price can always be paid.
    /// </summary>
    public static bool CanPay(Turn turn, Alliance alliance, List<Amount> price) =>
        price.TrueForAll(part => AmountOf(turn, alliance, (GuildCurrencyType)part.Id) >= part.Count);

    /// <summary>Takes all of the price or refuses, and notes in the history who has spent it on what.</summary>
    public static void Pay(Turn turn, Player spender, List<Amount> price, GuildActionType purpose, int subject, int level = 0)
    {
        var alliance = Alliances.Require(turn, spender);
        // Each part is checked by Add as it is taken, so callers need not ask CanPay first. No
        // history is written if a part is refused.
        price.ForEach(part => Add(turn, alliance, (GuildCurrencyType)part.Id, -part.Count));
        var action = new GuildStoreActionInfo
        {
            Type = purpose,
            Param = (uint)subject,
            Param2 = (uint)level,
            Time = turn.Now,
            PlayerId = (ulong)spender.Id,
            PlayerName = spender.Name,
            PlayerHead = spender.Head,
            Resources = { price.Select(part => new GuildResourceInfo { Type = (uint)part.Id, Value = (ulong)part.Count }) },
        };
        turn.Save(new DepotEntry { AllianceId = alliance.Id, Action = action.ToByteArray() });
        // Leaves the last allianceConsumeRecordCnt entries, counting the one just saved: with 50
        // to keep and 51 stored, the first goes. This relies on the rows coming oldest first.
        foreach (var old in turn.RowsOf<DepotEntry>(alliance).SkipLast(turn.Tables.Config.allianceConsumeRecordCnt))
            turn.Drop(old);
    }

    [Handler]
    public static void Query(Turn turn, MsgCL2GSGuildQueryStoreRequest request, MsgGS2CLGuildQueryStoreReply reply)
    {
        var alliance = Alliances.Require(turn, turn.Player);
        var points = ResourcePoints.Of(turn, alliance);
        // Every currency is listed, also those the alliance has none of, with the number of its
        // resource points that yield it.
        var amounts = s_currencies.Select(currency => new GuildResourceInfo
        {
            Type = (uint)currency,
            Value = (ulong)AmountOf(turn, alliance, currency),
            Limit = (ulong)LimitOf(turn, alliance, currency),
            UpdateTime = turn.Now,
            Count = (uint)points.Count(point => CounterpartOf(ResourcePoints.YieldOf(point.Row)) == currency),
        });
        reply.Store = new GuildStoreInfo { Resources = { amounts } };
        // Reversed so that the latest spending comes first.
        reply.History = new GuildStoreHistory { Actions = { turn.RowsOf<DepotEntry>(alliance)
            .Select(entry => GuildStoreActionInfo.Parser.ParseFrom(entry.Action)).Reverse() } };
    }

    /// <summary>The alliance gets a share on top of whatever its members harvest and gather.</summary>
    [OnDeed]
    public static void Tithe(Turn turn, Player player, Deed deed)
    {
        // The scale is in thousandths and the division drops the rest: at 20, a harvest of 5000
        // brings 100 and one of 40 brings nothing. Resources without a counterpart in the depot
        // are passed over.
        if (deed.Kind is DeedKind.Harvested or DeedKind.Gathered && Alliances.Of(turn, player) is { } alliance
            && CounterpartOf((CurrencyType)deed.Subject) is not KGuildCurrencyTypeNone and var currency)
            Add(turn, alliance, currency, deed.Amount * turn.Tables.Config.allianceResourceScale / 1000);
    }

    [Gm("depot AMOUNT", "adds so much of funds and of each resource to the alliance's depot")]
    public static void Fill(Turn turn, Player player, GmWords words)
    {
        // Gift experience and keys are left out, being points and not goods to spend. The limits
        // still hold, as this goes through Add.
        foreach (var currency in s_currencies.Except([KGuildCurrencyTypeGiftExp, KGuildCurrencyTypeKeyNum]))
            Add(turn, Alliances.Require(turn, player), currency, words.Number(0, 1, int.MaxValue));
    }

    /// <summary>
    /// A configured limit of 0 or less means none, and int.MaxValue then stands in for it. Only a
    /// real limit is raised by the alliance's research.
    /// </summary>
    private static long LimitOf(Turn turn, Alliance alliance, GuildCurrencyType currency) =>
        AllianceRules.DepotLimit(turn.Tables.Config, (int)currency) is > 0 and var limit
            ? AllianceRules.Raise(limit, Studies.Bonus(turn, alliance, PlayerExtendAttribute.KExtendGuildAttrIncRateStoreCapacity))
            : int.MaxValue;

    /// <summary>
    /// A new row is not stored here, so merely reading an amount leaves nothing behind; Add saves
    /// it.
    /// </summary>
    private static DepotAmount RowOf(Turn turn, Alliance alliance, GuildCurrencyType currency) =>
        turn.RowsOf<DepotAmount>(alliance).Find(row => row.Currency == currency)
            ?? new DepotAmount { AllianceId = alliance.Id, Currency = currency };
}
