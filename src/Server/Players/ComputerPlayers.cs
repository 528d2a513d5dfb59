using System.Globalization;
using SQLite;

namespace Server;

/// <summary>The other lords of the kingdom. They come with the first player, who so has the first id and the first plot.</summary>
internal static class ComputerPlayers
{
    private const int NearCount = 20, FarCount = 100, HighestNearHall = 20, HighestFarHall = 25;
    private const long WorldHalf = MapTiles.WorldWidth * MapTiles.TileWidth * 1000 / 2, FarthestNeighbour = 200_000, Apart = 28_000;

    // As many that every pair occurs once before any repeats. Men and women take turns.
    private const int FirstName = 3400061, NameCount = 13, FirstHouse = 3400081, HouseCount = 11, NameAndHouseText = 3400095;

    /// <summary>The portraits in <see cref="PlayerHeadDefine"/> that show a woman.</summary>
    private static readonly string[] s_womensHeads = ["2", "3", "4", "8", "10", "12"];

    /// <summary>Those who live around the start and take part in the game, the weakest first.</summary>
    public static List<Player> Neighbours(Turn turn) =>
        turn.Db.QueryScalars<long>("select PlayerId from computer_players where IsNear order by PlayerId").ConvertAll(turn.PlayerOf);

    public static bool Includes(Turn turn, Player player) => turn.World.Rows.Find<ComputerPlayer>(player.Id) != null;

    /// <summary>Does nothing in a world that has them.</summary>
    public static void Settle(Turn turn, Player first)
    {
        if (!turn.World.Options.IsPopulated || turn.Db.Table<ComputerPlayer>().Count() > 0)
            return;

        var start = Castles.Of(turn, first).Place;
        var ground = new FreeGround(turn, turn.Dice, start, FarthestNeighbour);
        for (var i = 0; i < NearCount; i++)
        {
            // The weakest live closest, the first few of them inside the fog that is open from the start.
            var hall = 2 + (i * i * (HighestNearHall - 2) / ((NearCount - 1) * (NearCount - 1)));
            var lord = Make(turn, i, hall, isNear: true);
            Move(turn, lord, ground.Take(HomeGround.Reach + (Math.Max(0, i - 3) * 7_000), Apart) ?? ground.Take(FarthestNeighbour, Apart));
        }

        ComputerAllies.Settle(turn, [.. Enumerable.Reverse(Neighbours(turn))], start);
        ComputerTalk.LeaveHistory(turn);
        ground = new FreeGround(turn, turn.Dice, new MapPoint(WorldHalf, WorldHalf), WorldHalf);
        for (var i = NearCount; i < NearCount + FarCount; i++)
        {
            var lord = Make(turn, i, 1 + Math.Min(turn.Dice.Next(HighestFarHall), turn.Dice.Next(HighestFarHall)), isNear: false);
            Move(turn, lord, ground.Take(WorldHalf, Apart,
                place => place.DistanceTo(start) > 3 * FarthestNeighbour && Land.Of(turn).ZoneLevelAt(place) < 3));
        }
    }

    /// <summary>Further neighbours, round a player's city and about as far on as that one is.</summary>
    public static List<Player> SettleNear(Turn turn, Player player, int count)
    {
        var (known, hall) = (turn.Db.Table<ComputerPlayer>().Count(), Building.TownHallLevel(turn.Db, player.Id));
        var reach = HomeGround.Reach + (Apart * (long)Math.Sqrt(count));
        var ground = new FreeGround(turn, turn.Dice, Castles.Of(turn, player).Place, reach);
        return [.. Enumerable.Range(known, count).Select(index =>
        {
            var lord = Make(turn, index, Math.Clamp(hall + 1 - turn.Dice.Next(6), 2, HighestNearHall), isNear: true);
            Move(turn, lord, ground.Take(HomeGround.Reach, Apart / 2) ?? ground.Take(reach, Apart / 2));
            return lord;
        })];
    }

    /// <summary>The soldiers whom a neighbour with this town hall keeps.</summary>
    public static Goods ArmyOf(int hall)
    {
        // From the hall at which the second factor passes 1, they grow as fast as a player's march does.
        const double Grown = 217;
        var (rank, size) = (1 + (hall / 7), hall * hall * Math.Max(1, hall * hall / Grown));
        return Goods.Soldiers(SoldierRules.StandardId(1, rank), (long)(size * 40))
            + Goods.Soldiers(SoldierRules.StandardId(3, rank), (long)(size * 25));
    }

    private static Player Make(Turn turn, int index, int hall, bool isNear)
    {
        var camps = turn.Tables.All<ChooseInfluenceDefine>();
        var lord = NewPlayer.Create(turn, camps[index % camps.Count].id);
        turn.Save(new ComputerPlayer { PlayerId = lord.Id, IsNear = isNear });
        Statuses.DropShield(turn, lord);

        // After every pair has occurred, the second of the name is born.
        var generation = index / (NameCount * HouseCount);
        var (first, house) = (turn.World.Text(FirstName + (index % NameCount)), turn.World.Text(FirstHouse + (index % HouseCount)));
        var name = string.Format(CultureInfo.InvariantCulture, turn.World.Text(NameAndHouseText), first, house)
            + (generation == 0 ? "" : $" {new string('I', generation + 1)}");
        if (PlayerNames.BearerOf(turn.Db, name) == null)
            lord.Rename(name);
        var isWoman = index % NameCount % 2 != 0;
        var heads = Portraits.OwnedBy(turn, lord, Portraits.Heads).Where(head => s_womensHeads.Contains(head) == isWoman).ToList();
        lord.HeadId = int.Parse(heads[turn.Dice.Next(heads.Count)]);
        if (!isNear)
        {
            GmCommands.Run(turn, lord, $"townhall {hall}");
            return lord;
        }

        CityPlanner.Grow(turn, lord, hall);
        turn.Grant(lord, ArmyOf(hall));
        return lord;
    }

    /// <summary>Without a place the city stays on its birth plot.</summary>
    private static void Move(Turn turn, Player lord, MapPoint? place)
    {
        var city = Castles.Of(turn, lord);
        city.Place = place ?? city.Place;
        turn.Save(city);
        Fog.OpenAroundCastle(turn, lord);
    }
}

[Table("computer_players")]
internal sealed class ComputerPlayer
{
    [PrimaryKey]
    public long PlayerId { get; set; }

    public bool IsNear { get; set; }
}
