/*
 * Checks the fields and tracks that the terrain manager draws around cities and mines. The tests
 * add and remove places, let time pass and compare the vertices of the meshes named "countryside".
 * Layout work goes on beside the frames, so Pass lets it catch up before each step. Many tests
 * come back to an earlier state and expect the very same vertices, which shows that the result
 * depends on the places that stand and not on the way there.
 */
namespace Client.Tests;

public sealed class CountrysideTests : ClientTest
{
    private const float X = 1467, Z = 1575;

    private readonly TerrainManager _terrain;

    public CountrysideTests()
    {
        Boot();
        _terrain = TerrainManager.Instance!;
        WorldCamera.At(X, Z, 980);
        // Opens the fog everywhere, so that a test closes just the tile it needs.
        FogOfWar.InitFogOfWar(FogSystemMediator.TilesInRow, Enumerable.Repeat(byte.MaxValue, 20_000).ToArray());
        _terrain.LoadWorld(() => { });
        StepUntil(() => Scene.FindComponent<TileGround>() != null);
    }

    /// <summary>
    /// Gathers the vertices anew at each access and copies them, so a list kept from before does
    /// not change with the meshes.
    /// </summary>
    private static List<Vertex> Drawn => [.. Scene.FindComponents<MeshRenderer>()
        .Where(each => each.Mesh?.Name == "countryside").SelectMany(each => each.Mesh!.Vertices.ToArray())];

    [Fact]
    public void Nothing_on_the_ground_tells_of_a_city_under_fog_until_that_opens()
    {
        var hidden = new Vector2(X + 30, Z);
        var tile = PosHelper.WorldPosToTile(hidden.X, hidden.Y);
        _terrain.AddCity("1", X, Z, 8);
        _terrain.AddCity("2", X - 20, Z + 30, 8);
        Pass(3);
        var before = Drawn;
        Assert.NotEmpty(before);

        FogOfWar.CloseFog(tile.x, tile.y);
        _terrain.AddCity("3", hidden.X, hidden.Y, 8);
        Pass(3);
        // Compares the order as well, as nothing should have been drawn anew. Later checks use
        // sets, because a new layout may order its vertices differently.
        Assert.Equal(before, Drawn);

        FogOfWar.OpenFog(tile.x, tile.y);
        Pass(3);
        Assert.True(IsWorked(hidden, 8));

        FogOfWar.CloseFog(tile.x, tile.y);
        Pass(3);
        Assert.Equal(before.ToHashSet(), Drawn.ToHashSet());
    }

    [Fact]
    public void The_track_to_a_mine_grows_over_once_that_has_gone()
    {
        // The second point lies about 2.7 from the mine on the side of the city, where the track
        // runs.
        var (mine, beside) = (new Vector2(X + 12, Z - 6), new Vector2(X + 9.5f, Z - 5));
        _terrain.AddCity("1", X, Z, 8);
        _terrain.AddCity("2", mine.X, mine.Y, 8, isCity: false);
        Pass(3);
        Assert.True(IsWorked(beside, 1.5f));

        _terrain.RemoveCity("2");
        Pass(10);
        // Ten seconds after the mine has gone, its track is still there.
        Assert.True(IsWorked(beside, 1.5f));

        Pass(100);
        Assert.False(IsWorked(beside, 1));
    }

    /// <summary>From afar the view holds no mines, and after a lost link everything comes anew.</summary>
    [Fact]
    public void The_track_round_a_mine_stays_as_it_is_while_the_view_leaves_that_out_for_a_moment()
    {
        _terrain.AddCity("1", X, Z, 8);
        _terrain.AddCity("2", X, Z + 16, 8);
        Pass(3);
        var straight = Drawn.ToHashSet();

        _terrain.AddCity("3", X, Z + 8, 8, isCity: false);
        Pass(3);
        var bent = Drawn.ToHashSet();
        // Part of the straight track has gone, so the mine halfway between the cities did move it.
        Assert.False(straight.IsSubsetOf(bent));

        _terrain.RemoveCity("3");
        Pass(3);
        // The first argument is the larger set: every position of the bent track must still be
        // drawn. Only positions count, since other values of a vertex may change meanwhile.
        Assert.Subset(Drawn.Select(each => each.Position).ToHashSet(), bent.Select(each => each.Position).ToHashSet());

        _terrain.AddCity("3", X, Z + 8, 8, isCity: false);
        Pass(3);
        Assert.Equal(bent, Drawn.ToHashSet());

        _terrain.RemoveCity("3");
        Pass(100);
        // Once the mine has been away for long, the track is as if it had never been there.
        Assert.Equal(straight, Drawn.ToHashSet());
    }

