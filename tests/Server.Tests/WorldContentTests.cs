/*
 * Tests how a populated world is laid out around a new city and how it changes with time.
 * EnterAndLook brings in a player and asks for the map around the home, and Entities reads the
 * stored entities in the order of their ids, so the tests can compare what the player is told with
 * what is stored. Marches are faked by saving a march entity that has a band as its target.
 */
using System.Numerics;
using Protocol;
using static Protomsg.EntityType;

namespace Server.Tests;

public sealed class WorldContentTests : WorldTest
{
    /// <summary>
    /// Loaded once and shared by the tests, which only ask it whether a spot touches blocked
    /// ground.
    /// </summary>
    private static readonly BlockedGround s_ground = BlockedGround.Load(ContentFolder.Find());

    public WorldContentTests()
    {
        // The server reads its options when it starts, hence the restart after the change.
        Options = Options with { IsPopulated = true };
        Restart();
    }

    [Fact]
    public void A_new_city_has_barbarians_mines_a_village_a_cave_and_neighbours_in_its_open_fog()
    {
        var (player, home) = EnterAndLook();
        // A square around the home, measured along the larger of the two axis distances, while the
        // nearer group below is a circle.
        var seen = Entities().FindAll(entity => Math.Max(Math.Abs(entity.X - home.X), Math.Abs(entity.Y - home.Y)) < 63_000);
        var near = seen.FindAll(entity => entity.Place.DistanceTo(home) < 15_000).ConvertAll(entity => entity.ConfigId);

        Assert.Superset(new HashSet<int> { 1001, 10_001, 20_001 }, near.ToHashSet());
        Assert.True(seen.Count(entity => entity.ConfigId == 1001) >= 12);
        // The kind of a mine is its row number divided by 10,000: 10,001 gives 1 and 50,006 gives
        // 5. Each of the five kinds must occur at least three times.
        Assert.All(Enumerable.Range(1, 5), type =>
            Assert.True(seen.Count(entity => entity.Type == KEntityTypeCollect && entity.ConfigId / 10_000 == type) >= 3));
        Assert.All([KEntityTypeBarbarianFort, KEntityTypeVillage, KEntityTypeCave], type => Assert.Contains(seen, one => one.Type == type));
        // The player's own castle is among them, so this asks for two neighbours or more.
        Assert.True(seen.Count(entity => entity.Type == KEntityTypeCastle) > 2);

        var told = player.Notices.OfType<MsgGS2CLAddSyncEntitieNotice>().SelectMany(notice => notice.SyncData).ToList();
        // An entity may be announced once only, however many notices the player gets.
        Assert.Equal(told.Count, told.DistinctBy(entity => entity.EntityId).Count());
        Assert.Equal([1u, 6, 12, 15, 21, 27, 34],
            told.First(entity => entity.EntityType == KEntityTypeBarbarians).Data.Select(part => part.Type));
        Assert.Empty(Logged);
    }

    [Fact]
    public void Everything_stands_apart_on_dry_land_and_stays_there_over_a_restart()
    {
        EnterAndLook();
        var all = Entities();

        // The last number is the player's own castle and 120 others.
        Assert.Equal([14, 15, 120, 200, 300, 121],
            new[] { KEntityTypeTemple, KEntityTypePass, KEntityTypeGuildResource, KEntityTypeCave, KEntityTypeVillage, KEntityTypeCastle }
                .Select(type => all.Count(entity => entity.Type == type)));
        // Positions are in thousandths of the unit that the ground uses, hence the division.
        // Passes are exempt from the rule.
        Assert.DoesNotContain(all, entity => entity.Type != KEntityTypePass && s_ground.Touches(new Vector2(entity.X, entity.Y) / 1000, 3));
        // Each entity is at distance 0 from itself, so a single match means that no other stands
        // closer than 4500.
        Assert.All(all, entity => Assert.Single(all, other => other.Place.DistanceTo(entity.Place) < 4500));

        Restart();
        EnterAndLook();
        Assert.Equal(all.Select(entity => (entity.Id, entity.Place)), Entities().Select(entity => (entity.Id, entity.Place)));
    }

