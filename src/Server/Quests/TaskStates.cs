/*
 * Reads the present value of those task kinds that depend on a player's state, such as his
 * buildings, heroes or alliance. Each kind is listed with the deeds that can change its value and
 * a function that works it out afresh. Callers ask Has first, then DependsOn to learn whether a
 * deed calls for a new reading, and then Read.
 */
using static Protomsg.TaskConditionType;
using static Server.DeedKind;

namespace Server;

/// <summary>The kinds of tasks that go by what a player has, and not by what he does while the task is open.</summary>
internal static class TaskStates
{
    /// <summary>
    /// The two numbers passed to Read are the row's First and Second, and their meaning changes
    /// with the kind: First is a type for buildings but a least level or number of stars for
    /// heroes. A kind that is a yes or no, such as a technology or an alliance, reads as 1 or 0.
    /// </summary>
    private static readonly Dictionary<TaskConditionType, (DeedKind[] Deeds, Func<Turn, Player, int, int, long> Read)> s_kinds = new()
    {
        // A type of building, and the least level.
        [KTaskConditionBuildingLevel] = ([Built], CountBuildings),
        [KTaskConditionBuildingTypeLevelCount] = ([Built], CountBuildings),

        // A technology and its level.
        [KTaskConditionTechLevel] = ([Researched], (turn, player, type, level) => Research.LevelOf(turn, player, type) >= Math.Max(1, level) ? 1 : 0),

        // The least level, or stars.
        [KTaskConditionLevelHeroCount] = ([RaisedHero, GainedHero], (turn, player, level, _) => CountHeroes(turn, player, hero => hero.HeroLv >= level)),
        [KTaskConditionStarHeroCount] = ([RaisedStar, GainedHero], (turn, player, stars, _) => CountHeroes(turn, player, hero => hero.Star >= stars)),
        [KTaskConditionHeroCount] = ([GainedHero], (turn, player, _, _) => CountHeroes(turn, player, _ => true)),

        [KTaskConditionBattlePower] = ([ReachedPower], (_, player, _, _) => player.Power),
        [KTaskConditionJoinGuild] = ([JoinedAlliance], (_, player, _, _) => player.AllianceId == 0 ? 0 : 1),
        [KTaskConditionGuildHolyLand] = ([Conquered, JoinedAlliance], (turn, player, _, _) => CountHeld(turn, player, EntityType.KEntityTypeTemple)),
        [KTaskConditionPassCapture] = ([Conquered, JoinedAlliance], (turn, player, _, _) => CountHeld(turn, player, EntityType.KEntityTypePass)),
    };

    public static bool Has(TaskConditionType kind) => s_kinds.ContainsKey(kind);

    public static bool DependsOn(TaskConditionType kind, DeedKind deed) => s_kinds.TryGetValue(kind, out var state) && state.Deeds.Contains(deed);

    /// <summary>
    /// Throws for a kind that is not in the table, so Has must be true.
    /// </summary>
    public static long Read(Turn turn, Player player, TaskRow row) => s_kinds[row.Kind].Read(turn, player, row.First, row.Second);

    /// <summary>
    /// Type 0 counts buildings of every type. The level is at least 1, so a building at level 0
    /// does not count even if the task names no level.
    /// </summary>
    private static long CountBuildings(Turn turn, Player player, int type, int level) => turn.Db.ExecuteScalar<long>(
        "select count(*) from buildings where PlayerId = ? and (Type = ? or ? = 0) and Level >= ?", player.Id, type, type, Math.Max(1, level));

    private static long CountHeroes(Turn turn, Player player, Func<HeroInfo, bool> isCounted) =>
        Heroes.Of(turn, player).Count(hero => isCounted(hero.Read()));

    /// <summary>
    /// The places belong to the alliance, not to the player, which is why joining one is among the
    /// deeds of these kinds.
    /// </summary>
    private static long CountHeld(Turn turn, Player player, EntityType type) =>
        HolyPlaces.Of(turn, player.AllianceId).Count(place => turn.Find<Entity>(place.Id)?.Type == type);
}
