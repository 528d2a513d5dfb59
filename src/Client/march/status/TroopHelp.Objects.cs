namespace Client;

// The objects of the map by their ids, and what can be asked of one.
public static partial class TroopHelp
{
    public static LandObjDataBase? GetLandObjData(long id) => Proxy<LandObjNodeProxy>().GetLandObjDataById<LandObjDataBase>(id);

    public static ArmyLandObjData? GetArmyLandObjData(long id) => GetLandObjData(id) as ArmyLandObjData;

    public static ScoutLandObjData? GetScoutLandObjData(long id) => GetLandObjData(id) as ScoutLandObjData;

    public static TransportLandObjData? GetTransportLandObjData(long id) => GetLandObjData(id) as TransportLandObjData;

    public static BarbarianLandObjData? GetBarbarianLandObjData(long id) => GetLandObjData(id) as BarbarianLandObjData;

    public static List<T> GetTargetLandObjData<T>() where T : LandObjDataBase => Proxy<LandObjNodeProxy>().GetLandObjDatas<T>();

    /// <summary>Whether it is a building of the player's alliance that a march can enter.</summary>
    public static bool GetIsMoveOnGuildObj(LandObjDataBase data) =>
        data is GuildFortLandObjData or GuildFlagLandObjData or PassLandObjData or TempleLandObjData && IsOfOwnAlliance(data);

    /// <summary>Whether attacking it is an attack on a player.</summary>
    public static bool IsShowWarfeverCheck(long id) => IsOthers(GetLandObjData(id));

    /// <inheritdoc cref="IsShowWarfeverCheck"/>
    public static bool IsOthers(LandObjDataBase? data) => data != null
        && (data.objectType == RssType.Troop || data.Family is MapFamily.City or MapFamily.AllianceBuilding or MapFamily.AlliancePoint
            || (IsStrongHoldType(data.objectType) && TroopDataHelp.GetGuildId(data) != 0));

    /// <summary>Whom an attack on an object meets: in a mine, its gatherer.</summary>
    public static long AttackedId(long id) => GetLandObjData(id) is { } target ? AttackedId(target) : id;

    /// <inheritdoc cref="AttackedId(long)"/>
    public static long AttackedId(LandObjDataBase target) =>
        TroopDataHelp.GetCollectArmyObjectId(target) is not 0 and var gatherer ? gatherer : target.objectId;

    public static bool IsPlayBattleBgm(long id) => GetLandObjData(id) is { } data && !IsMonsterType(data.objectType);

    public static bool CheckHaveObjFollowUpMe(long id) =>
        GetTargetLandObjData<BarbarianLandObjData>().Exists(monster => monster.targetId == id)
        || GetTargetLandObjData<ArmyLandObjData>().Exists(army => army.targetId == id);

    /// <summary>The seconds of its whole path.</summary>
    public static long GetArrivleTime(LandObjDataBase data) =>
        DrawnPaths.Seconds(Points(TroopDataHelp.GetMovePath(data)), TroopDataHelp.GetMoveSpeed(data));

    /// <summary>How far the line of a march runs on past its last point: up to the target, before which the march stops.</summary>
    public static Vector2 GetLineDestOffset(ArmyLandObjData army) =>
        army.movePath is [.., var before, var end] && before != end && !IsHaveState(army.armyStatus, ArmyStatus.SPACE_MARCH)
            ? Vector2.Normalize(end - before) * army.armyRadius
            : Vector2.Zero;

    /// <summary>The place of an object of the map, or of the formation that a march leaves behind for a moment.</summary>
    public static bool GetRssPos(long id, out Vector3 pos)
    {
        if (GetLandObjData(id) is { } data)
        {
            pos = PosHelper.UnitV2ToClientUnitV3(data.objectPos);
            return true;
        }

        var formation = WorldMapLogicMgr.Instance.TroopMgr?.GetTroop(id);
        pos = formation == null ? Vector3.Zero : formation.Object.Position with { Y = 0 };
        return formation != null;
    }

    /// <summary>The radius with which an object is drawn; 0 for one that is not on the map.</summary>
    public static float GetRssRadius(long id) => GetRssRadius(GetLandObjData(id));

    /// <inheritdoc cref="GetRssRadius(long)"/>
    public static float GetRssRadius(LandObjDataBase? target) => target switch
    {
        null => 0,
        MovingLandObjData troop when IsTroopType(troop.objectType) => troop.armyRadius,
        var data => GetLandInfoRadius(data.objectType, data.Level.Value),
    };

    public static float GetLandInfoRadius(RssType type, int level)
    {
        if (GroundOf(type, level) is { } land)
            return PosHelper.ServerUnitToClientUnit((float)land.cover);

        Log.Error($"No match rsstype:{type}");
        return 0;
    }

    /// <summary>The same for an object that is not on the map, scouts included; 0 for a kind without a footprint.</summary>
    public static float GetStaticRssRadius(RssType type, int level = 0) =>
        PosHelper.ServerUnitToClientUnit((float)(GroundOf(type, level)?.cover ?? 0));

    /// <summary>The footprint of such an object; null for marches, which have their own. Some kinds have one for each level.</summary>
    public static LandInfoDefine? GroundOf(RssType type, int level)
    {
        var row = (int)MapKind.Of(type).Entity * 100;
        return Data.Find<LandInfoDefine>(row + level) ?? Data.Find<LandInfoDefine>(row);
    }

    private static bool IsOfOwnAlliance(LandObjDataBase data) =>
        Proxy<PlayerProxy>().GuildId is > 0 and var alliance && TroopDataHelp.GetGuildId(data) == alliance;
}
