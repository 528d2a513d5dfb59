using Engine.Typography;
using Protomsg;
using static Protomsg.GuildMarchStatus;

namespace Client;

// The requests about rallies. Their replies go to the handler of the armies' messages.
public sealed partial class RallyTroopsProxy
{
    private const int SendHomeText = 730299;
    private const int NoText = 300013;
    private const int YesText = 300014;

    /// <summary>The target of the last launch, which its reply does not name.</summary>
    public long SendBCLaunchRally_TargetId { get; private set; }

    /// <summary>The kinds of soldiers that the leader asks for.</summary>
    public List<EnumSoldierType> ExpSoldierTypes { get; } = [];

    /// <summary>The position is in server units, and the time an index among the waiting times.</summary>
    public void SendBCLaunchRally(int heroId, int viceId, IEnumerable<FormationUnit> units, long targetId, vector2d position,
        int rallyTimeType)
    {
        if (Data.Find<HeroDefine>(heroId) is { voiceMove.Length: > 0 } hero)
            AudioManager.Instance.PlaySound(hero.voiceMove);

        SendBCLaunchRally_TargetId = targetId;
        var troops = units.Where(unit => unit.unitCount != 0)
            .Select(unit => new Protomsg.TroopData { TroopId = (uint)unit.unitId, TroopUints = (uint)unit.unitCount });
        Send(new MsgCL2GSCreateGuildMarchRequest
        {
            Command = new() { Position = position, TargetId = (ulong)targetId, TargetType = MarchCommandTarget.KMarchCommandTargetBattle },
            ArmyData = new() { Hero1 = (uint)heroId, Hero2 = (uint)viceId, CurrentTroops = { troops } },
            WaitTimeIndex = (uint)rallyTimeType,
            ExpectationTypes = { ExpSoldierTypes },
        });
    }

    public void SendGetGuildMarchList() => Send(new MsgCL2GSGetGuildMarchListRequest());

    public void SendDisbandRally()
    {
        if (GetRallyDetailEntity(OwnId) is { } rally)
            Send(new MsgCL2GSDisbandGuildMarchRequest { GuildMarchEntityId = rally.EntityId });
    }

    /// <summary>Asks the player, and then sends a member's army home from the rally that he leads.</summary>
    public void SendReturnRally(long rid, string name) => Alert.CreateAlert(Text(SendHomeText, RichText.Escape(name)))
        .SetRightButton(null, Text(NoText))
        .SetLeftButton(() => SendKick(rid), Text(YesText))
        .Show();

    public void AddExpSoldierType(EnumSoldierType soldierType, bool isReqChange = false, long marchEntityId = 0)
    {
        if (!ExpSoldierTypes.Contains(soldierType))
            ExpSoldierTypes.Add(soldierType);
        if (isReqChange)
            SendGuildMarchChangeExpectationTypes(marchEntityId);
    }

    public void RemoveExpSoldierType(EnumSoldierType soldierType, bool isReqChange = false, long marchEntityId = 0)
    {
        ExpSoldierTypes.Remove(soldierType);
        if (isReqChange)
            SendGuildMarchChangeExpectationTypes(marchEntityId);
    }

    public void ClearExpSoldierType() => ExpSoldierTypes.Clear();

    public void SendGuildMarchChangeExpectationTypes(long marchEntityId) =>
        Send(new MsgCL2GSGuildMarchChangeExpectationTypesRequest
        {
            GuildMarchEntityId = (ulong)marchEntityId,
            ExpectationTypes = { ExpSoldierTypes },
        });

    /// <summary>Begins the order that a row of the list of wars offers. A rally that only waits for latecomers takes nobody.</summary>
    public void SendJoinOrReinforce(ItemWarData row)
    {
        var rally = row.rallyDetailEntity;
        var (id, march, pos) = ((long)rally.EntityId, rally.BaseData, GetRallyTroopMovePos(row));
        switch (march.Status)
        {
            case KGuildMarchStatusWaitArrival:
                break;
            case KGuildMarchStatusBuildUp or KGuildMarchStatusMoving or KGuildMarchStatusBattle:
                FightHelper.Instance.JoinRally(id, row.rallyRid, pos.X, pos.Y, FreeRoom(rally), march.EndMarchTime - march.StartMarchTime);
                break;
            default:
                pos = GetRallyTroopPos(id, row);
                long? room = TroopHelp.GetArmyLandObjData(id) == null ? null : FreeRoom(rally);
                FightHelper.Instance.Reinfore(id, row.rallyRid, id, pos.X, pos.Y, isAllianceBulid: false, room);
                break;
        }
    }

    /// <summary>In server units: where the rally's figure stands, or else where the server last saw it.</summary>
    public Vector2 GetRallyTroopPos(long objectId, ItemWarData row) =>
        TroopHelp.GetArmyLandObjData(objectId)?.gameobject.OrNull()?.Position is { } figure
            ? PosHelper.ClientV3PosToServer(figure)
            : GetRallyTroopMovePos(row);

    public Vector2 GetRallyTroopMovePos(ItemWarData row) => row.rallyDetailEntity.CurPos is { } pos ? new Vector2(pos.X, pos.Y) : default;

    private void SendKick(long rid)
    {
        if (GetRallyDetailEntity(OwnId) is { } rally && ArmyOf(rid, rally.ReenforceInfo.Reenforces) is { } army)
            Send(new MsgCL2GSReenforceKickRequest { EntityId = rally.EntityId, TargetEntityId = army.EntityId });
    }
}
