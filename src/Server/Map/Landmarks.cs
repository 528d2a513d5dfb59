/*
 * Keeps temples, passes, alliance resources, caves and villages in step with the game tables.
 * Raise compares the saved entities with the table rows by id, saves what is missing or altered
 * and removes what is left over. Entities.Describe finds the component methods through their
 * attribute.
 */
using static Protomsg.EntityPropertyType;
using static Protomsg.EntityType;

namespace Server;

/// <summary>What has its place in <see cref="StaticObjectConfigDefine"/>. The entity's id is its row's.</summary>
internal static class Landmarks
{
    /// <summary>
    /// Table positions are in client units, map points in thousandths: a PosX of 12 gives X =
    /// 12000.
    /// </summary>
    public static MapPoint PlaceOf(Turn turn, int id) =>
        turn.Tables.Get<StaticObjectConfigDefine>(id) is var row ? new MapPoint(row.PosX * 1000L, row.PosY * 1000L) : default;

    /// <summary>At each start: sets up those that the world lacks, and moves or removes those that the tables have moved or dropped.</summary>
    public static void Raise(Turn turn)
    {
        if (!turn.World.Options.IsPopulated)
            return;

        var tables = turn.Tables;
        // Whatever has an id below this bound counts as a landmark, and goes if no table names it.
        var known = turn.Query<Entity>("select * from entities where Id < ?", Kingdom.FirstEntityId).ToDictionary(entity => entity.Id);
        (int Id, EntityType Type, int ConfigId, int Level)[] all =
        [
            .. tables.All<TempleDefine>().Select(row => (row.id, KEntityTypeTemple, row.id, row.level)),
            .. tables.All<PassDefine>().Select(row => (row.id, KEntityTypePass, row.id, row.level)),
            .. tables.All<AllianceResourceDefine>().Select(row => (row.id, KEntityTypeGuildResource, row.type, 1)),
            .. tables.All<CaveDefine>().Select(row => (row.id, KEntityTypeCave, row.type, 1)),
            .. tables.All<VillageDefine>().Select(row => (row.id, KEntityTypeVillage, row.type, 1)),
        ];
        foreach (var (id, type, configId, level) in all)
        {
            var place = PlaceOf(turn, id);
            // Remove also strikes the id off, so that after the loop only dropped landmarks remain
            // in known. A replacement starts afresh, without owner or battle.
            if (!known.Remove(id, out var landmark) || (landmark.Place, landmark.ConfigId) != (place, configId))
                turn.Save(new Entity { Id = id, Type = type, ConfigId = configId, Level = level, Place = place });
        }

        foreach (var dropped in known.Values)
        {
            HolyPlaces.Clear(turn, dropped);
            turn.Remove(dropped);
        }
    }

    /// <summary>
    /// Empty for every viewer: which villages a player has visited is sent by Castles.OnEntry.
    /// </summary>
    [Components(KEntityTypeVillage)]
    public static IEnumerable<SyncData> DescribeVillage(Turn turn, Entity village) => [new VillageData().As(KEntityPropertyTypeVillage)];

    [Components(KEntityTypeCave)]
    public static IEnumerable<SyncData> DescribeCave(Turn turn, Entity cave) => [new CaveData().As(KEntityPropertyTypeCave)];
}