    [Fact]
    public void What_comes_and_goes_in_one_frame_changes_nothing()
    {
        _terrain.AddCity("1", X, Z, 8);
        _terrain.AddCity("2", X - 20, Z + 30, 8);
        Pass(3);
        var before = Drawn;
        Assert.NotEmpty(before);

        // No frame passes between these calls. City 1 gives its place to 3 and then to 5, city 4
        // comes and goes, and so the same two places are taken at the end.
        _terrain.RemoveCity("1");
        _terrain.AddCity("3", X, Z, 8);
        _terrain.AddCity("4", X + 30, Z, 8);
        _terrain.RemoveCity("4");
        _terrain.AddCity("5", X, Z, 8);
        _terrain.RemoveCity("3");
        Pass(3);
        Assert.Equal(before.ToHashSet(), Drawn.ToHashSet());

        // The longer wait would bring out a leftover that changes only with time.
        Pass(100);
        Assert.Equal(before.ToHashSet(), Drawn.ToHashSet());
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(17, true)]
    [InlineData(54, true)]
    public void However_cities_and_mines_come_and_go_while_the_worker_lays_out_the_land_ends_alike(int seed, bool isWorkerInStep)
    {
        var luck = new Random(seed);
        // Repeated places are dropped, so two indices cannot stand on one spot. The fixed seed
        // makes each run the same.
        var places = Enumerable.Range(0, 60).Select(_ => new Vector2(X + luck.Next(-80, 80), Z + luck.Next(-80, 80))).Distinct().ToArray();
        var standing = new HashSet<int>();
        for (var frame = 0; frame < 2000; frame++)
        {
            var index = luck.Next(places.Length);
            // A free place is built on two times in three. Add fails on a place that is taken, so
            // the else branch removes it whatever the number drawn.
            if (luck.Next(3) > 0 && standing.Add(index))
                Build(index);
            else if (standing.Remove(index))
                _terrain.RemoveCity($"{index}");
            // Without this the frames run ahead, and changes arrive while an earlier layout is
            // still being worked out.
            if (isWorkerInStep)
                Clock.Settle();
            Step();
        }

        // Gives the tracks of removed mines time to grow over, so that only the standing places
        // count.
        Pass(100);
        var before = Drawn;
        Assert.NotEmpty(before);

        _terrain.ClearCiity();
        Pass(3);
        Assert.Empty(Drawn);

        // Builds the same places in one go, in another order than before, and has to end with the
        // same land.
        foreach (var index in standing)
            Build(index);
        Pass(8);
        Assert.Equal(before.ToHashSet(), Drawn.ToHashSet());

        void Build(int index) => _terrain.AddCity($"{index}", places[index].X, places[index].Y, 8, isCity: index % 2 == 0);
    }

    [Fact]
    public void While_an_expedition_shows_its_own_land_fields_still_get_the_look_of_their_province()
    {
        const float SnowX = 4300, SnowZ = 6300;
        _terrain.AddCity("1", SnowX, SnowZ, 8);
        Pass(3);
        var before = Drawn;
        Assert.NotEmpty(before);

        _terrain.ClearCiity();
        Pass(3);
        // Drops the map's tile data before the city returns. The vertices are compared whole, so
        // the look has to be found without that data.
        _terrain.ClearMapTileBrief();
        _terrain.AddCity("1", SnowX, SnowZ, 8);
        Pass(3);
        Assert.Equal(before.ToHashSet(), Drawn.ToHashSet());
    }

    [Fact]
    public void Fields_and_tracks_keep_off_water_ridges_and_buildings()
    {
        var ground = BlockedGround.Load(ContentFolder.Find());
        var luck = new Random(7);
        var places = new List<Vector2>();
        // Draws until 40 places fit: more than 3 from blocked ground and more than 9 from each
        // other.
        while (places.Count < 40)
        {
            var place = new Vector2(X, Z) + new Vector2(luck.Next(-150, 150), luck.Next(-150, 150));
            if (!ground.Touches(place, 3) && places.TrueForAll(other => Vector2.Distance(other, place) > 9))
                places.Add(place);
        }

        foreach (var (index, place) in places.Index())
            _terrain.AddCity($"{index}", place.X, place.Y, 8, isCity: index % 3 == 0);
        Pass(8);

        // Only vertices at height 0 are checked; anything that rises above the ground is left out.
        var flat = Drawn.Where(each => each.Position.Y == 0).Select(each => each.Position.XZ()).ToList();
        // The lower bound keeps the two checks below from passing on an empty list.
        Assert.InRange(flat.Count, 1000, 40_000);
        Assert.DoesNotContain(flat, point => ground.Touches(point, 0));
        Assert.DoesNotContain(flat, point => places.Exists(place => Vector2.Distance(place, point) < 0.6f));
    }

    /// <summary>
    /// A vertex with an alpha of 0 does not count, so a track that has faded out is not seen as
    /// worked land.
    /// </summary>
    private static bool IsWorked(Vector2 place, float distance) =>
        Drawn.Exists(each => each.Color.A > 0 && Vector2.Distance(each.Position.XZ(), place) < distance);

    private void Pass(int seconds)
    {
        // Steps 60 frames for each second and settles the clock before each, so the layout work
        // keeps up with the frames.
        for (var frames = 60 * seconds; frames > 0; frames--)
        {
            Clock.Settle();
            Step();
        }
    }
}
