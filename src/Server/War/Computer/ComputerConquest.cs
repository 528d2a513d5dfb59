namespace Server;

/// <summary>
/// Each week the computer's alliances reach for one more temple or pass: they build a fortress beside it, then rally on it.
/// </summary>
internal static class ComputerConquest
{
    private const long Week = 7 * TimeSpan.SecondsPerDay;

    [DayChange]
    public static void ReachOut(Turn turn, Player player)
    {
        if (!ComputerPlayers.Includes(turn, player) || Alliances.Of(turn, player) is not { } alliance || alliance.LeaderId != player.Id
            || HolyPlaces.Of(turn, alliance.Id).Count >= (turn.Now - Kingdom.Of(turn).StartTime) / Week || Goal(turn, alliance.Id) != null)
            return;

        // When all kinds stand, the one that was built last has done its work: what is held stays held without it.
        var (home, own) = (Castles.Of(turn, player).Place, Stronghold.Of(turn, alliance.Id));
        var unbuilt = turn.Tables.All<AllianceBuildingTypeDefine>().FirstOrDefault(row =>
            row.kentity_type == (int)EntityType.KEntityTypeGuildFort && !own.Exists(building => building.Type == row.id))?.id;
        var spent = unbuilt != null ? null
            : own.Where(building => building.Kind == EntityType.KEntityTypeGuildFort && building.Type != ComputerLands.Keep)
                .MaxBy(building => building.FoundedAt);
        if ((unbuilt ?? spent?.Type) is not { } fortress)
            return;

        // Where others have built already, they come too late.
        var sought = Alliances.All(turn).Select(other => Goal(turn, other.Id)?.Id).ToHashSet();
        var provinces = HolyPlaces.ProvincesOpenTo(turn, alliance.Id, home);
        var isBuilt = HolyPlaces.Grounds(turn).Select(ground => turn.Find<Entity>(ground.Id)!)
            .Where(site => IsFree(turn, site) && !sought.Contains(site.Id) && BordersOn(turn, site).Any(provinces.Contains))
            .OrderBy(site => site.Place.DistanceTo(home)).Take(3)
            .Any(site => ComputerLands.LayBeside(turn, alliance, home, site.Id, fortress, provinces));
        if (isBuilt && spent != null)
            Construction.Remove(turn, spent, mail: null);
    }

    /// <summary>A place that nobody holds, and that the alliance's land touches.</summary>
    public static Entity? Goal(Turn turn, long allianceId)
    {
        var land = Territory.ActivePlots(turn, allianceId).ToList();
        return HolyPlaces.Grounds(turn).Where(ground => land.Exists(plot => ground.Plot.Touches(plot)))
            .Select(ground => turn.Find<Entity>(ground.Id)!).FirstOrDefault(site => IsFree(turn, site));
    }

    private static int[] BordersOn(Turn turn, Entity site) => turn.Tables.Find<PassDefine>((int)site.Id) is { } pass
        ? [pass.province1, pass.province2] : [Land.Of(turn).ProvinceAt(site.Place)];

    private static bool IsFree(Turn turn, Entity site) => HolyPlaces.IsOpen(turn, site) && Hosts.AllianceOf(turn, site) == 0;
}