    [Fact]
    public void Barbarians_patrol_around_their_home_unless_a_march_is_coming()
    {
        var (player, home) = EnterAndLook();
        var bands = Entities().Where(entity => entity.Type == KEntityTypeBarbarians).OrderBy(band => band.Place.DistanceTo(home)).ToList();
        // The nearest band becomes the target of a march and must stay put, while the second
        // nearest goes on patrolling and serves as the comparison.
        Server.Run(turn => turn.Save(new Entity { Type = KEntityTypeMarch, TargetId = bands[0].Id }));

        var told = new List<MsgGS2CLEntityMovePathNotice>();
        // 200 seconds in 50 steps of 4, with the notices gathered after each step.
        for (var second = 0; second < 200; second += 4)
        {
            Clock.Advance(4);
            player.Ping();
            told.AddRange(player.Notices.OfType<MsgGS2CLEntityMovePathNotice>());
        }

        // The last point of a path is its goal. A lookup gives an empty sequence for a band that
        // never moved, so the check on the first band needs no special case.
        var paths = told.ToLookup(path => (long)path.EntityId, path => path.Paths[^1]);
        Assert.Empty(paths[bands[0].Id]);
        Assert.InRange(paths[bands[1].Id].Count(), 2, 9);
        // Goals are measured from where the band stood at the start, so patrols that drifted away
        // from home would leave the range.
        Assert.All(paths[bands[1].Id], goal => Assert.InRange(bands[1].Place.DistanceTo(new MapPoint(goal.X, goal.Y)), 1400, 3000));
    }

    [Fact]
    public void What_has_expired_is_replaced_but_not_while_a_march_is_coming()
    {
        var (player, _) = EnterAndLook();
        var before = Entities().FindAll(entity => entity.Type is KEntityTypeBarbarians or KEntityTypeCollect);
        Server.Run(turn => turn.Save(new Entity { Type = KEntityTypeMarch, TargetId = before[0].Id }));

        // 90,000 seconds are 25 hours, enough for nearly all of these entities to expire.
        Gm(player, "time +90000");

        var after = Entities().FindAll(entity => entity.Type is KEntityTypeBarbarians or KEntityTypeCollect);
        var kept = after.IntersectBy(before.Select(entity => entity.Id), entity => entity.Id).ToList();
        // The targeted entity has the lowest id of its group, and the intersection keeps the order
        // of ids, so it must come first among the survivors.
        Assert.Equal(before[0].Id, kept[0].Id);

        // The neighbours are on their way to a few more.
        Assert.InRange(kept.Count, 1, 10);
        Assert.InRange(after.Count, before.Count - 15, before.Count + 15);
    }

    /// <summary>
    /// The level is added to the base of the kind: 1000 and 7 give 1007, 50,000 and 6 give 50,006.
    /// Row 0 stands for a command that must be refused and make nothing.
    /// </summary>
    [Theory]
    [InlineData("spawn barbarian 7 20 -3", 1007)]
    [InlineData("spawn gems 6", 50_006)]
    [InlineData("spawn fort 9", 0)]
    [InlineData("spawn dragon", 0)]
    public void Spawn_makes_what_the_tables_have(string command, int row)
    {
        var player = Enter();
        // New entities get higher ids, so whatever lies above this one was made by the command.
        // More than one would make SingleOrDefault throw.
        var last = Entities()[^1].Id;

        var code = player.Ask<MsgGS2CLPMCommandReply>(new MsgCL2GSPMCommandRequest { Command = command }).ErrorCode;

        Assert.Equal((row != 0, row), (code == 0, Entities().SingleOrDefault(entity => entity.Id > last)?.ConfigId ?? 0));
    }

    private List<Entity> Entities() => Server.Run(turn => turn.Db.Query<Entity>("select * from entities order by Id"));

    private (Caller Player, MapPoint Home) EnterAndLook()
    {
        var player = Enter();
        var home = player.Notice<MsgGS2CLMapDataNotice>().Castle.Position;
        player.Ask<MsgGS2CLViewMapReply>(new MsgCL2GSViewMapRequest { Position = home });
        player.Ping();
        return (player, new MapPoint(home.X, home.Y));
    }
}
