using SQLite;
using static Protomsg.EntityType;

namespace Server;

/// <summary>A cell that a building has claimed. Its id is column + 1200 × row.</summary>
[Table("cells")]
internal sealed class ClaimedCell
{
    [PrimaryKey]
    public int Id { get; set; }

    [Indexed]
    public long BuildingId { get; set; }
}

/// <summary>A square of cells round one.</summary>
internal readonly record struct Plot(int Column, int Row, int Size)
{
    public IEnumerable<(int Column, int Row)> Cells => TerritoryRules.Square(Column, Row, Size);

    public static Plot Around(MapPoint place, int size = 1) =>
        new((int)(place.X / Territory.CellSize), (int)(place.Y / Territory.CellSize), size);

    /// <summary>0 inside.</summary>
    public double DistanceTo(MapPoint place)
    {
        return double.Hypot(Outside(place.X, Column, Size), Outside(place.Y, Row, Size));

        static double Outside(long at, int middle, int size) =>
            Math.Max(0, Math.Abs(at - ((middle + 0.5) * Territory.CellSize)) - (((size / 2) + 0.5) * Territory.CellSize));
    }

    public bool Overlaps(Plot other) => Apart(other) < 0;

    /// <summary>A corner is not enough.</summary>
    public bool Touches(Plot other) =>
        Apart(other) <= 0 && Math.Min(Math.Abs(Column - other.Column), Math.Abs(Row - other.Row)) <= (Size / 2) + (other.Size / 2);

    private int Apart(Plot other) =>
        Math.Max(Math.Abs(Column - other.Column), Math.Abs(Row - other.Row)) - (Size / 2) - (other.Size / 2) - 1;
}

/// <summary>Who holds which land. A building claims the free cells of its square when it is founded; holy ground is never free.</summary>
internal static class Territory
{
    public const long CellSize = TerritoryRules.CellSize * 1000;

    /// <summary>The size is 0 for a resource centre.</summary>
    public static int SizeOf(Turn turn, EntityType kind) => turn.Tables.Find<LandInfoDefine>((int)kind * 100)?.territory_area ?? 0;

    public static Plot PlotOf(Turn turn, Stronghold building) => new(building.Column, building.Line, SizeOf(turn, building.Kind));

    public static IEnumerable<(int Column, int Row)> CellsOf(Turn turn, Stronghold building) =>
        turn.Db.QueryScalars<int>("select Id from cells where BuildingId = ? order by Id", building.Id)
            .Select(id => (id % TerritoryRules.Side, id / TerritoryRules.Side));

    /// <summary>The alliance whose cell lies there, or 0, and whether it is in force: not planned or cut off.</summary>
    public static (long AllianceId, bool IsActive) At(Turn turn, MapPoint place)
    {
        var cell = Plot.Around(place);
        if (HolyPlaces.Grounds(turn).FirstOrDefault(ground => ground.Plot.Overlaps(cell)) is { Id: not 0 } holy)
            return (turn.Find<HolyPlace>(holy.Id)?.AllianceId ?? 0, true);

        var building = ClaimantOf(turn, cell);
        return (building?.AllianceId ?? 0, building?.IsActive == true);
    }

    /// <summary>The building of the player's alliance on whose land the city stands.</summary>
    public static Stronghold? LandlordOf(Turn turn, Player player) =>
        ClaimantOf(turn, Plot.Around(Castles.Of(turn, player).Place)) is { } building && building.AllianceId == player.AllianceId
            ? building : null;

    public static bool IsOwnLand(Turn turn, Player player, MapPoint place) =>
        player.AllianceId != 0 && At(turn, place) == (player.AllianceId, true);

    public static bool IsForeignLand(Turn turn, Player player, MapPoint place) =>
        At(turn, place).AllianceId is not 0 and var holder && holder != player.AllianceId;

    /// <summary>The squares of what is in force: a new flag has to touch one.</summary>
    public static IEnumerable<Plot> ActivePlots(Turn turn, long allianceId) =>
        Stronghold.Of(turn, allianceId).Where(building => building.IsActive).Select(building => PlotOf(turn, building))
            .Where(plot => plot.Size > 0)
            .Concat(HolyPlots(turn, allianceId));

    public static List<int> FreeCells(Turn turn, Plot plot)
    {
        var holy = HolyPlaces.Grounds(turn).Where(ground => ground.Plot.Overlaps(plot)).SelectMany(ground => ground.Plot.Cells);
        return [.. plot.Cells.Except(holy).Select(IdOf).Where(id => turn.Db.Find<ClaimedCell>(id) == null)];
    }

    public static void Claim(Turn turn, Stronghold building)
    {
        foreach (var id in FreeCells(turn, PlotOf(turn, building)))
            turn.Save(new ClaimedCell { Id = id, BuildingId = building.Id });

        Show(turn, building);
    }

    /// <summary>After the building has gone. The oldest neighbours take what lies in their squares.</summary>
    public static void Release(Turn turn, Stronghold building)
    {
        const int Reach = 12;
        turn.Db.Execute("delete from cells where BuildingId = ?", building.Id);
        Show(turn, building);
        var near = turn.Db.QueryScalars<long>(
            "select Id from strongholds where abs(Column - ?) < ? and abs(Line - ?) < ? order by Id", building.Column, Reach,
                building.Line, Reach);
        near.ForEach(id => Claim(turn, turn.Find<Stronghold>(id)!));
        Connect(turn, building.AllianceId);
    }

    /// <summary>Works out which flags are joined to a fortress or a holy place, by finished flags.</summary>
    public static void Connect(Turn turn, long allianceId)
    {
        var finished = Stronghold.Of(turn, allianceId).FindAll(building => building.IsFinished);
        var loose = finished.Where(building => building.Kind == KEntityTypeGuildFlag)
            .ToDictionary(flag => flag, flag => PlotOf(turn, flag));
        var reached = new Queue<Plot>(finished.Where(building => building.Kind == KEntityTypeGuildFort).Select(fort => PlotOf(turn, fort))
            .Concat(HolyPlots(turn, allianceId)));
        while (reached.TryDequeue(out var plot))
        {
            foreach (var (flag, own) in loose.Where(each => each.Value.Touches(plot)).ToList())
            {
                loose.Remove(flag);
                reached.Enqueue(own);
            }
        }

        foreach (var building in finished.Where(building => building.IsActive == loose.ContainsKey(building)))
        {
            building.IsActive = !building.IsActive;
            turn.Save(building);
            Show(turn, building);
        }
    }

    private static Stronghold? ClaimantOf(Turn turn, Plot cell) =>
        turn.Find<Stronghold>(turn.Db.Find<ClaimedCell>(IdOf((cell.Column, cell.Row)))?.BuildingId ?? 0);

    private static int IdOf((int Column, int Row) cell) => cell.Column + (cell.Row * TerritoryRules.Side);

    private static IEnumerable<Plot> HolyPlots(Turn turn, long allianceId) =>
        HolyPlaces.Of(turn, allianceId).Select(place => HolyPlaces.Grounds(turn).First(ground => ground.Id == place.Id).Plot);

    /// <summary>The resource points in its square show whose they are.</summary>
    private static void Show(Turn turn, Stronghold building)
    {
        var plot = PlotOf(turn, building);
        turn.Touch(building.Id);
        turn.News.Touched.UnionWith(ResourcePoints.All(turn).Where(point => Plot.Around(point.Place).Overlaps(plot))
            .Select(point => point.Id));
    }
}
