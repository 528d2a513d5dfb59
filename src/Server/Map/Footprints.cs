using static Protomsg.EntityType;

namespace Server;

/// <summary>How much ground an entity takes, in thousandths of a client unit.</summary>
internal static class Footprints
{
    /// <summary>0 for what blocks no ground.</summary>
    public static int RadiusOf(Turn turn, Entity entity) => RowOf(turn, entity)?.land ?? 0;

    /// <summary>The ring that a client draws round it, at which ways begin and end.</summary>
    public static long OwnRimOf(Turn turn, Entity entity) =>
        entity.Type is KEntityTypeMarch or KEntityTypeGuildMarch
            ? turn.Find<March>(entity.Id)!.Army.Radius : RowOf(turn, entity)?.cover ?? 0;

    /// <summary>A march that is inside something has that one's rim.</summary>
    public static long RimOf(Turn turn, Entity entity) =>
        turn.Find<March>(entity.Id) is { IsInside: true } && turn.Find<Entity>(entity.TargetId) is { } host
            ? RimOf(turn, host) : OwnRimOf(turn, entity);

    /// <summary>
    /// Refuses a circle that touches water or mountains, anything that stands there, or the ground of a holy place or pass.
    /// </summary>
    public static void RequireRoom(Turn turn, MapPoint place, long radius, long ignoredId = 0)
    {
        Refusal.Unless(Land.Of(turn).IsFree(place, radius / 1000f), ErrorCode.KEcmapInvalidPos);
        Refusal.Unless(!InTheWay(turn, place, radius, ignoredId).Any(), ErrorCode.KEcmapPosAlreadyHold);
    }

    public static IEnumerable<Entity> InTheWay(Turn turn, MapPoint place, long radius, long ignoredId = 0)
    {
        const long Reach = 50_000;
        var near = turn.Query<Entity>(
            "select * from entities where MinX <= ? and MaxX >= ? and MinY <= ? and MaxY >= ? and Id != ?",
            place.X + Reach, place.X - Reach, place.Y + Reach, place.Y - Reach, ignoredId);
        return near.Where(IsInTheWay);

        bool IsInTheWay(Entity entity)
        {
            var at = entity.PlaceAt(turn);
            if (entity.Type is not (KEntityTypeTemple or KEntityTypePass))
                return MarchRules.Overlap(place, radius, at, entity.Type is KEntityTypeMarch or KEntityTypeGuildMarch
                    ? OwnRimOf(turn, entity) : RadiusOf(turn, entity)) && turn.Find<March>(entity.Id)?.IsInside != true;

            return HolyPlaces.GroundOf(turn, entity).DistanceTo(place) < radius;
        }
    }

    private static LandInfoDefine? RowOf(Turn turn, Entity entity) =>
        turn.Tables.Find<LandInfoDefine>(((int)entity.Type * 100) + entity.Level)
            ?? turn.Tables.Find<LandInfoDefine>((int)entity.Type * 100);
}
