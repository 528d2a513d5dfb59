namespace Server;

/// <summary>The fields and mines that anybody may gather. What one still holds is its <see cref="Wild.Amount"/>.</summary>
internal static class Mines
{
    /// <summary>The values of <see cref="ResourceGatherTypeDefine.type"/>; stone and gold lie between.</summary>
    public const int Food = 1, Wood = 2, Gems = 5;

    public static int RowId(int type, int level) => (type * 10_000) + level;

    public static ResourceGatherTypeDefine RowOf(Turn turn, Entity mine) => turn.Tables.Get<ResourceGatherTypeDefine>(mine.ConfigId);

    public static Entity Add(Turn turn, ResourceGatherTypeDefine row, MapPoint place, double age = 0) => Wilds.Add(turn,
        new Entity { Type = EntityType.KEntityTypeCollect, ConfigId = row.id, Level = row.level, Place = place }, row.timeLimit, age,
        row.resAmount);

    [Components(EntityType.KEntityTypeCollect)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity mine)
    {
        var wild = Wild.Of(turn, mine);
        var data = new CollectData { RemainResourceCount = (uint)wild.Amount, RemoveTime = wild.EndTime };
        return [data.As(EntityPropertyType.KEntityPropertyTypeCollect)];
    }
}
