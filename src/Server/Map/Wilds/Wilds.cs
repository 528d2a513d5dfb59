namespace Server;

/// <summary>The coming and going of what grows on the land by itself: barbarians, their forts and mines.</summary>
internal static class Wilds
{
    /// <summary>Of a row "e" of the entities: nobody fights it, gathers there, is on the way to it or rallies for it.</summary>
    public const string IsIdle =
        "not ifnull(e.BattleId, 0) and e.OwnerId = 0 and not exists (select 1 from entities other where other.TargetId = e.Id) "
        + "and not exists (select 1 from rallies where rallies.TargetId = e.Id)";

    private const int MostAtOnce = 50, Farthest = 7200;

    /// <summary>Whoever is busy with one that is about to go has so many seconds more, and is told in time.</summary>
    private const int Respite = 600, Notice = 10;

    /// <param name="age">The share of its lifetime that has passed already, so that what came together does not go together.</param>
    public static Entity Add(Turn turn, Entity entity, long lifetime, double age, long amount = 0)
    {
        var created = turn.Now - (long)(lifetime * age);
        turn.Save(entity);
        turn.Save(new Wild { Id = entity.Id, CreateTime = created, EndTime = created + lifetime, Home = entity.Place,
            Amount = amount });
        return entity;
    }

    /// <summary>For the beaten and the emptied too. Another grows elsewhere in its time.</summary>
    public static void Remove(Turn turn, Entity entity)
    {
        turn.Db.Delete<Wild>(entity.Id);
        turn.Remove(entity);
    }

    /// <summary>Those in a square around a place, busy or not.</summary>
    public static List<Entity> Around(Turn turn, MapPoint place, long reach) => turn.Query<Entity>(
        "select e.* from entities e cross join wilds w on w.Id = e.Id where MinX between ? and ? and HomeY between ? and ? order by e.Id",
        place.X - reach, place.X + reach, place.Y - reach, place.Y + reach);

    public static bool IsBusy(Turn turn, Entity entity) =>
        turn.Db.ExecuteScalar<int>($"select count(*) from entities e where Id = ? and {IsIdle}", entity.Id) == 0;

    /// <summary>Makes room for a city or a building.</summary>
    public static void ClearAround(Turn turn, MapPoint place, long reach) =>
        Around(turn, place, reach).FindAll(entity => !IsBusy(turn, entity)).ForEach(entity => Remove(turn, entity));

    [Gm("clearland [REACH]", "idle barbarians, forts and mines within so many units of the city go, and no others come")]
    public static void ClearLand(Turn turn, Player player, GmWords words)
    {
        var (city, reach) = (Castles.Of(turn, player).Place, words.Number(0, 1, Farthest, fallback: 20) * 1000L);
        Kingdom.LayBare(turn);
        ClearAround(turn, city, reach);
    }

    /// <summary>One job for all of them: after a long absence there is nothing to replay.</summary>
    [Due("wilds", Period = 2)]
    public static void Live(Turn turn, long subject)
    {
        Prolong(turn);
        Expire(turn);
        foreach (var view in turn.World.Playing.Select(link => link.View).OfType<MapView>().Where(view => view.Level == 0))
            Barbarians.Patrol(turn, view.Centre);
    }

    /// <summary>After the expired have gone, as both jobs can be due at once.</summary>
    [Due("regrowth", Period = TimeSpan.SecondsPerMinute)]
    public static void Regrow(Turn turn, long subject)
    {
        Live(turn, subject);
        foreach (var link in turn.World.Playing)
        {
            HomeGround.TopUp(turn, turn.PlayerOf(link.PlayerId));
            if (link.View is { } view)
                WildTiles.Fill(turn, view);
        }
    }

    [Gm("spawn KIND [LEVEL] [COUNT | DX DY]", "barbarian, fort, food, wood, stone, gold or gems: near the city, or so many units from it")]
    public static void Spawn(Turn turn, Player player, GmWords words)
    {
        var (city, kind, level) = (Castles.Of(turn, player).Place, words.Text(0), words.Number(1, 1, 99, fallback: 1));
        if (words.Count > 3)
        {
            Put(words.PlaceFrom(city, 2));
            return;
        }

        var ground = new FreeGround(turn, turn.Dice, city, HomeGround.Reach);
        for (var left = words.Number(2, 1, MostAtOnce, fallback: 1); left > 0; left--)
            Put(ground.Take(HomeGround.Near) ?? ground.Take(HomeGround.Reach) ?? throw new Refusal(ErrorCode.KEcGeneralConditionsNotMet));

        void Put(MapPoint place)
        {
            var gatherType = Array.IndexOf(["food", "wood", "stone", "gold", "gems"], kind) + 1;
            var monster = kind switch { "barbarian" => Barbarians.Bands, "fort" => Barbarians.Forts, _ => -level };
            if (turn.Tables.Find<WorldBarbarianDefine>(monster + level) is { } barbarian)
                Barbarians.Add(turn, barbarian, place);
            else if (turn.Tables.Find<ResourceGatherTypeDefine>(Mines.RowId(gatherType, level)) is { } mine)
                Mines.Add(turn, mine, place);
            else
                throw new Refusal(ErrorCode.KEcpmInvalidCommand);
        }
    }

    private static void Prolong(Turn turn)
    {
        var busy = turn.Db.QueryScalars<long>(
            $"select e.Id from wilds w cross join entities e on w.Id = e.Id where EndTime <= ? and not ({IsIdle})", turn.Now + Notice);
        foreach (var id in busy)
        {
            var wild = turn.Db.Get<Wild>(id);
            (wild.CreateTime, wild.EndTime) = (wild.CreateTime + turn.Now + Respite - wild.EndTime, turn.Now + Respite);
            turn.Save(wild);
            turn.Touch(id);
        }
    }

    /// <summary>Nobody has to do with them, so they go together: a widely explored world can lose tens of thousands at once.</summary>
    private static void Expire(Turn turn)
    {
        var expired = turn.Db.QueryScalars<long>(
            $"select e.Id from wilds w cross join entities e on w.Id = e.Id where EndTime <= ? and {IsIdle}", turn.Now);
        if (expired.Count == 0)
            return;

        var ids = $"[{string.Join(',', expired)}]";
        turn.Db.Execute("delete from wilds where Id in (select value from json_each(?))", ids);
        turn.Db.Execute("delete from entities where Id in (select value from json_each(?))", ids);
        turn.Db.Execute("delete from due where Kind = ? and Subject in (select value from json_each(?))", Entities.ArrivalEvent, ids);
        turn.News.Touched.UnionWith(expired);
    }
}
