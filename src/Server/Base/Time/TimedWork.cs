namespace Server;

/// <summary>Building, training, healing and research, as far as they are alike: pay, wait, speed up, cancel.</summary>
internal static class TimedWork
{
    private const string EndEvent = "work";

    public static List<Work> Of(Turn turn, Player player, WorkKind kind) => turn.RowsOf<Work>(player).FindAll(work => work.Kind == kind);

    public static Work? In(Turn turn, Player player, WorkKind kind, int queue) => Of(turn, player, kind).Find(work => work.Queue == queue);

    /// <summary>Pays and starts the work, of which the caller has set kind, queue, subject and count. Its queue must be free.</summary>
    public static Work Start(Turn turn, Player player, Work work, long seconds, Goods price)
    {
        Refusal.Unless(seconds >= 0 && In(turn, player, work.Kind, work.Queue) == null, ErrorCode.KEcGeneralConditionsNotMet);
        turn.Pay(player, price);
        (work.PlayerId, work.Paid, work.StartTime) = (player.Id, price.ToBytes(), turn.Now);
        work.EndTime = work.FirstEndTime = checked(turn.Now + seconds);
        turn.Save(work);
        turn.Schedule(EndEvent, work.Id, work.EndTime);
        Announce(turn, work);
        return work;
    }

    /// <summary>The price of not waiting: what the player has of the cost, and gems for the time and the rest.</summary>
    public static Goods PriceAtOnce(Turn turn, Player player, EnumSpeedUpType queue, float seconds, Cost cost)
    {
        var held = new Cost(Math.Min(cost.Food, player.Food), Math.Min(cost.Wood, player.Wood), Math.Min(cost.Stone, player.Stone),
            Math.Min(cost.Gold, player.Gold), cost.Gems,
            cost.Item with { Count = Math.Min(cost.Item.Count, Bag.CountOf(turn, player, cost.Item.Id)) });
        var missing = new Cost(cost.Food - held.Food, cost.Wood - held.Wood, cost.Stone - held.Stone, cost.Gold - held.Gold);
        var missingItems = cost.Item with { Count = cost.Item.Count - held.Item.Count };
        return Goods.Of(held) + Goods.Gems(GemPrices.AtOnce(turn.Tables, queue, seconds, missing, missingItems));
    }

    /// <summary>Brings the end nearer, for an item, gems or an ally's help. If no time is left, the work is done in this turn.</summary>
    public static void Shorten(Turn turn, Work work, long seconds)
    {
        Refusal.Unless(seconds > 0 && !work.IsDone, ErrorCode.KEcarmyBadWorkStatus);
        work.EndTime -= Math.Min(seconds, work.EndTime - turn.Now);
        turn.Save(work);
        if (work.EndTime <= turn.Now)
        {
            turn.Cancel(EndEvent, work.Id);
            Complete(turn, work);
            return;
        }

        turn.Schedule(EndEvent, work.Id, work.EndTime);
        Announce(turn, work);
    }

    /// <summary>Stops a running work and gives a share of its price back.</summary>
    public static void Cancel(Turn turn, Work work, int refundPerMille)
    {
        Refusal.Unless(!work.IsDone, ErrorCode.KEcarmyBadWorkStatus);
        turn.GrantStored(turn.PlayerOf(work.PlayerId), Goods.FromBytes(work.Paid).Share(refundPerMille));
        Remove(turn, work);
        Announce(turn, work);
    }

    /// <summary>Frees the queue without a notice: for the hook that ends a work, or the request that collects it.</summary>
    public static void Remove(Turn turn, Work work)
    {
        turn.Cancel(EndEvent, work.Id);
        turn.Drop(work);
        TellEnded(turn, work);
    }

    [Due(EndEvent)]
    public static void End(Turn turn, long workId) => Complete(turn, turn.Db.Get<Work>(workId));

    [Gm("finish", "ends all running work")]
    public static void FinishAll(Turn turn, Player player, GmWords words)
    {
        foreach (var work in turn.RowsOf<Work>(player).Where(work => !work.IsDone))
            Shorten(turn, work, long.MaxValue);
    }

    private static void Complete(Turn turn, Work work)
    {
        work.IsDone = true;
        turn.Save(work);
        TellEnded(turn, work);
        var done = Hook<WorkDoneAttribute, Action<Turn, Player, Work>>.Find(mark => mark.Kind == work.Kind);
        done?.Invoke(turn, turn.PlayerOf(work.PlayerId), work);
        Announce(turn, work);
    }

    private static void TellEnded(Turn turn, Work work)
    {
        foreach (var (_, run) in Hook<WorkEndedAttribute, Action<Turn, Work>>.All)
            run(turn, work);
    }

    private static void Announce(Turn turn, Work work) =>
        Hook<WorkChangedAttribute, Action<Turn, Player>>.Find(mark => mark.Kind == work.Kind)?.Invoke(turn, turn.PlayerOf(work.PlayerId));
}
