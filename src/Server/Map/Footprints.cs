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

    private static LandInfoDefine? RowOf(Turn turn, Entity entity) =>
        turn.Tables.Find<LandInfoDefine>(((int)entity.Type * 100) + entity.Level)
            ?? turn.Tables.Find<LandInfoDefine>((int)entity.Type * 100);
}
