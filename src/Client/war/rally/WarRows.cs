/*
 * Turns the stored rallies into rows for the list of wars and for the details of one rally. OfWars
 * and OfLeader make one row per rally through WarRow, while OfAttack and OfDefence build the slot
 * and army rows of one leader's rally, with a summary on top for an attack. Whether a slot appears
 * depends on the player's own armies, marches and city, which are read afresh at each call.
 */
using Protomsg;
using static Client.ItemWarDetialData;
using static Client.KnownRallies;
using static Protomsg.GuildMarchStatus;

namespace Client;

/// <summary>The rows of the windows about rallies. They are new at every call and go stale with the next change.</summary>
internal sealed class WarRows(KnownRallies rallies)
{
    private static long OwnId => Proxy<PlayerProxy>().Rid;

    /// <summary>
    /// Null without city data. It then equals no target id, so no rally counts as one against the
    /// player's city.
    /// </summary>
    private static long? OwnCityId => Proxy<CityBuildingProxy>().MyCityObjData?.objectId;

    /// <summary>The alliance's rallies, newest first, and then those against it.</summary>
    public List<ItemWarData> OfWars() =>
    [
        .. rallies.All
            .OrderBy(rally => rally.IsDefense)
            .ThenByDescending(rally => rally.IsDefense ? 0 : rally.BaseData.StartMarchTime)
            .Select(WarRow),
    ];

    public ItemWarData? OfLeader(long rid) =>
        rallies.All.Where(rally => (long)rally.PlayerId == rid).Select(WarRow).FirstOrDefault();

    /// <summary>The rows of an attack: its summary, a slot if the player could still join, and the armies by their arrival.</summary>
    public List<ItemWarDetialData> OfAttack(long rid, bool isDefense)
    {
        if (rallies.LedBy(rid, isDefense).FirstOrDefault() is not { } rally)
            return [];

        List<ItemWarDetialData> rows =
            [new() { detialType = DetialType.rallyDetail, itemType = SummaryRow, datatype = Summary, rallyGuildMarchInfo = rally }];
        if (!TakesPart(rid) && FreeRoom(rally) > 0)
            rows.Add(AttackSlotRow(rally.BaseData.Status));
        // IsReinforce decides both the datatype and which detail field is filled, and
        // RallyRows.ArmyOf picks the field by datatype, so these have to change together.
        rows.AddRange(rallies.Armies(rid, isDefense: false).OrderBy(ArrivalOf).Select(army => new ItemWarDetialData
        {
            detialType = DetialType.rallyDetail,
            itemType = ArmyRow,
            datatype = army.IsReinforce ? Reinforcing : Joined,
            rallyGuildMarchInfo = rally,
            joinRallyDetail = army.IsReinforce ? null : army,
            reinforceDetail = army.IsReinforce ? army : null,
            isCaptain = army.PlayerId == rally.PlayerId,
            isme = (long)army.PlayerId == OwnId,
        }));
        return rows;
    }

    /// <summary>The rows of a defence: a slot if the player could send help, and the defenders by their arrival.</summary>
    public List<ItemWarDetialData> OfDefence(long rid, bool isDefense)
    {
        // With a capacity of 0 the target takes nobody in, and there are no rows at all, not even
        // a closed slot.
        if (rallies.LedBy(rid, isDefense).FirstOrDefault() is not { ReenforceInfo.Capacity: > 0 } rally
            || !rallies.LedBy(rid, isDefense: true).Any())
            return [];

        var rows = new List<ItemWarDetialData>();
        if (HasDefenceSlot(rally))
            rows.Add(new() { detialType = DetialType.rallyedDetail, itemType = FreeRoom(rally) > 0 ? OpenSlotRow : ClosedSlotRow });
        rows.AddRange(rallies.Reinforcements(rid, isDefense: true).OrderBy(ArrivalOf).Select(army => new ItemWarDetialData
        {
            detialType = DetialType.rallyedDetail,
            itemType = ArmyRow,
            datatype = Joined,
            rallyGuildMarchInfo = rally,
            reinforceDetail = army,
        }));
        return rows;
    }

    /// <summary>
    /// An army still on its way has ArrivedTime 0, so with an estimate of 500 it sorts as 500.
    /// </summary>
    private static long ArrivalOf(ReenforceArmyData army) => Math.Max(army.ArrivedTime, army.EstimateArrivedTime);

    private static ItemWarDetialData AttackSlotRow(GuildMarchStatus status)
    {
        // Of the four listed states only the wait for arrivals closes the slot. Any other status
        // gives the default state and a closed slot.
        var (state, kind) = status switch
        {
            KGuildMarchStatusBuildUp => (RallyTroopType.ready, OpenSlotRow),
            KGuildMarchStatusWaitArrival => (RallyTroopType.wait, ClosedSlotRow),
            KGuildMarchStatusMoving => (RallyTroopType.March, OpenSlotRow),
            KGuildMarchStatusBattle => (RallyTroopType.battle, OpenSlotRow),
            _ => (default(RallyTroopType), ClosedSlotRow),
        };
        return new ItemWarDetialData { detialType = DetialType.rallyDetail, rallyTroopType = state, itemType = kind };
    }

    /// <summary>Whether the player is in the attack of that leader.</summary>
    private bool TakesPart(long rid) => ArmyOf(OwnId, rallies.Armies(rid, isDefense: false)) != null;

    /// <summary>Whether the player has sent help against that leader's attack.</summary>
    private bool Defends(long rid) => ArmyOf(OwnId, rallies.Reinforcements(rid, isDefense: true)) != null;

    private bool HasDefenceSlot(GuildMarchInfo rally)
    {
        var targetId = (long)(rally.TargetData?.EntityId ?? 0);
        var marches = Proxy<TroopProxy>().GetArmyCount();
        var limit = Data.Find<CityCastleLvDefine>((int)Proxy<PlayerProxy>().Level)?.queue_num ?? 0;
        // The player can send if a queue is free or if some march is not yet at the target. With a
        // limit of 3 and 3 marches out, 2 at the target still leave one to send, but 3 leave none.
        var canSend = marches < limit || marches != AllianceGarrison.GetMyArmyInBuildCount(targetId);
        var hasRoom = FreeRoom(rally) > 0;
        // Without a map object only the room decides. A city with room gets a slot unless the
        // player already has an army against this leader. A full city falls to the last case, and
        // OfDefence then shows its slot as closed.
        return canSend && TroopHelp.GetLandObjData(targetId) switch
        {
            null => hasRoom,
            _ when targetId == OwnCityId => false,

            // A city takes one army of each ally.
            { objectType: RssType.City } when hasRoom => !Defends((long)rally.PlayerId),
            _ => true,
        };
    }

    private ItemWarData WarRow(GuildMarchInfo rally)
    {
        var (leader, target) = ((long)rally.PlayerId, rally.TargetData);
        // On an attack Isme means that the player leads it, on a defence that his own city is the
        // target. Involveme covers only castles for a defence; UI_Item_War_SubView.Show adds the
        // other places.
        return new ItemWarData(rally)
        {
            Isme = rally.IsDefense ? target != null && (long)target.EntityId == OwnCityId : leader == OwnId,
            Involveme = rally.IsDefense
                ? target?.Type == EntityType.KEntityTypeCastle && Defends(leader)
                : TakesPart(leader),
        };
    }
}
