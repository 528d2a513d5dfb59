using Protomsg;

namespace Client;

/// <summary>What an object of the map is to the player's marches.</summary>
public static class MarchTargets
{
    /// <summary>The name under which it is fought; empty for what is not on the map.</summary>
    public static string NameOf(long objectId)
    {
        var data = TroopHelp.GetLandObjData(objectId);
        return data switch
        {
            ArmyLandObjData or CastleLandObjData => TroopDataHelp.GetPlayerName(data),
            RssCollectLandObjData point => TroopDataHelp.GetPlayerName(TroopHelp.GetArmyLandObjData(point.collectArmyObjectId)),
            BarbarianLandObjData monster => Name(monster.monsterDefine?.l_nameId),
            PassLandObjData pass => AllianceHolyLands.NameOf(pass.configId, isPass: true),
            TempleLandObjData temple => AllianceHolyLands.NameOf(temple.configId, isPass: false),
            not null when TroopHelp.IsAttackGuildType(data.objectType) => Name(BuildingTypeOf(data)?.l_nameId),
            _ => "",
        };

        static string Name(int? textId) => textId is { } id ? Text(id) : "";
    }

    /// <summary>The order that sending a march there means.</summary>
    public static TroopAttackType OrderFor(long objectId)
    {
        if (TroopHelp.GetLandObjData(objectId) is not { objectType: var type } data)
            return TroopAttackType.Space;
        if (data is ArmyLandObjData || TroopHelp.IsMonsterType(type) || type == RssType.BarbarianCitadel)
            return TroopAttackType.Attack;
        if (type is RssType.CheckPoint or RssType.HolyLand)
            return TroopHelp.GetIsMoveOnGuildObj(data) ? TroopAttackType.Reinforce : TroopAttackType.Attack;
        if (TroopHelp.GetIsGuildType(type))
            return TroopHelp.GetIsMoveOnGuildObj(data) && IsStanding(data) ? TroopAttackType.Reinforce : TroopAttackType.Attack;

        var owner = TroopDataHelp.GetPlayerRid(data);
        var isOwn = owner == Proxy<PlayerProxy>().Rid;
        return data switch
        {
            RssCollectLandObjData when owner == 0 => TroopAttackType.Collect,
            RssCollectLandObjData => isOwn || IsAlly(owner) ? TroopAttackType.Space : TroopAttackType.Attack,
            CastleLandObjData when isOwn => TroopAttackType.Retreat,
            CastleLandObjData => IsAlly(owner) ? TroopAttackType.Reinforce : TroopAttackType.Attack,
            _ => TroopHelp.IsCollectType(type) ? TroopAttackType.Attack : TroopAttackType.Collect,
        };

        static bool IsStanding(LandObjDataBase building) =>
            building.GetMapBuildingStatus() is MapBuildingStatus.KMapBuildingStatusBuild or MapBuildingStatus.KMapBuildingStatusNormal
                or MapBuildingStatus.KMapBuildingStatusBattle;
    }

    /// <summary>Whether a new march can only go beside it: a friend's march, or nothing that a single march attacks.</summary>
    public static bool IsOnlyApproached(long objectId) => TroopHelp.GetLandObjData(objectId) switch
    {
        ArmyLandObjData army => army.playerRid == Proxy<PlayerProxy>().Rid
            || (army.guildId != 0 && army.guildId == Proxy<PlayerProxy>().GuildId),
        { objectType: var type } => type == RssType.BarbarianCitadel || TroopHelp.IsTouchMoveAllianceBuilding(type),
        null => false,
    };

    /// <summary>Whether the fight at a city, resource point or stronghold is one of the player's, or an ally's.</summary>
    public static bool IsFoughtByUs(long objectId)
    {
        var (marches, data) = (Proxy<TroopProxy>(), TroopHelp.GetLandObjData(objectId));
        var subject = data switch
        {
            CastleLandObjData => objectId,
            RssCollectLandObjData point => point.collectArmyObjectId,
            { ClaimsLand: true } => TroopDataHelp.GetTargetId(data),
            _ => 0,
        };
        if (subject == 0)
            return false;
        if (data is not (CastleLandObjData or RssCollectLandObjData) && marches.IsMyTroopId(subject))
            return true;
        if (marches.GetPlayerArmys().Exists(army => army.AttackId == subject || army.AtkIdList.Contains(subject)))
            return true;

        return TroopHelp.GetArmyLandObjData(subject) is { } other
            && (other.AtkIdList.Exists(marches.IsMyTroopId) || marches.IsMyTroopId(other.AttackId) || IsAlly(other.playerRid));
    }

    /// <summary>Whether a place lies in the city's province, or in one that the passes of the player's alliance open.</summary>
    public static bool IsInReach(Vector2 pos) => Proxy<AllianceProxy>().IsAcceptableZone(ZoneAt(ArmyFigures.CityPos), ZoneAt(pos));

    private static int ZoneAt(Vector2 pos) => TerrainManager.Instance?.GetMapZone(pos.X, pos.Y) ?? 0;

    private static bool IsAlly(long rid) => Proxy<AllianceProxy>().IsGuildMember(rid);

    private static AllianceBuildingTypeDefine? BuildingTypeOf(LandObjDataBase building) =>
        Data.Find<AllianceBuildingTypeDefine>(AllianceBuildingType.Of(building.objectType));
}
