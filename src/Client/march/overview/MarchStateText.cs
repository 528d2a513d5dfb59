/*
 * Turns the status flags of a march into one line of text, with a countdown where the state has an
 * end. Of picks the wording and hands battles to BattleOf, garrisons to Guarded and the end of
 * gathering to GatheringOf. The overview rows also call GatheringOf for their progress bar.
 * Nothing is stored here: each call reads the current map objects and the server's time, so
 * callers ask again whenever the line should move on.
 */
using Engine.Typography;
using static Client.ArmyStatus;

namespace Client;

/// <summary>Puts into words what one of the player's marches is doing, and for how much longer.</summary>
public static class MarchStateText
{
    /// <summary>
    /// Texts used through WithClock get the countdown appended after a space, while the others that
    /// show one take it as an argument, so an id cannot move from one kind of call to the other
    /// without a change to its text.
    /// </summary>
    private const int Marching = 200060, Attacking = 200061, ToGather = 200062, Returning = 200064, Routed = 200065;
    private const int Fighting = 200066, InBattle = 732063, Encamped = 200067, Gathering = 500127, ToReinforce = 200108;
    private const int Mustering = 200098, RallyUnderWay = 200099, WithRally = 200103, GuardingCity = 200101, Guarding = 200102;
    private const int Stationed = 732076;

    /// <summary>
    /// Takes a time in seconds, which is why callers divide arrivalMillTime by 1000. A time already
    /// past shows as 0.
    /// </summary>
    public static string Clock(long until) => ClientUtils.FormatCountDown((int)Math.Max(0, until - ServerNow));

    public static string WithClock(int text, long until) => $"{Text(text)} {Clock(until)}";

    public static string Of(ArmyLandObjData army, long status)
    {
        var arrival = army.arrivalMillTime / 1000;
        // The arms are tried from the top and the first match wins, so their order ranks the
        // states: a march with both BATTLEING and COLLECTING set is worded as a battle. A waiting
        // rally whose details are not found falls through to the empty text.
        return 0 switch
        {
            _ when Is(ATTACK_MARCH) => WithClock(Attacking, arrival),
            _ when Is(BATTLEING | RALLY_BATTLE) => BattleOf(army),
            _ when Is(COLLECTING) => Text(Gathering, Clock(GatheringOf(army).End)),
            _ when Is(COLLECTING_NO_DELETE) => "",
            _ when Is(COLLECT_MARCH) => WithClock(ToGather, arrival),
            _ when Is(FAILED_MARCH) => WithClock(Routed, arrival),
            _ when Is(GARRISONING) => Guarded(army.Goal),
            _ when Is(RALLY_MARCH) => Text(WithRally, Clock(arrival)),
            _ when Is(REINFORCE_MARCH) => Text(ToReinforce, Clock(arrival)),
            _ when Is(RETREAT_MARCH) => WithClock(Returning, arrival),
            _ when Is(SPACE_MARCH) => WithClock(Marching, arrival),
            _ when Is(STATIONING) => Text(Encamped),
            _ when Is(RALLY_JOIN_MARCH) => Text(ToReinforce, Clock(arrival)),
            _ when Is(RALLY_WAIT) && Proxy<RallyTroopsProxy>().GetRallyDetailEntityByEntityID(army.objectId)?.BaseData is { } rally =>
                rally.EndMarchTime >= ServerNow
                    ? Text(Mustering, Clock(rally.EndMarchTime))
                    : Text(RallyUnderWay, Clock(rally.StartMarchTime)),
            _ => "",
        };

        bool Is(ArmyStatus flags) => TroopHelp.IsHaveAnyState(status, flags);
    }

    /// <summary>How far its gathering has come, from 0 to 1, and when that ends.</summary>
    public static (double Share, long End) GatheringOf(ArmyLandObjData army)
    {
        // A resource point carries its own figures. In an alliance centre the player's last entry
        // is used, and what has come in since its start is worked out from the rate: 500 collected
        // before, plus a rate of 2 over 60 seconds, gives 620.
        var (gathered, total, end) = TroopHelp.GetLandObjData(army.collectEntityId) switch
        {
            RssCollectLandObjData point => (point.Gathered, point.Yield, point.collectEndTime),
            GuildFortLandObjData centre when centre.collectDataList.FindLast(work => (long)work.PlayerId == army.playerRid) is { } own => (
                own.AlreadyCollect + (long)(MarchRules.GatherRate(own.Speed) * (ServerNow - own.StartTime)),
                own.MaxCollectCount, own.EndTime),
            _ => (0L, 0L, 0L),
        };
        // Without a total the share is 0, which avoids a division by zero. The clamp stops a
        // worked-out amount from passing the end: 620 of 600 gives 1.
        return (total > 0 ? Math.Clamp((double)gathered / total, 0, 1) : 0, end);
    }

    /// <summary>The name of an alliance building, pass or holy place; null for anything else.</summary>
    public static string? StrongholdName(LandObjDataBase? place) => place switch
    {
        PassLandObjData { passDefine: { } pass } => AllianceHolyLands.NameOf(pass.id, isPass: true),
        TempleLandObjData { templeDefine: { } temple } => AllianceHolyLands.NameOf(temple.id, isPass: false),
        GuildBuildingLandObjData when Data.Find<AllianceBuildingTypeDefine>(AllianceBuildingType.Of(place.objectType)) is { } row =>
            Text(row.l_nameId),
        _ => null,
    };

    /// <summary>Its enemy is unknown while that place is out of view, and inside a rally.</summary>
    private static string BattleOf(ArmyLandObjData army) =>
        MarchTargets.NameOf(army.targetId) is { Length: > 0 } enemy
            ? Text(Fighting, RichText.Escape(enemy))
            : Text(InBattle);

    /// <summary>
    /// A city or an alliance building is named inside a sentence, a pass or holy place by its bare
    /// name, and whatever has no name gets the general text.
    /// </summary>
    private static string Guarded(LandObjDataBase? place) => place switch
    {
        CastleLandObjData city => Text(GuardingCity, RichText.Escape(city.playerName)),
        GuildBuildingLandObjData when StrongholdName(place) is { } name => Text(Guarding, name),
        _ => StrongholdName(place) ?? Text(Stationed),
    };
}
