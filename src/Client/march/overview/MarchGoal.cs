/*
 * Works out the name and place to show as the destination of one of the player's marches.
 * MarchGoal.Of sorts the march by its status flags and passes it to OfTarget for a lone march,
 * OfLeader for one on its way to join a rally, or OfRallyTarget for one that the rally leads. Each
 * gives null when no name can be found, so callers must expect a march without a goal.
 */
using Engine.Typography;
using Protomsg;
using static Client.ArmyStatus;

namespace Client;

/// <summary>Where one of the player's marches is going: a name, and a place in client units.</summary>
public sealed record MarchGoal(string Name, Vector2 Place)
{
    private const int TroopOf = 200113, CityOf = 730317, RallyOf = 200097, HomeText = 300110;

    /// <summary>Null for a march that is going nowhere worth naming.</summary>
    public static MarchGoal? Of(ArmyLandObjData army, long status)
    {
        // A march led by a rally skips this even while its flags say attack, so that the rally's
        // target is named below. A lone march without a Goal ends here with null.
        if (Is(ATTACK_MARCH | COLLECT_MARCH | REINFORCE_MARCH) && !army.IsLedByRally)
            return army.Goal is { } target ? OfTarget(target) : null;
        if (Is(RALLY_MARCH | RALLY_WAIT | RALLY_JOIN_MARCH) || army.IsLedByRally)
        {
            // The order decides: RALLY_MARCH gives null before any lookup, joining names the
            // leader, and what remains, waiting or being led, names the rally's target.
            return Is(RALLY_MARCH) || Proxy<RallyTroopsProxy>().GetRallyDetailEntityByEntityID(army.objectId) is not { } rally ? null
                : Is(RALLY_JOIN_MARCH) ? OfLeader(rally)
                : OfRallyTarget(rally.TargetData);
        }

        return Is(RETREAT_MARCH | FAILED_MARCH) ? new MarchGoal(Text(HomeText), Proxy<CityBuildingProxy>().RolePos) : null;

        bool Is(ArmyStatus flags) => TroopHelp.IsHaveAnyState(status, flags);
    }

    /// <summary>
    /// Names and tags are escaped so that markup characters in them show as plain text.
    /// </summary>
    private static string Owned(int text, string? tag, string name) =>
        Text(text, RichText.Escape(AllianceProxy.FormatGuildName(name, tag)));

    private static Vector2 PlaceOf(vector2d? position) => position == null ? Vector2.Zero : PosHelper.ServerPosToClientV2(position);

    /// <summary>
    /// A barbarian or resource point whose definition row is missing falls through to
    /// StrongholdName, and a null name gives no goal.
    /// </summary>
    private static MarchGoal? OfTarget(LandObjDataBase target) => target switch
    {
        ArmyLandObjData army => Owned(TroopOf, army.guildAbbName, army.playerName),
        CastleLandObjData city => Owned(CityOf, city.guildAbbName, city.playerName),
        BarbarianLandObjData { monsterDefine: { } row } => Text(row.l_nameId),
        RssCollectLandObjData { resourceGatherTypeDefine: { } row } => Text(row.l_nameId),
        _ => MarchStateText.StrongholdName(target),
    } is { } name ? new MarchGoal(name, target.objectPos) : null;

    private static MarchGoal? OfLeader(GuildMarchInfo rally) =>
        rally.BaseData is { } march && Proxy<RallyTroopsProxy>().GetRallyLeaderEntity((long)rally.PlayerId, rally.IsDefense) is { } leader
            ? new(Owned(HasSetOut(march) ? RallyOf : CityOf, leader.GuildShortName, leader.PlayerName), PlaceOf(rally.CurPos))
            : null;

    /// <summary>
    /// Relies on the numeric order of the statuses: Moving and any higher value count as set out.
    /// </summary>
    private static bool HasSetOut(GuildMarchData rally) => rally.Status >= GuildMarchStatus.KGuildMarchStatusMoving;

    private static MarchGoal? OfRallyTarget(EntityBaseData? target)
    {
        if (target == null)
            return null;

        // Null if the client holds no such object; the name and place then have to come from the
        // server's data.
        var known = TroopHelp.GetLandObjData((long)target.EntityId);
        // A guild march with a tag is worded as a rally; without one it falls to the next arm and
        // reads like a city.
        var name = target.Type switch
        {
            EntityType.KEntityTypeBarbarianFort or EntityType.KEntityTypeSummon =>
                Data.Find<WorldBarbarianDefine>((int)target.ConfigId) is { } row ? Text(row.l_nameId) : null,
            EntityType.KEntityTypeGuildMarch when target.GuildShortName != "" => Owned(RallyOf, target.GuildShortName, target.Name),
            EntityType.KEntityTypeGuildMarch or EntityType.KEntityTypeCastle => Owned(CityOf, target.GuildShortName, target.Name),
            _ => MarchStateText.StrongholdName(known),
        };
        // The client's own position is preferred and is already in client units; only the server's
        // needs converting.
        return string.IsNullOrEmpty(name) ? null : new MarchGoal(name, known?.objectPos ?? PlaceOf(target.Position));
    }
}
