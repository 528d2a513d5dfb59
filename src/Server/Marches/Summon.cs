/*
 * Turns a summoning item into a monster on the map near the player. Call checks the item and the
 * player's limit, takes the item, finds a place, adds the monster and records who summoned it.
 * Describe builds the monster's client data from its barbarian and wild rows, not from this table.
 */
using SQLite;
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>A monster that a player has called with an item. Its id is the entity's.</summary>
[Table("summons")]
internal sealed class Summon : KeyedRow
{
    private const int MostAtOnce = 3;

    public long PlayerId { get; set; }

    [Handler]
    public static void Call(Turn turn, MsgCL2GSSummonMonsterItemRequest request, MsgGS2CLSummonMonsterItemReply reply)
    {
        reply.Id = request.Id;
        var (player, item) = (turn.Player, turn.Tables.Find<ItemDefine>((int)request.Id));
        // The pattern also fails on null, so an id without an item definition is refused here too.
        Refusal.Unless(item is { type: (int)ItemType.KItemTypeFunction, subType: (int)ItemFunctionSubType.KItemSubTypeSummonMonster },
            ErrorCode.KEcitemUnknown);
        // Rows whose monster has left the map go first, or they would still count towards the
        // limit.
        turn.Db.Execute("delete from summons where Id not in (select Id from wilds)");
        // Counted before the new row exists: with two the third passes, with three the call is
        // refused.
        Refusal.Unless(turn.Db.ExecuteScalar<int>("select count(*) from summons where PlayerId = ?", player.Id) < MostAtOnce,
            ErrorCode.KEcitemSummonNumberOverLimit);
        turn.Pay(player, Goods.Item(item.item_id));
        turn.Raise(player, new Deed(DeedKind.UsedItem, Subject: item.item_id));

        var place = MapSearch.PlaceNear(turn, player) ?? throw new Refusal(ErrorCode.KEcmapNotFoundEmptyPos);
        var monster = Barbarians.Add(turn, turn.Tables.Get<WorldBarbarianDefine>(item.data1[0]), place);
        // Sharing the monster's id lets the cleanup above match this row against wilds.
        turn.Save(new Summon { Id = monster.Id, PlayerId = player.Id });
        (reply.EntityId, reply.Position) = ((ulong)monster.Id, place.ToWire());
    }

    [Components(EntityType.KEntityTypeSummon)]
    public static IEnumerable<SyncData> Describe(Turn turn, Entity monster) =>
    [
        Barbarians.Garrison(turn, Barbarians.RowOf(turn, monster).monster_id, Footprints.RadiusOf(turn, monster))
            .As(KEntityPropertyTypeArmy),
        new SummonData { CreateTime = (ulong)Wild.Of(turn, monster).CreateTime, Orientation = 270 }.As(KEntityPropertyTypeSummon),
        new AttackTargetData().As(KEntityPropertyTypeAttackTarget),
        new BattleStatusData().As(KEntityPropertyTypeBattleStatus),
    ];
}
