/*
 * Trains new soldiers, promotes those at home and dismisses them, over time or at once for a
 * payment. Recruits and Promotion check a request and return a Batch; Start turns that into a
 * stored Work, to be collected, finished early or cancelled, while Buy delivers it without a Work.
 * Work.Paid links these steps: it lists the resources, promoted soldiers and muster roll, so
 * Cancel knows what to return, and soldiers in it are what marks a batch as a promotion. Whatever
 * overwrites Paid must therefore run after the last look at the old kind.
 */
using Google.Protobuf;

namespace Server;

/// <summary>The four barracks. A batch is a work whose queue is the type of soldiers; a promotion has paid with its soldiers.</summary>
internal static class Training
{
    [Handler]
    public static void Train(Turn turn, MsgCL2GSTrainRequest request, MsgGS2CLTrainReply reply)
    {
        reply.ArmyId = request.Army?.ArmyId ?? 0;

        // Recruits throws when it refuses, so a refused request never reaches the guide below. The
        // guide's shorter time replaces only the seconds; count and cost stay as worked out.
        var batch = Recruits(turn, turn.Player, request.Army);
        if (Guide.TakeFirstTraining(turn, turn.Player))
            batch = batch with { Order = batch.Order with { Seconds = turn.Tables.Config.trainingFirstTime } };
        Start(turn, turn.Player, batch);
    }

    [Handler]
    public static void Promote(Turn turn, MsgCL2GSUpRankRequest request, MsgGS2CLUpRankReply reply)
    {
        reply.ArmyId = request.Army?.ArmyId ?? 0;
        // RiseOf finds the old kind in work.Paid, which Start fills in, so the rise can only be
        // worked out from the work that Start returns.
        var work = Start(turn, turn.Player, Promotion(turn, turn.Player, request.Army));

        // Their new power shows from here on, and is a gain only when they are collected: a promotion can be cancelled.
        turn.Player.PowerToRegain += RiseOf(turn.Tables, work);
    }

    [Handler]
    public static void TrainAtOnce(Turn turn, MsgCL2GSInstantTrainRequest request, MsgGS2CLInstantTrainReply reply)
    {
        reply.ArmyId = request.Army?.ArmyId ?? 0;
        (reply.ArmyId, reply.ArmyCount) = Buy(turn, turn.Player, Recruits(turn, turn.Player, request.Army));
    }

    [Handler]
    public static void PromoteAtOnce(Turn turn, MsgCL2GSInstantUpRankRequest request, MsgGS2CLInstantUpRankReply reply)
    {
        // This id is replaced after the purchase by that of the kind the soldiers have become.
        reply.ArmyId = request.Army?.ArmyId ?? 0;
        (reply.ArmyId, reply.ArmyCount) = Buy(turn, turn.Player, Promotion(turn, turn.Player, request.Army));
    }

    [Handler]
    public static void FinishAtOnce(Turn turn, MsgCL2GSInstantSpeedUpRequest request, MsgGS2CLInstantSpeedUpReply reply)
    {
        var work = Running(turn, turn.Player, request.ArmyId);
        // The price depends on the seconds that are left, not on the whole duration of the batch.
        turn.PayAtOnce(turn.Player, EnumSpeedUpType.train, work.EndTime - turn.Now);
        Collect(turn, turn.Player, work);
    }

    [Handler]
    public static void Cancel(Turn turn, MsgCL2GSCancelTrainRequest request, MsgGS2CLCancelTrainReply reply)
    {
        reply.ArmyId = request.ArmyId;
        var work = Running(turn, turn.Player, request.ArmyId);
        // This must come before Paid is cut down to its currency below: without the soldiers in it
        // RiseOf would give 0, and the power added by Promote would stay in PowerToRegain.
        turn.Player.PowerToRegain -= RiseOf(turn.Tables, work);

        // Only resources are lost: the soldiers who were to be promoted all come back, and so does a muster roll.
        var paid = Goods.FromBytes(work.Paid).Entries.ToLookup(good => good.Kind);
        // TimedWork.Cancel gets a work whose Paid holds only currency, so soldiers and rolls stay
        // out of its reckoning and are given back separately after it.
        work.Paid = new Goods(paid[GoodKind.Currency]).ToBytes();
        TimedWork.Cancel(turn, work, turn.Tables.Config.trainingTerminate);
        turn.Grant(turn.Player, new Goods(paid[GoodKind.Soldiers]));
        foreach (var roll in paid[GoodKind.Item])
            ExtraTraining.GiveBack(turn, turn.Player, roll.Id);
    }

    [Handler]
    public static void Collect(Turn turn, MsgCL2GSDealArmyRequest request, MsgGS2CLDealArmyReply reply)
    {
        reply.ArmyId = request.ArmyId;
        var work = BatchOf(turn, turn.Player, request.ArmyId);
        // The pattern fails for null too, so a missing batch and an unfinished one are refused
        // with the same code.
        Refusal.Unless(work is { IsDone: true }, ErrorCode.KEcarmyNotNoneDeal);
        Collect(turn, turn.Player, work);
        reply.ArmyCount = (ulong)work.Count;
    }

