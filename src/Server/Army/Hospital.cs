/*
 * Keeps a city's wounded by troop kind until they are soldiers again. Admit fills the beds, Heal
 * moves wounded from Waiting to Healing and starts one timed work, and Collect or FinishAtOnce
 * removes that work and lets Discharge return the soldiers. The work holds the times and a total,
 * while the patients themselves are the Healing counts, so the two have to agree; Recall sees to
 * that as the world opens. Counts are altered through Change, which also drops rows that have
 * become empty.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The wounded of one kind.</summary>
[Table("wounded")]
internal sealed class Wounded : PlayerRow
{
    /// <summary>
    /// There is one row for a player and kind, since Change adds to the row it finds. Admit stores
    /// the kind of the player's own civilisation.
    /// </summary>
    public int TroopId { get; set; }

    /// <summary>In the beds.</summary>
    public long Waiting { get; set; }

    /// <summary>Under treatment, or healed and not collected yet. They need no bed.</summary>
    public long Healing { get; set; }
}

/// <summary>All hospitals of a city: their beds are added up, and they heal in one queue.</summary>
internal static class Hospital
{
    /// <summary>
    /// Those under treatment take no bed: of 1000 beds with 300 waiting and 500 healing, 700 are
    /// free. The result stays at 0 if the capacity falls below the number waiting.
    /// </summary>
    public static long FreeBeds(Turn turn, Player player)
    {
        var levels = Building.Of(turn, player).Where(building => building.Kind == EnumCityBuildingType.Hospital)
            .Select(building => building.Level);
        var beds = SoldierRules.HospitalCapacity(turn.Tables, levels, Attributes.Value(turn, player, HealingRules.BedsBonus));
        return Math.Max(0, beds - Of(turn, player).Sum(row => row.Waiting));
    }

    /// <summary>Takes in soldiers who have left their army already, the highest ranks first.</summary>
    /// <returns>Those for whom there was no bed: they die.</returns>
    public static List<Amount> Admit(Turn turn, Player player, IEnumerable<Amount> wounded)
    {
        // The free beds are read once and then counted down here, so that the kinds share them.
        var (beds, dead) = (FreeBeds(turn, player), new List<Amount>());
        foreach (var (id, count) in wounded.OrderByDescending(kind => turn.Tables.Get<TroopDefine>(kind.Id).rank))
        {
            // With 100 beds, 80 wounded of a high rank all get one, and of 50 of a lower rank 20
            // do and 30 die.
            var admitted = Math.Min(count, beds);
            beds -= admitted;
            // Stored as the player's own kind, while the dead are reported under the kind that
            // came in.
            Change(turn, player, Troops.OwnKind(turn, player, id), waiting: admitted);
            if (admitted < count)
                dead.Add(new Amount(id, count - admitted));
        }

        turn.Push(player, WaitingNotice(turn, player));
        return dead;
    }

    /// <summary>After a change of civilisation the wounded are those of the new one.</summary>
    public static void Naturalise(Turn turn, Player player)
    {
        foreach (var row in Of(turn, player).Where(row => row.TroopId != Troops.OwnKind(turn, player, row.TroopId)))
        {
            // The old row goes and both its counts are added to the row of the new kind, which may
            // exist already. Healing moves along, so a running treatment keeps its patients.
            turn.Drop(row);
            Change(turn, player, Troops.OwnKind(turn, player, row.TroopId), row.Waiting, row.Healing);
        }
    }

    [Handler]
    public static void Heal(Turn turn, MsgCL2GSHospitalTreatmentRequest request, MsgGS2CLHospitalTreatmentReply reply)
    {
        var player = turn.Player;
        Workplaces.Require(turn, player, EnumCityBuildingType.Hospital);
        // Healed soldiers who have not been collected block the queue too, as their work still
        // exists.
        Refusal.Unless(WorkOf(turn, player) == null, ErrorCode.KEchospitalNotInIdle);
        Refusal.Unless(Castles.Of(turn, player).BattleId == 0, ErrorCode.KEcarmyState);
        // Entries of 0 are passed over; if nothing else was asked for, the check for patients
        // below refuses.
        foreach (var army in request.TreatmentQueue.Where(army => army.Count > 0))
        {
            // Read anew for each entry, so a kind named twice is measured against what is left: of
            // 100 waiting, 60 pass and another 60 are refused.
            var row = Of(turn, player).Find(row => row.TroopId == army.ArmyId);
            // Compared as unsigned before the casts below. A count that passes is no larger than
            // Waiting and therefore fits a long.
            Refusal.Unless(row != null && army.Count <= (ulong)row.Waiting, ErrorCode.KEcarmyNotEnough);
            Change(turn, player, row.TroopId, waiting: -(long)army.Count, healing: (long)army.Count);
        }

        // Read back from the rows, so price, time and total cover exactly those whom Discharge
        // will release.
        var patients = Patients(turn, player);
        Refusal.Unless(patients.Count > 0, ErrorCode.KEchospitalQueueEmpty);
        turn.Push(player, WaitingNotice(turn, player));
        var discount = Attributes.Value(turn, player, HealingRules.DiscountBonus);
        var order = new HealingRules(turn.Tables, discount, Attributes.Value(turn, player, HealingRules.SpeedBonus)).Heal(patients);
        if (request.Immediately)
        {
            // No work has been started on this path, so there is none to remove before the
            // discharge.
            turn.PayAtOnce(player, EnumSpeedUpType.heal, order.PricedSeconds, order.Cost);
            Discharge(turn, player);
            return;
        }

        var work = new Work { Kind = WorkKind.Healing, Count = patients.Sum(kind => kind.Count) };
        TimedWork.Start(turn, player, work, order.Seconds, Goods.Of(order.Cost));
    }

    [Handler]
    public static void FinishAtOnce(Turn turn, MsgCL2GSHospitalFinishAtOnceRequest request, MsgGS2CLHospitalFinishAtOnceReply reply)
    {
        var work = WorkOf(turn, turn.Player) ?? throw new Refusal(ErrorCode.KEchospitalQueueEmpty);
        Refusal.Unless(!work.IsDone, ErrorCode.KEchospitalFinished);
        // Pays for the remaining time alone, as the cost of the treatment was handed over at its
        // start.
        turn.PayAtOnce(turn.Player, EnumSpeedUpType.heal, work.EndTime - turn.Now);
        // Removed before the discharge, whose first step tells the client the state of the queue:
        // with the work gone, that notice is empty.
        TimedWork.Remove(turn, work);
        Discharge(turn, turn.Player);
    }

    [Handler]
    public static void Collect(Turn turn, MsgCL2GSHospitalAwardTreatmentRequest request, MsgGS2CLHospitalAwardTreatmentReply reply)
    {
        var work = WorkOf(turn, turn.Player) ?? throw new Refusal(ErrorCode.KEchospitalQueueEmpty);
        Refusal.Unless(work.IsDone, ErrorCode.KEchospitalNotFinished);
        // As in FinishAtOnce, the work has to be gone before Discharge announces the queue.
        TimedWork.Remove(turn, work);
        Discharge(turn, turn.Player);
    }

    [Entry(EntryOrder.Hospital)]
    public static IMessage[] OnEntry(Turn turn, Player player) => [QueueNotice(turn, player), WaitingNotice(turn, player)];

    /// <summary>
    /// As the world opens. Soldiers whose kind the tables lack are no patients. When it is back they are healed, as they have been paid for.
    /// </summary>
    public static void Recall(Turn turn)
    {
        // The first half finds works that may have lost their patients, the second patients who
        // may have no work. The union names a player who is in both just once.
        foreach (var player in turn.Db.QueryScalars<long>(
            "select PlayerId from works where Kind = ? union select PlayerId from wounded where PlayerId > 0 and Healing > 0", WorkKind.Healing)
            .Select(turn.PlayerOf))
        {
            // A missing work is replaced by one of 0 seconds and no cost, which the player can
            // collect. A work without patients is removed, or it would keep the queue occupied.
            // Where both exist nothing changes.
            var (work, patients) = (WorkOf(turn, player), Patients(turn, player).Sum(kind => kind.Count));
            if (work == null)
                TimedWork.Start(turn, player, new Work { Kind = WorkKind.Healing, Count = patients }, seconds: 0, Goods.None);
            else if (patients == 0)
                TimedWork.Remove(turn, work);
        }
    }

    [WorkChanged(WorkKind.Healing)]
    public static void Announce(Turn turn, Player player) => turn.Push(player, QueueNotice(turn, player));

    /// <summary>
    /// Those for whom there is no bed are lost, as the list of the dead is not used here.
    /// </summary>
    [Gm("wound ID COUNT", "brings wounded soldiers to the hospital, as far as it has beds")]
    public static void WoundByCommand(Turn turn, Player player, GmWords words) =>
        Admit(turn, player, [new Amount(words.Row<TroopDefine>(turn, 0).id, words.Number(1, 1, int.MaxValue))]);

    private static List<Wounded> Of(Turn turn, Player player) => turn.RowsOf<Wounded>(player);

    private static Work? WorkOf(Turn turn, Player player) => TimedWork.In(turn, player, WorkKind.Healing, 0);

    /// <summary>
    /// A new list, so Discharge can change the rows while it walks through it.
    /// </summary>
    private static List<Amount> Patients(Turn turn, Player player) =>
        [.. Of(turn, player).Where(row => row.Healing > 0).Select(row => new Amount(row.TroopId, row.Healing))];

    /// <summary>
    /// Expects that no healing work is left. It empties Healing for each kind and hands the
    /// soldiers back; those in the beds stay.
    /// </summary>
    private static void Discharge(Turn turn, Player player)
    {
        Announce(turn, player);
        foreach (var (id, count) in Patients(turn, player))
        {
            Change(turn, player, id, healing: -count);
            turn.Grant(player, Goods.Soldiers(id, count));
            turn.Raise(player, new Deed(DeedKind.Healed, count, id));
        }
    }

    /// <summary>
    /// Adds the given differences, negative ones included, and makes the row if it is missing. It
    /// does not check for a result below 0, so callers take away no more than is there.
    /// </summary>
    private static void Change(Turn turn, Player player, int troopId, long waiting = 0, long healing = 0)
    {
        var row = Of(turn, player).Find(row => row.TroopId == troopId) ?? new Wounded { PlayerId = player.Id, TroopId = troopId };
        (row.Waiting, row.Healing) = (row.Waiting + waiting, row.Healing + healing);
        // A row goes when both counts are 0: 40 healing and none waiting, less 40, leaves nothing.
        // This also covers a new row for which Admit had no bed.
        turn.Save(row, isGone: row.Waiting + row.Healing == 0);
    }

    /// <summary>
    /// NeedTime runs to the first planned end and not to EndTime, so it stays the full length if
    /// the end has moved. Without a work the notice is empty.
    /// </summary>
    private static MsgGS2CLHospitalInfoNotice QueueNotice(Turn turn, Player player) => WorkOf(turn, player) is not { } work ? new() : new()
    {
        StartTime = work.StartTime,
        EndTime = work.EndTime,
        NeedTime = work.FirstEndTime - work.StartTime,
        TreatmentQueue = { Patients(turn, player).Select(kind => new ArmyInfo { ArmyId = (uint)kind.Id, Count = (ulong)kind.Count }) },
    };

    /// <summary>A kind that is left out keeps its count in the client, so those who have all gone into healing are named with 0.</summary>
    private static MsgGS2CLHospitalWaitQueueNotice WaitingNotice(Turn turn, Player player) => new()
    {
        WaitQueue = { Of(turn, player).Select(row => new ArmyInfo { ArmyId = (uint)row.TroopId, Count = (ulong)row.Waiting }) },
    };
}
