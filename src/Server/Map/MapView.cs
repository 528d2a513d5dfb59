using static Protomsg.EntityType;
using static Tables.ViewRules;

namespace Server;

/// <summary>What one connection looks at, and which entities it has been told of.</summary>
internal sealed class MapView
{
    private static readonly EntityType[] s_seenFromAfar =
    [
        KEntityTypeCastle, KEntityTypeGuildFort, KEntityTypeGuildFlag, KEntityTypeGuildCollect, KEntityTypeGuildResource, KEntityTypeTemple,
        KEntityTypePass,
    ];

    public MapPoint Centre { get; set; }

    /// <summary>0 shows everything near the centre; above it, the cities and strongholds of the whole kingdom.</summary>
    public uint Level { get; set; }

    /// <summary>The building that gives the player's city its land. It is always shown: marches from there are faster.</summary>
    public long LandlordId { get; set; }

    public HashSet<long> Known { get; } = [];

    public bool Shows(Entity entity) => Level > 0
        ? s_seenFromAfar.Contains(entity.Type)
        : (entity.MinX <= Centre.X + Reach && entity.MaxX >= Centre.X - Reach && entity.MinY <= Centre.Y + Reach
            && entity.MaxY >= Centre.Y - Reach) || entity.Id == LandlordId;

    public List<Entity> Query(Turn turn) => Level > 0
        ? turn.Query<Entity>($"select * from entities where Type in ({string.Join(", ", s_seenFromAfar.Select(type => (int)type))})")
        : turn.Query<Entity>(
            "select * from entities where (MinX <= ? and MaxX >= ? and MinY <= ? and MaxY >= ?) or Id = ? order by Id",
            Centre.X + Reach, Centre.X - Reach, Centre.Y + Reach, Centre.Y - Reach, LandlordId);
}
