/*
 * Answers the requests by which a player raises, steers and spreads marches. Create musters an
 * army from the city and Command picks a standing march by slot; both then go through Carry, which
 * checks the command and hands it to Marches.Order. Spread moves nothing: it only replies with a
 * place for each march. What does not hold is thrown as a Refusal.
 */
using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>The orders that a player gives to marches.</summary>
internal static class MarchHandlers
{
    [Handler]
    public static void Create(Turn turn, MsgCL2GSCreateMarchRequest request, MsgGS2CLCreateMarchReply reply)
    {
        var march = Muster(turn, request.Army, reply.TroopIdSet);
        // A new march still stands inside the city, so it cannot begin by camping where it is. A
        // missing command passes here and is refused in Carry.
        Refusal.Unless(request.Command?.TargetType != KMarchCommandTargetStation, ErrorCode.KEcmapUnknownStationNeedInMap);
        Carry(turn, march, request.Command);
        // Filled in after Carry, so that the command shows the path and errand just given.
        reply.March = new MarchData
        {
            MarchIndex = (uint)march.Slot, EntityId = (ulong)march.Id, Army = march.Army, Command = MarchLooks.CommandOf(turn, march),
        };
    }

    [Handler]
    public static void Command(Turn turn, MsgCL2GSMarchCommandRequest request, MsgGS2CLMarchCommandReply reply) =>
        Carry(turn, Obedient(turn, request.MarchIndex), request.Command);

    /// <summary>
    /// The steered march gets the place itself, and the others stand round it. Who has come home or has been routed meanwhile holds up nobody.
    /// </summary>
    [Handler]
    public static void Spread(Turn turn, MsgCL2GSMultiMarchRequest request, MsgGS2CLMultiMarchReply reply)
    {
        Refusal.Unless(request.Command?.Position != null, ErrorCode.KEcgeneralInvalidParameter);
        // The steered march comes first, and the sort below keeps this order, so that it is paired
        // with the first place.
        List<long> slots = [request.Command.MainMarchIdx, .. request.Command.RptMarchPos.Select(each => each.MarchIdx)];
        var marches = Marches.Of(turn, turn.Player).Where(march => slots.Contains(march.Slot) && Forbids(turn, march) == null)
            .OrderBy(march => slots.IndexOf(march.Slot)).ToList();
        Refusal.Unless(marches.Count > 0, ErrorCode.KEcmapNotFoundMarch);
        var middle = Seen(turn, request.Command.Position);
        var spacing = 2 * marches.Max(march => march.Army.Radius);
        // Six places at one spacing, 60 degrees apart, then twelve at two spacings, 30 degrees
        // apart; with the middle that makes 19 at most. Neighbours on either ring are about one
        // spacing or more apart, so even the two widest armies do not overlap.
        var places = Enumerable.Range(0, 18)
            .Select(step => middle.Moved(spacing * (step < 6 ? 1 : 2), step * Math.Tau / (step < 6 ? 6 : 12))).Prepend(middle)
            .Where(place => Ways.CanStand(turn, place) && Fog.IsInSight(turn, turn.Player, place)).ToList();
        // The middle is tested by itself, because the filter would drop it silently and give the
        // steered march a place on the ring.
        Refusal.Unless(Ways.CanStand(turn, middle) && places.Count >= marches.Count, ErrorCode.KEcmapNotFoundEmptyPos);
        reply.RptMarchPos.Add(
            marches.Zip(places, (march, place) => new MarchPos { MarchIdx = (uint)march.Slot, Position = place.ToWire() }));
    }

    /// <summary>The march of a request. A refusal names the kinds of which the city has too few.</summary>
    public static March Muster(Turn turn, ArmyData? army, ICollection<int> lacking)
    {
        Refusal.Unless(army != null, ErrorCode.KEcgeneralInvalidParameter);
        var (soldiers, atHome) = (army.CurrentTroops.ToAmounts(), turn.RowsOf<Troops>(turn.Player));
        // A kind that the city has no row for counts as 0. The whole list is gathered before the
        // refusal, so that the reply can name each kind.
        foreach (var kind in soldiers.Where(kind => kind.Count > (atHome.Find(row => row.TroopId == kind.Id)?.Count ?? 0)))
            lacking.Add(kind.Id);

        Refusal.Unless(lacking.Count == 0, ErrorCode.KEcmapNotEnougthTroopCount);
        return Marches.Muster(turn, turn.Player, army.Hero1, army.Hero2, soldiers);
    }

    /// <summary>The player's march of a slot; refuses if that takes no orders now.</summary>
    public static March Obedient(Turn turn, uint slot)
    {
        var march = Marches.Of(turn, turn.Player).Find(march => march.Slot == slot) ?? throw new Refusal(ErrorCode.KEcmapNotFoundMarch);
        return Forbids(turn, march) is { } code ? throw new Refusal(code) : march;
    }

    /// <summary>
    /// Null means that it may be ordered about; the errand it is on now decides, not the one it is
    /// to get.
    /// </summary>
    private static ErrorCode? Forbids(Turn turn, March march) => Errand.Of(march.Entity(turn).Errand)?.Forbids(turn, march);

    private static void Carry(Turn turn, March march, MarchCommand? command)
    {
        Refusal.Unless(command != null, ErrorCode.KEcgeneralInvalidParameter);
        Refusal.Unless(command.TargetType is not (KMarchCommandTargetForceMoveBack or KMarchCommandTargetCreateGuildMarch),
            ErrorCode.KEcmapUnknownMarchCommandType);
        // Called only for its refusal: a target out of sight cannot be attacked or gathered from.
        // An id that finds no entity passes, and is left to the errand.
        if (command.TargetType is KMarchCommandTargetBattle or KMarchCommandTargetCollect
            && turn.Find<Entity>((long)command.TargetId) is { } target)
            Seen(turn, target.PlaceAt(turn).ToWire());

        // Who joins those in a resource centre gathers there.
        var gathers = command.TargetType == KMarchCommandTargetJoinReenforce
            && turn.Find<Stronghold>((long)command.TargetId) is { IsOpenToGatherers: true };
        // Set before Order, which saves the march along with its new state.
        march.Stays = command.IsQuarter == 1;
        Marches.Order(turn, march, gathers ? KMarchCommandTargetCollect : command.TargetType, (long)command.TargetId,
            command.TargetType == KMarchCommandTargetPosition ? Seen(turn, command.Position ?? new()) : default);
    }

    /// <summary>
    /// Returns the place as Land.Inside gives it, not the raw position, so callers should go on
    /// with the result.
    /// </summary>
    private static MapPoint Seen(Turn turn, vector2d position) =>
        Land.Inside(position) is var place && Fog.IsInSight(turn, turn.Player, place)
            ? place
            : throw new Refusal(ErrorCode.KEcmapInvalidPos);
}
