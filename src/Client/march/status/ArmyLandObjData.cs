using Protomsg;
using static Client.ArmyStatus;
using static Protomsg.MarchCommandStatus;
using static Protomsg.MarchCommandTarget;

namespace Client;

/// <summary>A player's march, or a rally, on the world map.</summary>
public sealed class ArmyLandObjData : FightingLandObjData, IEntityMarchData, IEntityOwnerData, IMarchCommand, IResourceData
{
    /// <summary>The owner's march slot.</summary>
    public int armyIndex;
    public bool isRally;
    public MarchCommandStatus marchComandStatus;
    public MarchCommandTarget marchCommandTarget;
    public GuildMarchStatus rallyMarchStatus;
    public PathReason pathReason;

    /// <summary>The building that it garrisons is in battle.</summary>
    public bool garrisonBattle;

    /// <summary>The view sync sets it; every write of the speed clears it.</summary>
    public bool isChangeSpeedInMoving;

    /// <summary>The resource point at which it gathers.</summary>
    public long collectEntityId;
    public readonly List<TroopResourceData> LstResourceDatas = [];

    /// <summary>The action points that the next attack on a monster saves, and the monster that was paid for last.</summary>
    public int killMonsterReduceVit;
    public long lastAtkMonsterObjectId;

    /// <summary>The one of <see cref="FightingLandObjData.AtkIdList"/> that is its own target.</summary>
    public long AttackId;
    public bool isUpdateAttackId;

    /// <summary>The text from which its formation is built.</summary>
    public string? des;

    /// <summary>The owner of its target.</summary>
    public long targetRid;
    public bool isAtkMe, isAtkMyCity;
    public bool isFightMove, isPlayBattleBgm, isPlayFightAnim;

    private bool m_isCreate = true;

    public override RssType objectType => RssType.Troop;

    /// <summary>True at the first read only. Any write ends that too.</summary>
    public bool isCreate
    {
        get
        {
            var isFirst = m_isCreate;
            m_isCreate = false;
            return isFirst;
        }
        set => m_isCreate = false;
    }

    /// <summary>The armies that an expedition meets belong to nobody.</summary>
    public bool IsEnemy => playerRid == 0;

    /// <summary>The entity that its command aims at.</summary>
    public long marchTargetId
    {
        get;
        set
        {
            if (value == field)
                return;

            field = value;
            marchTargetData = TroopHelp.GetLandObjData(value) ?? FightHelper.Instance.FindChosen(value);
        }
    }

    /// <summary>That entity, if it was on the map when the command came, or as the player chose it.</summary>
    public LandObjDataBase? marchTargetData { get; private set; }

    /// <summary>That entity as it is now, or as it was last seen.</summary>
    public LandObjDataBase? Goal => TroopHelp.GetLandObjData(marchTargetId) ?? marchTargetData;

    public override string playerName
    {
        set
        {
            if (value == playerName)
                return;

            base.playerName = value;
            Notify(CmdConstant.MapUpdateGuildAddName);
        }
    }

    public override string guildAbbName
    {
        set
        {
            if (value == guildAbbName)
                return;

            base.guildAbbName = value;
            Notify(CmdConstant.MapUpdateGuildAddName);
        }
    }

    public override long guildId
    {
        set
        {
            if (value == guildId)
                return;

            base.guildId = value;
            WorldMapLogicMgr.Instance.TroopMgr?.UpdateFormationColor(this);
            if (TroopHelp.GetArmyLandObjData(objectId) != null)
                Notify(CmdConstant.MapUpdateGuildAddName);
            Notify(CmdConstant.MapUpdateArmyName, objectId);
            Notify(CmdConstant.OnAoiLineUpdateAll);
        }
    }

    public override bool IsBattle
    {
        set
        {
            base.IsBattle = value;
            if (value)
                return;

            Notify(CmdConstant.MapRemoveTroopFightHud, objectId);
            Notify(CmdConstant.MapOpenTroopHudScale, objectId);
            Notify(CmdConstant.MapUpdateTroopHud, objectId);
            AttackId = 0;
        }
    }

    public override float moveSpeed
    {
        set => (base.moveSpeed, isChangeSpeedInMoving) = (value, false);
    }

    /// <summary>A rally that is under way leads its members: their own commands say nothing then.</summary>
    public bool IsLedByRally =>
        rallyMarchStatus is GuildMarchStatus.KGuildMarchStatusMoving or GuildMarchStatus.KGuildMarchStatusBattle
        && marchComandStatus != KMarchCommandStatusMoving && TroopHelp.CheckIsJoinRallying(objectId);

    /// <summary>What goes over the map for this march: the rally that leads it, or itself.</summary>
    public ArmyLandObjData Leading => IsLedByRally
        && TroopHelp.GetArmyLandObjData((long)Proxy<RallyTroopsProxy>().GetRallyDetailEntityByEntityID(objectId)!.EntityId) is { } rally
        ? rally : this;

    public static void RemoveArmyMoveStatus(ref long status) => status &= ~TroopHelp.MoveMask;

