namespace Server;

/// <summary>Where an attacker has to stand: at its target's rim, beside the others who attack it.</summary>
internal static class Pursuit
{
    /// <summary>A target may have moved a little since the attacker last looked.</summary>
    private const long Slack = 1000;

    private const double FullTurn = Math.Tau, Step = FullTurn / 12;

    /// <summary>From rim to rim.</summary>
    public static double Gap(Turn turn, Entity one, Entity other) =>
        one.PlaceAt(turn).DistanceTo(other.PlaceAt(turn)) - Footprints.RimOf(turn, one) - Footprints.RimOf(turn, other);

    public static bool IsInReach(Turn turn, Entity attacker, Entity target) =>
        Gap(turn, attacker, target) <= Slack && (attacker.Path == null || target.Path != null);

    /// <summary>Whether the attacker's path still ends at the target.</summary>
    public static bool EndsAt(Turn turn, Entity attacker, Entity target) =>
        attacker.Points[^1].DistanceTo(target.PlaceAt(turn)) <= Contact(turn, attacker, target) + Slack;

    /// <summary>After a round: an attacker follows a target that is getting away.</summary>
    public static void KeepUp(Turn turn, Entity attacker, Entity target)
    {
        if (Gap(turn, attacker, target) > Slack)
            AttackErrand.Approach(turn, turn.Find<March>(attacker.Id)!);
    }

    /// <summary>The way to the nearest free place at the rim, round the target if need be; null if nothing leads there.</summary>
    public static MapPoint[]? WayTo(Turn turn, Entity attacker, Entity target)
    {
        var (player, start) = (turn.PlayerOf(attacker.OwnerId), attacker.PlaceAt(turn));
        var (middle, contact) = (target.PlaceAt(turn), Contact(turn, attacker, target));
        if (Ways.Find(turn, player, start, middle) is not { } way)
            return null;

        var direct = Ways.Between(way, 0, contact);
        var taken = Approaches.AttackersOf(turn, target).FindAll(other => other.Id != attacker.Id);
        var (facing, room) = (middle.AngleTo(direct[^1]), 1.6 * Footprints.OwnRimOf(turn, attacker));
        var turns = Enumerable.Range(0, 12).Select(step => (step + 1) / 2 * (step % 2 == 0 ? -1 : 1) * Step)
            .FirstOrDefault(angle => middle.Moved(contact, facing + angle) is var place
                && Ways.CanStand(turn, place) && taken.TrueForAll(other => other.Points[^1].DistanceTo(place) >= room));
        if (turns == 0)
            return direct;

        var end = middle.Moved(contact, facing + turns);
        if (Ways.Find(turn, player, start, end) is { } straight && LeadsPast(straight, middle, Footprints.RimOf(turn, target))
            && taken.TrueForAll(other => LeadsPast(straight, other.Points[^1], room / 2)))
            return straight;

        // It swings out, so as not to walk through those who stand there already.
        var bends = (int)Math.Ceiling(Math.Abs(turns) / (2 * Step));
        var arc = Enumerable.Range(1, bends).Select(bend => middle.Moved((long)(contact + room), facing + (turns * bend / bends)));
        return [.. direct[..^1], .. arc, end];
    }

    /// <summary>Whether the last stretch of a way keeps so far from a place.</summary>
    private static bool LeadsPast(MapPoint[] way, MapPoint place, double distance)
    {
        var (from, to) = (way[^2], way[^1]);
        var nearest = from.DistanceTo(place) * Math.Cos(from.AngleTo(place) - from.AngleTo(to));
        return Paths.At([from, to], nearest).Place.DistanceTo(place) >= distance;
    }

    private static long Contact(Turn turn, Entity attacker, Entity target) =>
        Footprints.OwnRimOf(turn, attacker) + Footprints.RimOf(turn, target);
}
