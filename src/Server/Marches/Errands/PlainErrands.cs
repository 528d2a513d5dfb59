/*
 * Four orders that need neither an enemy nor a mine: walk to a point, stand still, go home and
 * flee home. Errand.Of picks the one whose Kind matches, Begin starts it, and Arrive settles what
 * becomes of the march at the end of its path. They hold no state, so what must last is kept on
 * the march and its entity.
 */
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Server;

/// <summary>To a place on open ground, and staying there.</summary>
internal sealed class MoveErrand : Errand
{
    public override MarchCommandTarget Kind => KMarchCommandTargetPosition;

    public override void Begin(Turn turn, March march, long targetId, MapPoint place)
    {
        Refusal.Unless(Ways.CanStand(turn, place), ErrorCode.KEcmapStateNotConnected);
        Marches.SetOut(turn, march, Kind, Marches.WayTo(turn, march, place));
    }

    public override void Arrive(Turn turn, March march) => Marches.Stop(turn, march, KMarchCommandStatusStation);
}

/// <summary>Staying where it is.</summary>
internal sealed class StationErrand : Errand
{
    public override MarchCommandTarget Kind => KMarchCommandTargetStation;

    public override void Begin(Turn turn, March march, long targetId, MapPoint place)
    {
        // Checked before the halt, so a refused march keeps its errand and target.
        Refusal.Unless(!march.IsInside, ErrorCode.KEcmapUnknownStationNeedInMap);
        var entity = march.Entity(turn);
        // No SetOut follows to take the kind and target, so both are written by hand, 0 meaning no
        // target.
        turn.Halt(entity);
        (entity.Errand, entity.TargetId) = (Kind, 0);
        Marches.Stop(turn, march, KMarchCommandStatusStation);
    }
}

/// <summary>The way home.</summary>
internal class ReturnErrand : Errand
{
    public override MarchCommandTarget Kind => KMarchCommandTargetMoveBack;

    public override void Begin(Turn turn, March march, long targetId, MapPoint place)
    {
        var player = turn.PlayerOf(march.PlayerId);
        var city = Castles.Of(turn, player);
        // The way starts where the march is now, which may be midway along another path.
        Marches.SetOut(turn, march, Kind, Ways.Home(turn, player, march.Entity(turn).PlaceAt(turn)), Footprints.RimOf(turn, city), city.Id);
    }

    public override void Arrive(Turn turn, March march) => Marches.Disband(turn, march);
}

/// <summary>The flight of a beaten march, which hears no orders.</summary>
internal sealed class RoutErrand : ReturnErrand
{
    /// <summary>
    /// The inherited Begin passes Kind on, so this override alone marks the walk home as a rout.
    /// </summary>
    public override MarchCommandTarget Kind => KMarchCommandTargetForceMoveBack;

    public override ErrorCode? Forbids(Turn turn, March march) => ErrorCode.KEcmapMarchForceMoveBack;
}