    public void Set(MarchCommand data)
    {
        marchTargetId = (long)data.TargetId;
        marchComandStatus = data.CommandStatus;
        marchCommandTarget = data.TargetType;
    }

    public void Set(EntityMarchData data)
    {
        armyIndex = (int)data.MarchIndex;
        moveSpeed = PosHelper.ServerUnitToClientUnit((float)data.MarchSpeed);
        RecalcArrival();
        collectEntityId = (long)data.CollectEntityId;
        killMonsterReduceVit = (int)data.SweeperEffectValue;
        lastAtkMonsterObjectId = (long)data.ApTargetEntityId;
    }

    public void Set(ResourceData data)
    {
        LstResourceDatas.Clear();
        foreach (var load in data.CollectRes)
        {
            LstResourceDatas.Add(new TroopResourceData
            {
                collectId = (int)load.CollectId,
                entityType = load.EntityType,
                pos = load.Pos == null ? default : PosHelper.ServerPosToClient(load.Pos),
                collectTime = load.CollectTime,
                collectCount = (long)(load.Res?.Value ?? 0),
            });
        }
    }

    public override void UpdateAtkIdList(long entityId)
    {
        if (entityId == targetId && !AtkIdList.Contains(entityId))
            (AttackId, isUpdateAttackId) = (entityId, true);
        base.UpdateAtkIdList(entityId);
    }

    public void UpdateArmyAcount(long num) => armyCount = num;

    public override Vector2 GetMovePos() => Leading is var leading && leading != this ? leading.GetMovePos() : base.GetMovePos();

    /// <summary>The status that the command alone gives. No command becomes one to stay, and a way home ends the rally.</summary>
    public long ConvertToArmyStatus()
    {
        if (marchComandStatus == KMarchCommandStatusNone)
            marchComandStatus = KMarchCommandStatusStation;
        if (marchComandStatus == KMarchCommandStatusMoving
            && marchCommandTarget is KMarchCommandTargetMoveBack or KMarchCommandTargetForceMoveBack)
            rallyMarchStatus = GuildMarchStatus.KGuildMarchStatusNone;

        return (long)((marchComandStatus, marchCommandTarget) switch
        {
            (KMarchCommandStatusMoving, KMarchCommandTargetBattle) => ATTACK_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetMoveBack) => RETREAT_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetForceMoveBack) => FAILED_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetCollect) => COLLECT_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetJoinMarch) => RALLY_JOIN_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetCreateGuildMarch) => RALLY_MARCH,
            (KMarchCommandStatusMoving, KMarchCommandTargetJoinReenforce) => REINFORCE_MARCH,
            (KMarchCommandStatusMoving, _) => SPACE_MARCH,
            (KMarchCommandStatusStation, _) => STATIONING,
            (KMarchCommandStatusMoveback, _) => RETREAT_MARCH,
            (KMarchCommandStatusCollect, _) => COLLECTING,
            (KMarchCommandStatusReenforce, KMarchCommandTargetJoinMarch or KMarchCommandTargetCreateGuildMarch) => RALLY_WAIT,
            (KMarchCommandStatusReenforce, KMarchCommandTargetJoinReenforce) => GARRISONING,
            _ => None,
        });
    }

    public void UpdateArmyStatus()
    {
        if (IsLedByRally)
            return;

        var before = armyStatus;
        armyStatus = FindStatus();
        if (BCToOCUtil.IsPrintBattleLog)
            PrintStatus();
        if (armyStatus != before)
            Notify(CmdConstant.MapObjectStatusChange, objectId);
    }

    protected override void TakePath(MoveData data) => MarchMoves.ComeIntoView(data, objectId);

    private long FindStatus()
    {
        var commanded = ConvertToArmyStatus();
        if (garrisonBattle && TroopHelp.IsHaveState(commanded, GARRISONING))
            return (long)(BATTLEING | GARRISONING);
        if (movePath.Count > 0 && pathReason == PathReason.BattleBegin2Slot && marchComandStatus != KMarchCommandStatusStation)
            return (long)(BATTLEING | MOVE);

        var status = commanded;
        if (movePath.Count == 0)
            RemoveArmyMoveStatus(ref status);
        if (IsBattle && AtkIdList.Count > 0)
            return pathReason == PathReason.Chase ? (long)(BATTLEING | FOLLOWUP) : status | (long)BATTLEING;
        return status == 0 ? commanded : status;
    }

    private void PrintStatus()
    {
        var head = $"update id : {objectId}";
        BCToOCUtil.PrintLog($"{head}===========start==============");
        BCToOCUtil.PrintLog($"{head}, statu:{marchComandStatus}, marchTarget:{marchCommandTarget}, pathCount:{movePath.Count}, "
            + $"pathreason:{pathReason}, isbattle:{IsBattle}, AtkidList: {AtkIdList.Count}, targetId: {targetId}, attackId: {AttackId}, "
            + $"moveSpeed: {moveSpeed}");
        foreach (var point in movePath)
            BCToOCUtil.PrintLog($"{head}, pos x: {point.X}, y : {point.Y}");
        BCToOCUtil.PrintBattleState(armyStatus, objectId);
        BCToOCUtil.PrintLog($"{head}===========end================");
    }
}
