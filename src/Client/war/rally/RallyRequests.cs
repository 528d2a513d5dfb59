using Engine.Typography;
using Protomsg;
using static Client.KnownRallies;
using static Protomsg.GuildMarchStatus;

namespace Client;

/// <summary>The requests about rallies. Their replies go to the handler of the armies' messages.</summary>
internal sealed class RallyRequests(RallyTroopsProxy rallies)
{
    private const int SendHomeText = 730299;
    private const int NoText = 300013;
    private const int YesText = 300014;

    /// <summary>The target of the last launch, which its reply does not name.</summary>
    public long LaunchedAt { get; private set; }

    /// <summary>The kinds of soldiers that the leader asks for.</summary>
    public List<EnumSoldierType> Wanted { get; } = [];

    /// <summary>The position is in server units, and the time an index among the waiting times.</summary>
    public void Launch(int heroId, int viceId, IEnumerable<FormationUnit> units, long targetId, vector2d position,
        int rallyTimeType)
    {
        if (Data.Find<HeroDefine>(heroId) is { voiceMove.Length: > 0 } hero)
            AudioManager.Instance.PlaySound(hero.voiceMove);

        LaunchedAt = targetId;
        var troops = units.Where(unit => unit.unitCount != 0)
            .Select(unit => new Protomsg.TroopData { TroopId = (uint)unit.unitId, TroopUints = (uint)unit.unitCount });
        Send(new MsgCL2GSCreateGuildMarchRequest
        {
            Command = new() { Position = position, TargetId = (ulong)targetId, TargetType = MarchCommandTarget.KMarchCommandTargetBattle },
            ArmyData = new() { Hero1 = (uint)heroId, Hero2 = (uint)viceId, CurrentTroops = { troops } },
            WaitTimeIndex = (uint)rallyTimeType,
            ExpectationTypes = { Wanted },
        });
    }

    public void Disband()
    {
        if (rallies.GetRallyDetailEntity(Proxy<PlayerProxy>().Rid) is { } rally)
            Send(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = rally.EntityId });
    }

    /// <summary>Asks the player, and then sends a member's army home from the rally that he leads.</summary>
    public void AskToSendHome(long rid, string name) => Alert.CreateAlert(Text(SendHomeText, RichText.Escape(name)))
        .SetRightButton(null, Text(NoText))
        .SetLeftButton(() => SendKick(rid), Text(YesText))
        .SetSubject((nameof(AskToSendHome), rid))
        .Show();

    public void Want(EnumSoldierType soldierType, bool isReqChange = false, long marchEntityId = 0)
    {
        if (!Wanted.Contains(soldierType))
            Wanted.Add(soldierType);
        if (isReqChange)
            SendWanted(marchEntityId);
    }

    public void Unwant(EnumSoldierType soldierType, bool isReqChange = false, long marchEntityId = 0)
    {
        Wanted.Remove(soldierType);
        if (isReqChange)
            SendWanted(marchEntityId);
    }

    public void SendWanted(long marchEntityId) =>
        Send(new MsgCL2GSGuildMarchChangeExpectationTypesRequest
        {
            GuildMarchEntityId = (ulong)marchEntityId,
            ExpectationTypes = { Wanted },
        });

    /// <summary>Begins the order that a row of the list of wars offers. A rally that only waits for latecomers takes nobody.</summary>
    public static void Join(ItemWarData row)
    {
        var rally = row.rallyDetailEntity;
        var (id, march, pos) = ((long)rally.EntityId, rally.BaseData, LastPlace(row));
        switch (march.Status)
        {
            case KGuildMarchStatusWaitArrival:
                break;
            case KGuildMarchStatusBuildUp or KGuildMarchStatusMoving or KGuildMarchStatusBattle:
                FightHelper.Instance.JoinRally(id, row.rallyRid, pos.X, pos.Y, FreeRoom(rally), march.EndMarchTime - march.StartMarchTime);
                break;
            default:
                pos = Place(id, row);
                long? room = TroopHelp.GetArmyLandObjData(id) == null ? null : FreeRoom(rally);
                FightHelper.Instance.Reinfore(id, row.rallyRid, id, pos.X, pos.Y, isAllianceBulid: false, room);
                break;
        }
    }

    /// <summary>In server units: where the rally's figure stands, or else where the server last saw it.</summary>
    public static Vector2 Place(long objectId, ItemWarData row) =>
        TroopHelp.GetArmyLandObjData(objectId)?.gameobject.OrNull()?.Position is { } figure
            ? PosHelper.ClientV3PosToServer(figure)
            : LastPlace(row);

    public static Vector2 LastPlace(ItemWarData row) => row.rallyDetailEntity.CurPos is { } pos ? new Vector2(pos.X, pos.Y) : default;

    private void SendKick(long rid)
    {
        if (rallies.GetRallyDetailEntity(Proxy<PlayerProxy>().Rid) is { } rally && ArmyOf(rid, rally.ReenforceInfo.Reenforces) is { } army)
            Send(new MsgCL2GSReenforceKickRequest { EntityId = rally.EntityId, TargetEntityId = army.EntityId });
    }
}