    [Handler]
    public static void Dismiss(Turn turn, MsgCL2GSDisbandRequest request, MsgGS2CLDisbandReply reply)
    {
        reply.ArmyId = request.Army?.ArmyId ?? 0;
        var (kind, count) = Read(turn, request.Army);
        // Dismissed soldiers are paid like a price for which nothing is given in return.
        turn.Pay(turn.Player, AtHome(turn, turn.Player, kind, count));
    }

    [Entry(EntryOrder.Training)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        [new MsgGS2CLUpdateTrainNotice { Queue = new() { Works = { TimedWork.Of(turn, player, WorkKind.Training).Select(InfoOf) } } }];

    /// <summary>
    /// Pushes the player's whole list of batches, not just the change. It relies on OnEntry
    /// returning its notice first.
    /// </summary>
    [WorkChanged(WorkKind.Training)]
    public static void Announce(Turn turn, Player player) => turn.Push(player, OnEntry(turn, player)[0]);

    /// <summary>Soldiers who are being promoted count as what they become.</summary>
    [Power]
    public static long PowerOf(Turn turn, Player player) => TimedWork.Of(turn, player, WorkKind.Training)
        .Where(work => Promoted(work).Id != 0).Sum(work => work.Count * (turn.Tables.Find<TroopDefine>((int)work.Subject)?.power ?? 0));

    /// <summary>What a promotion adds to the player's power.</summary>
    internal static long RiseOf(TableSet tables, Work work) => Promoted(work) is { Id: not 0 } old
        ? work.Count * ((tables.Find<TroopDefine>((int)work.Subject)?.power ?? 0) - (tables.Find<TroopDefine>(old.Id)?.power ?? 0))
        : 0;

    private static (TroopDefine Kind, long Count) Read(Turn turn, ArmyInfo? army)
    {
        // A request without an army is looked up as id 0.
        var kind = turn.Tables.Find<TroopDefine>((int)(army?.ArmyId ?? 0)) ?? throw new Refusal(ErrorCode.KEcarmyUnknown);
        // The count arrives unsigned; the upper bound keeps the cast below from turning a huge one
        // negative.
        Refusal.Unless(army!.Count is >= 1 and <= long.MaxValue, ErrorCode.KEcarmyCount);
        return (kind, (long)army.Count);
    }

    private static Batch Recruits(Turn turn, Player player, ArmyInfo? army)
    {
        var (kind, count) = Read(turn, army);
        // Unlocked lists only kinds of the player's own civilisation, so a kind of another one is
        // refused as locked, just like one that lacks its research.
        Refusal.Unless(Unlocked(turn, player, kind.type).Contains(kind), ErrorCode.KEcarmyLock);
        var roll = TakeRoom(turn, player, kind.type, count);
        var order = TrainingRules.Train(kind, count, Attributes.Value(turn, player, TrainingRules.SpeedBonus));
        return new Batch(kind, count, order, Goods.None, roll);
    }

    private static Batch Promotion(Turn turn, Player player, ArmyInfo? army)
    {
        var (from, count) = Read(turn, army);
        // Unlocked runs from the lowest rank up, so the last is the highest. A promotion goes
        // straight there: with ranks 1 to 4 unlocked, soldiers of rank 2 become rank 4, and those
        // of rank 4 are refused.
        var to = Unlocked(turn, player, from.type).LastOrDefault();
        Refusal.Unless(to != null && to.rank > from.rank, ErrorCode.KEcarmyLock);
        var roll = TakeRoom(turn, player, to.type, count);
        var order = TrainingRules.Promote(from, to, count, Attributes.Value(turn, player, TrainingRules.SpeedBonus));
        return new Batch(to, count, order, AtHome(turn, player, from, count), roll);
    }

    /// <summary>
    /// Ranks without a row in the tables are skipped, and a class_unlock below 1 means that no
    /// research is needed. The rising order matters to Promotion.
    /// </summary>
    private static IEnumerable<TroopDefine> Unlocked(Turn turn, Player player, int type) => Enumerable.Range(1, SoldierRules.Ranks)
        .Select(rank => turn.Tables.Find<TroopDefine>(SoldierRules.IdFor(turn.Tables, player.CampId, type, rank))).OfType<TroopDefine>()
        .Where(kind => kind.class_unlock < 1 || Research.Has(turn, player, turn.Tables.Get<ScienceDefine>(kind.class_unlock)));

    /// <returns>The muster roll that a batch of this size takes, if any.</returns>
    private static Goods TakeRoom(Turn turn, Player player, int type, long count)
    {
        Workplaces.Require(turn, player, (EnumCityBuildingType)SoldierRules.BarracksOf(type));
        // The queue is the type of soldiers, so each type has one batch at a time. A finished
        // batch blocks the queue until it is collected, and purchases at once are held to this as
        // well.
        if (TimedWork.In(turn, player, WorkKind.Training, type) is { } work)
        {
            Refusal.Unless(turn.Tables.Find<TroopDefine>((int)work.Subject) == null, work.IsDone ? ErrorCode.KEcarmyNoneDeal : ErrorCode.KEcarmyWorking);

            // The player is not shown a batch of a kind that a later version of the game has dropped, and could not end it.
            TimedWork.Remove(turn, work);
            // All that was paid comes back in full, unlike in Cancel.
            turn.GrantStored(player, Goods.FromBytes(work.Paid));
        }

        // Passes on by how much the batch exceeds the capacity: 120 soldiers with room for 100
        // give 20, and a batch that fits gives zero or less.
        return ExtraTraining.Cover(turn, player, count - Attributes.Sum(turn, player, TrainingRules.CapacityOf(type)));
    }

    /// <summary>
    /// Only checks and names the soldiers; they leave the city when the caller pays the result.
    /// </summary>
    private static Goods AtHome(Turn turn, Player player, TroopDefine kind, long count)
    {
        Refusal.Unless(turn.RowsOf<Troops>(player).Exists(row => row.TroopId == kind.id && row.Count >= count), ErrorCode.KEcarmyNotEnough);
        return Goods.Soldiers(kind.id, count);
    }

    private static Work Start(Turn turn, Player player, Batch batch)
    {
        var work = new Work { Kind = WorkKind.Training, Queue = batch.Kind.type, Subject = batch.Kind.id, Count = batch.Count };
        // The roll is not part of the price, since TakeRoom has already taken it. It is added to
        // Paid below so that Cancel can give it back.
        var price = Goods.Of(batch.Order.Cost) + batch.Promoted;
        TimedWork.Start(turn, player, work, batch.Order.Seconds, price);
        work.Paid = (price + batch.Roll).ToBytes();
        return turn.Save(work);
    }

    /// <summary>
    /// Nothing is stored, so there is no work to cancel or collect later. Promoted soldiers are
    /// paid apart from the cost, and for plain training that payment is empty.
    /// </summary>
    private static (uint Id, ulong Count) Buy(Turn turn, Player player, Batch batch)
    {
        turn.PayAtOnce(player, EnumSpeedUpType.train, batch.Order.PricedSeconds, batch.Order.Cost);
        turn.Pay(player, batch.Promoted);
        Deliver(turn, player, batch.Kind.id, batch.Count);
        return ((uint)batch.Kind.id, (ulong)batch.Count);
    }

    private static void Collect(Turn turn, Player player, Work work)
    {
        // Removing comes first, so that the list which Deliver announces no longer has this batch.
        // The work object is still read afterwards.
        TimedWork.Remove(turn, work);
        Deliver(turn, player, (int)work.Subject, work.Count);
        if (RiseOf(turn.Tables, work) is > 0 and var rise)
            turn.Raise(player, new Deed(DeedKind.ReachedPower, player.Power, Detail: player.Earn(rise)));
    }

    /// <summary>
    /// Shared by batches that are collected and those bought at once; promoted soldiers count as
    /// trained too.
    /// </summary>
    private static void Deliver(Turn turn, Player player, int troopId, long count)
    {
        Announce(turn, player);
        turn.Grant(player, Goods.Soldiers(troopId, count));
        turn.Raise(player, new Deed(DeedKind.Trained, count, troopId));
    }

    /// <summary>
    /// Subject is what the soldiers become, so a promotion is found by its new kind and not by the
    /// old one. Null if there is no such batch.
    /// </summary>
    private static Work? BatchOf(Turn turn, Player player, uint troopId) =>
        TimedWork.Of(turn, player, WorkKind.Training).Find(work => work.Subject == troopId);

    private static Work Running(Turn turn, Player player, uint troopId) =>
        BatchOf(turn, player, troopId) is { IsDone: false } work ? work : throw new Refusal(ErrorCode.KEcarmyNotWorking);

    /// <summary>
    /// Good is a struct, so a batch of recruits gives the default with Id 0 and not null. Callers
    /// test the Id for that reason.
    /// </summary>
    private static Good Promoted(Work work) => Goods.FromBytes(work.Paid).Entries.FirstOrDefault(good => good.Kind == GoodKind.Soldiers);

    /// <summary>
    /// A finished promotion is reported as waiting to be collected, because IsDone is tested first;
    /// OldArmyId still tells what the soldiers were.
    /// </summary>
    private static TrainWorkInfo InfoOf(Work work) => new()
    {
        ArmyId = (uint)work.Subject,
        OldArmyId = (uint)Promoted(work).Id,
        Count = (ulong)work.Count,
        StartTime = work.StartTime,
        EndTime = work.EndTime,
        FirstEndTime = work.FirstEndTime,
        WorkStatus = work.IsDone ? TrainWorkStatus.KTrainWorkStatusNoneDeal
            : Promoted(work).Id != 0 ? TrainWorkStatus.KTrainWorkStatusUpRank : TrainWorkStatus.KTrainWorkStatusWorking,
    };

    /// <param name="Kind">What they become.</param>
    /// <param name="Count">How many.</param>
    /// <param name="Order">Its cost and time.</param>
    /// <param name="Promoted">The soldiers who are to be promoted.</param>
    /// <param name="Roll">The muster roll that it has used up.</param>
    private sealed record Batch(TroopDefine Kind, long Count, Order Order, Goods Promoted, Goods Roll);
}
