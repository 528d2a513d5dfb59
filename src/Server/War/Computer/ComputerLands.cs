namespace Server;

/// <summary>Lays out finished land for an alliance, as the computer's have from the start.</summary>
internal static class ComputerLands
{
    /// <summary>The first of the three kinds of fortress, on which the rest of an alliance's land depends.</summary>
    public const int Keep = 1;

    private const int Fortress = 2, Flag = 3;
    private const long Step = 5 * Territory.CellSize, KeptClear = 45_000;

    /// <summary>From north to south; F is the fortress. The second has a hole, and a flag that is cut off.</summary>
    private static readonly string[][] s_plans = [[".ff.", "ffff", "fFff", "ffff", ".ff."], ["fff....", "f.fff..", "fffFf..", "..fff.f"]];

    public static void Settle(Turn turn, IEnumerable<Alliance> alliances, MapPoint start)
    {
        foreach (var (alliance, plan) in alliances.Zip(s_plans))
            Lay(turn, alliance, plan, Castles.Of(turn, turn.PlayerOf(alliance.LeaderId)).Place, 150_000, place =>
                place.DistanceTo(start) > KeptClear);
    }

    [Gm("land [point|ID]",
        "the player's alliance gets a fortress with flags near the city, or one beside the next resource point or that pass or temple")]
    public static void LayByCommand(Turn turn, Player player, GmWords words)
    {
        var (alliance, home) = (Alliances.Require(turn, player), Castles.Of(turn, player).Place);
        var isLaid = words.Count == 0 ? Lay(turn, alliance, [".f.", "fFf", ".ff"], home, 30_000, _ => true)
            : words.Text(0) != "point" ? LayBeside(turn, alliance, home, words.Number(0, 1, int.MaxValue))
            : ResourcePoints.All(turn).Where(point => Territory.At(turn, point.Place).AllianceId == 0)
                .OrderBy(point => point.Place.DistanceTo(home)).Take(20).Any(point => LayBeside(turn, alliance, home, point.Id));
        Refusal.Unless(isLaid, ErrorCode.KEcmapNotFoundEmptyPos);
    }

    /// <summary>
    /// A fortress whose land touches that of a resource point, a pass or a temple. It stands in the home's province, or in one of these.
    /// </summary>
    public static bool LayBeside(Turn turn, Alliance alliance, MapPoint home, long id, int fortress = Fortress, List<int>? provinces = null)
    {
        var place = Landmarks.PlaceOf(turn, (int)id);
        var ground = HolyPlaces.Grounds(turn).Where(each => each.Id == id).Select(each => each.Plot)
            .FirstOrDefault(Plot.Around(place));
        var size = Territory.SizeOf(turn, EntityType.KEntityTypeGuildFort);
        return Lay(turn, alliance, ["F"], place, 30_000, site => Plot.Around(site, size).Touches(ground), fortress,
            provinces ?? [Land.Of(turn).ProvinceAt(home)], attempts: 3000);
    }

    private static bool Lay(Turn turn, Alliance alliance, string[] plan, MapPoint near, long reach, Predicate<MapPoint> suits,
        int fortress = Keep, List<int>? provinces = null, int attempts = 400)
    {
        provinces ??= [Land.Of(turn).ProvinceAt(near)];
        var spots = plan.SelectMany((line, y) => line.Select((mark, x) => (Mark: mark, X: x, Y: y))).Where(spot => spot.Mark != '.')
            .OrderBy(spot => spot.Mark).ToList();
        for (var attempt = 1; attempt <= attempts; attempt++)
        {
            var middle = near.Moved(reach * (0.3 + (2d * attempt / attempts)), turn.Dice.NextDouble() * Math.Tau);
            var sites = spots.ConvertAll(spot => (Type: spot.Mark == 'F' ? fortress : Flag,
                Place: new MapPoint(middle.X + ((spot.X - spots[0].X) * Step), middle.Y - ((spot.Y - spots[0].Y) * Step))));
            if (!sites.TrueForAll(site => suits(site.Place) && IsFree(turn, site.Place, provinces)))
                continue;

            foreach (var (type, place) in sites)
            {
                Wilds.ClearAround(turn, place, FreeGround.FromOthers);
                Construction.Finish(turn, Construction.Found(turn, alliance.Id, turn.Tables.Get<AllianceBuildingTypeDefine>(type), place));
            }

            return true;
        }

        return false;
    }

    private static bool IsFree(Turn turn, MapPoint place, List<int> provinces) =>
        Land.Of(turn).IsFree(place, 4) && provinces.Contains(Land.Of(turn).ProvinceAt(place))
            && Territory.At(turn, place).AllianceId == 0
        && Footprints.InTheWay(turn, place, 4000).All(entity => turn.Db.Find<Wild>(entity.Id) != null);
}
