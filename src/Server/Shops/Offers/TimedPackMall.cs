/*
 * Opens a pack when the town hall reaches its level and sells it until its time runs out. EndTime
 * carries the state: 0 is not yet triggered, Unseen is triggered but not started, and anything
 * else is the end of the sale. OnTownHall leaves the first state and OnEntering the second;
 * IsOnSale then decides for the list, the sale and the expiry alike.
 */
using static Protomsg.RechargeMallType;

namespace Server;

/// <summary>Packs that a level of the town hall puts on sale for a short time, each once.</summary>
internal sealed class TimedPackMall : Mall
{
    /// <summary>The end of a pack whose time begins when the player comes to see it.</summary>
    private const long Unseen = 1;

    protected override RechargeType Products => RechargeType.KRechargeTypeLimitedTime;

    [OnDeed]
    public static void OnTownHall(Turn turn, Player player, Deed deed)
    {
        if (deed is not { Kind: DeedKind.Built, Subject: Building.TownHall })
            return;

        foreach (var row in turn.Tables.All<RechargeLimitTimeBagDefine>())
        {
            // Requiring an EndTime of 0 keeps the same level from starting a pack twice, even one
            // that has run out or been bought.
            if (row.type != (int)RechargeMallTimeTriggerType.KRechargeMallTimeTriggerTypeLv || row.data1 != deed.Detail
                || Pack(turn, player, row.id) is not { EndTime: 0 } pack)
                continue;

            // The clock starts now only for a player who is present. With a time of 3600 at second
            // 10000, the pack ends at 13600 and can last be bought at 13599. Unseen lies in the
            // past, so such a pack is not on sale yet.
            pack.EndTime = turn.People.Contains(player) ? turn.Now + row.time : Unseen;
            turn.Save(pack);
            Tell(turn, player, Entry(turn, pack));
        }
    }

    [OnDeed]
    public static void OnEntering(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind != DeedKind.Entered)
            return;

        foreach (var row in turn.Tables.All<RechargeLimitTimeBagDefine>())
        {
            if (Pack(turn, player, row.id) is not { EndTime: Unseen } pack)
                continue;

            // Starts the full time now, however long ago the level was reached. The new end
            // replaces Unseen, so a later entry does not extend it.
            pack.EndTime = turn.Now + row.time;
            turn.Save(pack);
        }
    }

    /// <summary>Changes nothing: the pack's own time decides, and the client hears how it stands.</summary>
    [Handler]
    public static void Expire(Turn turn, MsgCL2GSRechargeTimeLimitExpiredRequest request, MsgGS2CLRechargeTimeLimitExpiredReply reply)
    {
        // A client whose clock runs ahead gets no notice while the pack is still on sale. An id
        // that was never triggered has EndTime 0 and is reported as deleted.
        if (Entry(turn, Pack(turn, turn.Player, (int)request.Id)) is { IsDelete: true } entry)
            Tell(turn, turn.Player, entry);
    }

    protected override IEnumerable<RechargeMallData> Entries(Turn turn, Player player) => turn.Tables.All<RechargeLimitTimeBagDefine>()
        .Select(row => Entry(turn, Pack(turn, player, row.id))).Where(entry => !entry.IsDelete);

    protected override void Sell(Turn turn, Player player, PriceDefine price)
    {
        var pack = Pack(turn, player, price.recharge_type_id);
        Refusal.Unless(IsOnSale(turn, pack), ErrorCode.KEcrechargeCompleted);
        pack.MarkBought(turn);
        turn.Grant(player, turn.Draw(turn.Tables.Get<RechargeLimitTimeBagDefine>(pack.Key).item_package));
        // The purchase has raised Count, so this entry carries IsDelete and the client drops the
        // pack.
        Tell(turn, player, Entry(turn, pack));
    }

    private static Offer Pack(Turn turn, Player player, int id) => Offer.Of(turn, player, KRechargeMallTypeLimitedTime, id);

    private static bool IsOnSale(Turn turn, Offer pack) => pack.Count == 0 && pack.EndTime > turn.Now;

    private static RechargeMallData Entry(Turn turn, Offer pack)
    {
        var entry = pack.ToEntry();
        entry.TimeList.Add(new RechargeTimeLimit { EndTime = entry.EndTime });
        // Covers packs that are bought, run out, unseen or never triggered, and Entries filters on
        // it.
        entry.IsDelete = !IsOnSale(turn, pack);
        return entry;
    }
}
