namespace Server;

/// <summary>Keeps something to fight and to gather inside the fog that a new city has open, and the first of it on its screen.</summary>
internal static class HomeGround
{
    /// <summary>Half the side of a square around the city, in thousandths of a client unit.</summary>
    public const long Reach = 54_000, Near = 13_000;

    /// <summary>The bars of the main screen cover what lies farther north or south.</summary>
    private const long NearDepth = 6_000;

    private const int BandCount = 12, MinesOfAKind = 3;

    /// <summary>Round the city there is little room, but nearly always some.</summary>
    private const int NearAttempts = 2000;

    [OnDeed]
    public static void Greet(Turn turn, Player player, Deed deed)
    {
        if (deed.Kind == DeedKind.Entered)
            TopUp(turn, player);
    }

    /// <summary>The forts that are worth a rally of the player and his allies.</summary>
    public static int FortLevelFor(Turn turn, Player player)
    {
        const int HallsForOne = 5, Highest = 5;
        return Math.Clamp(Building.TownHallLevel(turn.Db, player.Id) / HallsForOne, 1, Highest);
    }

    public static void TopUp(Turn turn, Player player)
    {
        if (!turn.World.Options.IsPopulated || Kingdom.Of(turn).IsBare)
            return;

        var city = Castles.Of(turn, player).Place;
        var present = Wilds.Around(turn, city, Reach + FreeGround.FromOthers);
        present.RemoveAll(entity => entity.Type == EntityType.KEntityTypeCollect && Wilds.IsBusy(turn, entity));
        FreeGround? ground = null;

        var highest = Math.Min(Records.Of(turn, player).HighestMonster + 1, turn.Tables.Config.barbarianLevelLimit);
        Keep(1, Near, entity => IsBand(entity) && entity.Level == 1, place => Monster(Barbarians.Bands + 1, place));
        foreach (var type in (int[])[Mines.Food, Mines.Wood])
            Keep(1, Near, entity => IsMine(entity, type), place => Mine(type, 1, place));

        // The next level to beat is always there, and most of the others lie just below it.
        Keep(2, Reach, entity => IsBand(entity) && entity.Level == highest, place => Monster(Barbarians.Bands + highest, place));
        Keep(BandCount, Reach, entity => IsBand(entity) && entity.Level <= highest,
            place => Monster(Barbarians.Bands + Math.Max(turn.Dice.Next(highest), turn.Dice.Next(highest)) + 1, place));
        for (var type = Mines.Food; type <= Mines.Gems; type++)
            Keep(MinesOfAKind, Reach, entity => IsMine(entity, type), place => Mine(type, turn.Dice.Next(1, 3), place));
        foreach (var level in new[] { 1, FortLevelFor(turn, player) }.Distinct())
        {
            Keep(1, Reach, entity => entity.Type == EntityType.KEntityTypeBarbarianFort && entity.Level == level,
                place => Monster(Barbarians.Forts + level, place));
        }

        void Keep(int count, long reach, Predicate<Entity> counts, Func<MapPoint, Entity?> make)
        {
            var have = present.Count(entity => counts(entity) && (reach == Reach || Suits(Wild.Of(turn, entity).Home)));
            for (; have < count && FindPlace() is { } place && make(place) is { } made; have++)
                present.Add(made);

            MapPoint? FindPlace() => (ground ??= new FreeGround(turn, turn.Dice, city, Reach))
                .Take(reach, 0, Suits, reach == Near ? NearAttempts : FreeGround.Attempts);

            bool Suits(MapPoint place) => reach == Reach || (Math.Abs(place.X - city.X) <= Near && Math.Abs(place.Y - city.Y) <= NearDepth);
        }

        Entity? Monster(int id, MapPoint place) => turn.Tables.Find<WorldBarbarianDefine>(id) is { } row
            ? Barbarians.Add(turn, row, place, turn.Dice.NextDouble() / 4) : null;

        Entity? Mine(int type, int level, MapPoint place) => turn.Tables.Find<ResourceGatherTypeDefine>(Mines.RowId(type, level)) is { } row
            ? Mines.Add(turn, row, place, turn.Dice.NextDouble() / 4) : null;

        bool IsMine(Entity entity, int type) => entity.Type == EntityType.KEntityTypeCollect && Mines.RowOf(turn, entity).type == type;
    }

    private static bool IsBand(Entity entity) => entity.Type == EntityType.KEntityTypeBarbarians;
}
