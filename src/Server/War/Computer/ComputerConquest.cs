namespace Server;

/// <summary>
/// Each week the computer's alliances reach for one more temple or pass, as far as they have fortresses: they build beside it, then rally on it.
/// </summary>
internal static class ComputerConquest
{
    private const long Week = 7 * TimeSpan.SecondsPerDay;

    [DayChange]
    public static void ReachOut(Turn turn, Player player)
    {
        if (!ComputerPlayers.Includes(turn, player) || Alliances.Of(turn, player) is not { } alliance || alliance.LeaderId != player.Id
            || HolyPlaces.Of(turn, alliance.Id).Count >= (turn.Now - Kingdom.Of(turn.Db).StartTime) / Week || Goal(turn, alliance.Id) != null)
            return;

        var (home, own) = (Castles.Of(turn, player).Place, Stronghold.Of(turn, alliance.Id));
        var fortress = turn.Tables.All<AllianceBuildingTypeDefine>().FirstOrDefault(row =>
            row.kentity_type == (int)EntityType.KEntityTypeGuildFort && !own.Exists(building => building.Type == row.id));
        if (fortress == null)
            return;

        _ = HolyPlaces.Grounds(turn).Select(ground => turn.Find<Entity>(ground.Id)!).Where(site => IsFree(turn, site))
            .OrderBy(site => site.Place.DistanceTo(home)).Take(3).Any(site => ComputerLands.LayBeside(turn, alliance, home, site.Id, fortress.id));
    }

    /// <summary>A place that nobody holds, and that the alliance's land touches.</summary>
    public static Entity? Goal(Turn turn, long allianceId)
    {
        var land = Territory.ActivePlots(turn, allianceId).ToList();
        return HolyPlaces.Grounds(turn).Where(ground => land.Exists(plot => ground.Plot.Touches(plot)))
            .Select(ground => turn.Find<Entity>(ground.Id)!).FirstOrDefault(site => IsFree(turn, site));
    }

    private static bool IsFree(Turn turn, Entity site) => HolyPlaces.IsOpen(turn, site) && Hosts.AllianceOf(turn, site) == 0;
}
