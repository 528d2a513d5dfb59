namespace Server;

/// <summary>How much ground an entity takes.</summary>
internal static class Footprints
{
    /// <summary>In thousandths of a client unit; 0 for what blocks no ground.</summary>
    public static int RadiusOf(Turn turn, Entity entity) =>
        (turn.Tables.Find<LandInfoDefine>(((int)entity.Type * 100) + entity.Level)
        ?? turn.Tables.Find<LandInfoDefine>((int)entity.Type * 100))?.land ?? 0;
}
