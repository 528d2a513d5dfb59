/*
 * Turns the rallies held in m_rallyEntities into rows for the war windows, reading that collection
 * without changing it. WarRow makes one list row per rally and marks the player's part in it. The
 * two detail builders look up a rally by its leader, put any summary and slot row first, and then
 * add one row per army, sorted by ArrivalOf. FreeRoom decides in both whether a slot is offered or
 * open, and SendJoinOrReinforce passes the same figure on.
 */
using Protomsg;
using static Client.ItemWarDetialData;
using static Protomsg.GuildMarchStatus;

namespace Client;

// The rows of the windows. They are new at every call and go stale with the next change.
public sealed partial class RallyTroopsProxy
{
    /// <summary>
    /// Null while the city's object data is missing; a comparison with an id is then false, so no
    /// rally counts as aimed at the player's city.
    /// </summary>
    private static long? OwnCityId => Proxy<CityBuildingProxy>().MyCityObjData?.objectId;

    /// <summary>The alliance's rallies, newest first, and then those against it.</summary>
    public List<ItemWarData> GetItemWarDataList() =>
    [
        .. m_rallyEntities.Values
            .OrderBy(rally => rally.IsDefense)
            .ThenByDescending(rally => rally.IsDefense ? 0 : rally.BaseData.StartMarchTime)
            .Select(WarRow),
    ];

    /// <summary>
    /// Attack and defence are not told apart here: if the leader has both, the first in the
    /// collection's order wins.
    /// </summary>
    public ItemWarData? GetItemWarData(long rid) =>
        m_rallyEntities.Values.Where(rally => (long)rally.PlayerId == rid).Select(WarRow).FirstOrDefault();

    /// <summary>The rows of an attack: its summary, a slot if the player could still join, and the armies by their arrival.</summary>
    public List<ItemWarDetialData> getItemWarDetialDataListType1(long rid, bool isDefense)
    {
        if (GetRallyEntityByRid(rid, isDefense) is not { } rally)
            return [];

        List<ItemWarDetialData> rows =
            [new() { detialType = DetialType.rallyDetail, itemType = SummaryRow, datatype = Summary, rallyGuildMarchInfo = rally }];
        // IsRallyTroopAttackMe also counts reinforcements, so a player who has already sent either
        // kind of army gets no slot.
        if (!IsRallyTroopAttackMe(rid) && FreeRoom(rally) > 0)
            rows.Add(AttackSlotRow(rally.BaseData.Status));
        // The armies come from the attacks that rid leads, whatever isDefense says; the flag only
        // picks the rally for the summary, the slot and the captain mark.
        rows.AddRange(Armies(rid, isDefense: false).OrderBy(ArrivalOf).Select(army => new ItemWarDetialData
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
    public List<ItemWarDetialData> getItemWarDetialDataListType2(long rid, bool isDefense)
    {
        // The last test demands a defence under this rid even when isDefense is false and the
        // rally found is an attack.
        if (GetRallyEntityByRid(rid, isDefense) is not { ReenforceInfo.Capacity: > 0 } rally || !LedBy(rid, isDefense: true).Any())
            return [];

        var rows = new List<ItemWarDetialData>();
        if (HasDefenceSlot(rally))
            rows.Add(new() { detialType = DetialType.rallyedDetail, itemType = FreeRoom(rally) > 0 ? OpenSlotRow : ClosedSlotRow });
        rows.AddRange(Reinforcements(rid, isDefense: true).OrderBy(ArrivalOf).Select(army => new ItemWarDetialData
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
    /// The later of the two times: 0 and 500 sort as 500.
    /// </summary>
    private static long ArrivalOf(ReenforceArmyData army) => Math.Max(army.ArrivedTime, army.EstimateArrivedTime);

    /// <summary>
    /// Members and reinforcements both use up capacity: 1000 with armies of 600 and 300 leaves 100.
    /// The result is negative when the armies exceed the capacity, so callers here test for more
    /// than zero.
    /// </summary>
    private static long FreeRoom(GuildMarchInfo rally) =>
        rally.ReenforceInfo.Capacity - rally.ReenforceInfo.Reenforces.Sum(GetReinforceArmyCount);

    private static ItemWarDetialData AttackSlotRow(GuildMarchStatus status)
    {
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

    private bool HasDefenceSlot(GuildMarchInfo rally)
    {
        var targetId = (long)(rally.TargetData?.EntityId ?? 0);
        var marches = Marches.GetArmyCount();
        var limit = Data.Find<CityCastleLvDefine>((int)Proxy<PlayerProxy>().Level)?.queue_num ?? 0;
        // At the limit, help is still possible if some march is not already at the target: 5 of 5
        // marches with 2 there passes, with all 5 there fails.
        var canSend = marches < limit || marches != AllianceGarrison.GetMyArmyInBuildCount(targetId);
        var hasRoom = FreeRoom(rally) > 0;
        // The order of the cases matters. A full city skips the one-army case and reaches the
        // last, which yields true, so the caller shows a closed slot.
        return canSend && TroopHelp.GetLandObjData(targetId) switch
        {
            null => hasRoom,
            _ when targetId == OwnCityId => false,

            // A city takes one army of each ally.
            { objectType: RssType.City } when hasRoom => GetBeReinforceDetailEntity((long)rally.PlayerId, OwnId) == null,
            _ => true,
        };
    }

    private ItemWarData WarRow(GuildMarchInfo rally)
    {
        var (leader, target) = ((long)rally.PlayerId, rally.TargetData);
        // For a defence, Isme means the player's own city is the target, and Involveme that he has
        // reinforced a castle.
        return new ItemWarData(rally)
        {
            Isme = rally.IsDefense ? target != null && (long)target.EntityId == OwnCityId : leader == OwnId,
            Involveme = rally.IsDefense
                ? target?.Type == EntityType.KEntityTypeCastle && GetBeReinforceDetailEntity(leader, OwnId) != null
                : IsRallyTroopAttackMe(leader),
        };
    }
}
