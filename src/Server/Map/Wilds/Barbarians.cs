using System.Globalization;
using static Protomsg.EntityPropertyType;

namespace Server;

/// <summary>The bands of barbarians and their forts, as they stand and patrol.</summary>
internal static class Barbarians
{
    /// <summary>A row of <see cref="WorldBarbarianDefine"/> is one of these and the level.</summary>
    public const int Bands = 1000, Forts = 2000;

    private const int FortType = 2, SummonedType = 3;

    /// <summary>Only those patrol that somebody could have on screen.</summary>
    private const long PatrolReach = 80_000;

    private const int RestSeconds = 60;

    public static WorldBarbarianDefine RowOf(Turn turn, Entity entity) => turn.Tables.Get<WorldBarbarianDefine>(entity.ConfigId);

    public static Entity Add(Turn turn, WorldBarbarianDefine row, MapPoint place, double age = 0)
    {
        var type = row.type switch
        {
            FortType => EntityType.KEntityTypeBarbarianFort,
            SummonedType => EntityType.KEntityTypeSummon,
            _ => EntityType.KEntityTypeBarbarians,
        };
        return Wilds.Add(turn, new Entity { Type = type, ConfigId = row.id, Level = row.level, Place = place }, row.time, age);
    }

    /// <summary>A level by the weights of the place's province on this day of the kingdom.</summary>
    public static int DrawLevel(Turn turn, Random dice, MapPoint place)
    {
        var (province, day) = (Land.Of(turn).ProvinceAt(place), 1 + ((turn.Now - Kingdom.Of(turn).StartTime) / TimeSpan.SecondsPerDay));
        var weights = turn.Tables.All<RefreshBarbarianDefine>()
            .Last(row => row.kingdom_refresh_id == province && row.parameter <= Math.Max(1, day)).weight
            .ConvertAll(entry => Array.ConvertAll(entry.Split(Cell.PartSeparator), part => int.Parse(part, CultureInfo.InvariantCulture)));
        var roll = dice.Next(weights.Sum(entry => entry[1]));
        return weights.First(entry => (roll -= entry[1]) < 0)[0];
    }

    /// <summary>A row of <see cref="WorldMonsterTroopsDefine"/> at full strength; passes and temples have such guards too.</summary>
    public static ArmyData Garrison(Turn turn, int monsterId, int radius)
    {
        var row = turn.Tables.Get<WorldMonsterTroopsDefine>(monsterId);
        var troops = turn.Tables.All<WorldMonsterTroopsAttrDefine>().Where(troop => troop.group == row.troopsId)
            .Select(troop => new TroopData { TroopId = (uint)troop.armType, TroopUints = (uint)troop.armNum }).ToList();
        return new ArmyData
        {
            Hero1 = (uint)row.heroID1, Hero1Level = (uint)row.heroLevel1, Hero2 = (uint)row.heroID2, Hero2Level = (uint)row.heroLevel2,
            InitTroops = { troops }, CurrentTroops = { troops }, MaxTroopNum = (uint)troops.Sum(troop => troop.TroopUints),
            Radius = (uint)radius, MaxRage = Round.FullRage,
        };
    }

    [Components(EntityType.KEntityTypeBarbarians)]
    public static IEnumerable<SyncData> DescribeBand(Turn turn, Entity band)
    {
        var (row, wild) = (RowOf(turn, band), Wild.Of(turn, band));
        var data = new BarbariansData
        {
            BarbariansId = (uint)row.id, Time = (uint)row.time, CreateTime = (ulong)wild.CreateTime,
            Orientation = (uint)(180 + (band.Id * 47 % 180)),
        };
        return
        [
            Garrison(turn, row.monster_id, Footprints.RadiusOf(turn, band)).As(KEntityPropertyTypeArmy),
            data.As(KEntityPropertyTypeBarbarian), new AttackTargetData().As(KEntityPropertyTypeAttackTarget),
            new BattleStatusData().As(KEntityPropertyTypeBattleStatus),
        ];
    }

    [Components(EntityType.KEntityTypeBarbarianFort)]
    public static IEnumerable<SyncData> DescribeFort(Turn turn, Entity fort) =>
    [
        Garrison(turn, RowOf(turn, fort).monster_id, Footprints.RadiusOf(turn, fort)).As(KEntityPropertyTypeArmy),
        new BarbarianFortData { CreateTime = (ulong)Wild.Of(turn, fort).CreateTime }.As(KEntityPropertyTypeBarbarianFort),
        new BattleStatusData().As(KEntityPropertyTypeBattleStatus),
    ];

    /// <summary>It stays where it is for a while, so that whoever looks for it can reach for it.</summary>
    public static void Rest(Turn turn, Entity band)
    {
        var wild = Wild.Of(turn, band);
        wild.NextPatrol = Math.Max(wild.NextPatrol, turn.Now + RestSeconds);
        turn.Save(wild);
        turn.Halt(band);
    }

    /// <summary>Sends each band near a viewer that has rested to another point around its home. One that is approached waits.</summary>
    public static void Patrol(Turn turn, MapPoint viewed)
    {
        var rested = turn.Query<Entity>(
            "select e.* from entities e cross join wilds w on w.Id = e.Id where +Type = ? and MinX between ? and ? " +
            $"and MinY between ? and ? and Path is null and NextPatrol <= ? and {Wilds.IsIdle} order by e.Id",
            EntityType.KEntityTypeBarbarians, viewed.X - PatrolReach, viewed.X + PatrolReach, viewed.Y - PatrolReach,
            viewed.Y + PatrolReach, turn.Now);
        foreach (var band in rested)
        {
            var (row, wild) = (RowOf(turn, band), Wild.Of(turn, band));
            if (row is not { patrol: > 0, patrolSpeed: > 0, patrol_time: [var shortest, var longest] })
                continue;

            // Those that have waited unseen do not all set off in the same moment.
            var isOnTime = turn.Now - wild.NextPatrol < shortest;
            wild.NextPatrol = turn.Now + turn.Dice.Next(isOnTime ? shortest : 0, (isOnTime ? longest : shortest) + 1);
            if (isOnTime)
            {
                var angle = turn.Dice.NextDouble() * Math.Tau;
                var distance = row.patrol * double.Lerp(0.5, 1, turn.Dice.NextDouble());
                turn.Send(band, [wild.Home.Moved(distance, angle)], row.patrolSpeed);
                wild.NextPatrol += Paths.Seconds(band.Points, row.patrolSpeed);
            }

            turn.Save(wild);
        }
    }
}
