/*
 * Checks the ground, scenery and blocked areas that the terrain code puts into the scene, and the
 * shared entries of GPUInstancingManager. The constructor loads the world at (1530, 1530) and
 * waits until ground lies there; most tests then move the camera, give the loading some frames and
 * count what is active. Grounds and Scenery search the scene anew at each use, so a count or place
 * needed for comparison has to be saved before the camera moves.
 */
namespace Client.Tests;

public sealed class TerrainTests : ClientTest
{
    private const float X = 1530, Z = 1530;

    private readonly TerrainManager _terrain;
    private readonly WorldMainCamera _camera;

    public TerrainTests()
    {
        Boot();
        (_terrain, _camera) = (TerrainManager.Instance!, WorldCamera.At(X, Z, 980));
        _terrain.LoadWorld(() => { });
        StepUntil(() => Grounds.Count > 0);
        // The first ground is not yet the finished view; four more frames let the tiles replace
        // the bare planes.
        Step(4);
    }

    private static List<TileGround> Grounds => Scene.FindComponents<TileGround>(activeOnly: true);

    /// <summary>
    /// Flattens the fields into single sprites with their places, so that a test can measure
    /// distances without knowing which field holds a sprite.
    /// </summary>
    private static List<(Sprite Sprite, Vector3 Place)> Scenery =>
        [.. Scene.FindComponents<SpriteField>(activeOnly: true).SelectMany(each => each.Sprites)];

    /// <summary>
    /// Undergrowth is whatever bears none of these four words in its name, so a new kind of tall
    /// scenery needs its word here, or it counts as undergrowth.
    /// </summary>
    private static bool IsUndergrowth(Sprite sprite) => !Array.Exists(["mountain", "hill", "grove", "tree"], sprite.Name.Contains);

    [Fact]
    public void At_every_zoom_and_after_every_jump_ground_lies_under_the_whole_screen_once()
    {
        // The order matters, for what one view leaves behind can spoil the next: from 72750 the
        // camera drops straight to 150.
        foreach (var (x, dxf) in new[] { (X, 150f), (2519, 2990), (2521, 3010), (2610, 7990), (3000, 19990), (3600, 44990), (3600, 72750),
            (X, 150), (3600, 9000) })
        {
            WorldCamera.At(x, 3600, dxf);
            Step(4);

            // The four corners, one pixel inside a screen of 1440 by 810, and its centre.
            foreach (var screen in new Vector2[] { new(1, 1), new(1439, 1), new(1, 809), new(1439, 809), new(720, 405) })
            {
                // The small shift moves a point off a seam, where two neighbours could both
                // contain it.
                var point = _camera.GetTouchTerrainPos(_camera.GetCamera(), screen.X, screen.Y) + new Vector3(0.01f, 0, 0.01f);
                var beneath = Grounds.Count(ground => new Bounds(ground.Object.Position, new(ground.side)).Contains(point));
                // None beneath is a hole, two or more are an overlap.
                Assert.True(beneath == 1, $"{beneath} pieces lie at {screen} with the zoom {dxf}");
            }
        }
    }

    [Fact]
    public void Where_a_flight_ends_the_land_is_there()
    {
        var end = new Vector3(X + 3010, 0, Z + 2010);
        _camera.ViewTerrainPos(end.X, end.Z, 500);
        // No further frame is granted after the flight, so the ground at its end must be there by
        // the time the camera stops.
        StepUntil(() => !_camera.isMovingToPos);

        Assert.Contains(Grounds, ground => new Bounds(ground.Object.Position, new(ground.side)).Contains(end));
    }

    [Theory]
    [InlineData(980)]
    [InlineData(5000)]
    [InlineData(72750)]
    public void Bare_ground_shows_only_until_the_tiles_stand(float dxf)
    {
        static bool IsBare() => Scene.FindComponents<MeshRenderer>(activeOnly: true)
            .Exists(each => each.Object.Name.StartsWith("TiledPlane", StringComparison.Ordinal));

        WorldCamera.At(3600, 3600, dxf);
        Step();
        // After one frame the plain planes still show; the next four must bring the tiles and take
        // the planes away.
        Assert.True(IsBare());

        Step(4);
        Assert.False(IsBare());
    }

    [Fact]
    public void A_long_journey_leaves_nothing_behind()
    {
        var (grounds, scenery) = (Grounds.Count, Scenery.Select(each => each.Place).ToHashSet());

        // One frame at each stop cuts the loading short before the camera goes on. The last stop,
        // with a step of 0, is the start again, so the same pieces must stand there.
        foreach (var (step, dxf) in new[] { (40, 980f), (200, 980), (700, 5000), (300, 30000), (100, 980), (0, 980) })
        {
            WorldCamera.At(X + step, Z + step, dxf);
            Step();
        }

        Step(4);
        // The set drops double places, so equal counts also show that no two sprites share one.
        Assert.Equal((grounds, scenery.Count), (Grounds.Count, Scenery.Count));
        Assert.True(scenery.SetEquals(Scenery.Select(each => each.Place)));
    }

    [Theory]
    [InlineData(250, 0.35f)]
    [InlineData(980, 1)]
    public void What_grows_shrinks_as_the_camera_comes_down_and_mountains_stay(float dxf, float size)
    {
        WorldCamera.At(2400, 1440, dxf);
        Step(4);

        Assert.Equal((1, size, size), (SizeOf("mountain"), SizeOf("grove"), SizeOf("drift")));

        // Min throws if no field holds the kind, so a view without it fails instead of passing
        // unnoticed.
        static float SizeOf(string kind) => MathF.Round(Scene.FindComponents<SpriteField>(activeOnly: true)
            .Where(field => field.Sprites.Any(each => each.Sprite.Name.Contains(kind))).Min(field => field.Object.WorldScale.X), 2);
    }

    [Theory]
    [InlineData(980)]
    [InlineData(5000)]
    public void A_city_clears_its_groves_now_and_whenever_they_come_into_view_again(float dxf)
    {
        // The grove nearest to the start is chosen from the constructor's view, before the zoom
        // changes the scenery.
        var grove = Scenery.Where(each => each.Sprite.Name.Contains("grove"))
            .MinBy(each => Vector3.Distance(each.Place, new(X, 0, Z))).Place;
        int Within(float radius) => Scenery.Count(each => !IsUndergrowth(each.Sprite) && Vector3.Distance(each.Place, grove) <= radius);
        WorldCamera.At(X, Z, dxf);
        Step(4);
        // Without a grove here the zero below would prove nothing.
        Assert.NotEqual(0, Within(8));

        _terrain.AddCity("7", grove.X, grove.Z, 8);
        // No frame passes after AddCity: the groves in view go at once.
        Assert.Equal(0, Within(8));

        // The camera goes 2000 away and back, so the groves come into view anew and the city must
        // still be heeded. The wider count then shows that the clearing does not empty the land as
        // far as 16.
        WorldCamera.At(X + 2000, Z, dxf);
        Step(4);
        WorldCamera.At(X, Z, dxf);
        Step(4);
        Assert.Equal((0, true), (Within(8), Within(16) > 0));
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 5)]
    public void Undergrowth_gives_way_only_to_what_stands_on_it_and_to_a_citys_own_woods(bool isCity, float cleared)
    {
        var plant = Scenery.Where(each => IsUndergrowth(each.Sprite)).MinBy(each => Vector3.Distance(each.Place, new(X, 0, Z))).Place;
        int Within(float radius) => Scenery.Count(each => IsUndergrowth(each.Sprite) && Vector3.Distance(each.Place, plant) <= radius);
        var around = Within(8);

        _terrain.AddCity("7", plant.X, plant.Z, 8, isCity);
        // The radius given is 8 in both cases, but undergrowth has to vanish within 2, or within 5
        // for a city. Whole division sets what must stay: of 10 plants more than 3, thus at least
        // 4.
        Assert.Equal((0, true), (Within(cleared), Within(8) > around / 3));
    }

    [Theory]
    [InlineData(4100, 600, "steppe")]
    [InlineData(4300, 6300, "snow")]
    public void Scenery_has_the_look_of_its_province(float x, float z, string country)
    {
        WorldCamera.At(x, z, 980);
        Step(4);

        Assert.All(Scenery, each => Assert.Contains(country, each.Sprite.Name));
        // Assert.All accepts an empty list, so this is what demands that there is scenery.
        Assert.NotEmpty(Scenery);
    }

    [Fact]
    public void Copies_of_one_mesh_share_an_entry_until_the_last_is_released()
    {
        var (manager, group) = (GPUInstancingManager.Instance!, new SceneObject("PF_Group_Gate_1"));
        // The second cube is inactive and must not be drawn: two instances give 2 copies, not 4.
        foreach (var isShown in (bool[])[true, false])
        {
            var part = Primitives.CreateCube();
            part.SetParent(group);
            part.LocalPosition = new Vector3(10, 0, 0);
            part.SetActive(isShown);
        }

        var first = manager.CreateDrawInstanced(group, Vector3.Zero, Vector3.Zero, Vector3.One);
        var second = manager.CreateDrawInstanced(group, new Vector3(100, 0, 100), new Vector3(0, 90, 0), Vector3.One);
        Assert.Equal(2, Assert.Single(manager.Drawn).Copies.Length);

        manager.ReleaseDrawInstanced(first);
        // Releasing the first twice must not take the other copy with it.
        manager.ReleaseDrawInstanced(first);
        // The part keeps its offset of 10 along x in spite of the turn by 90 degrees: 100 + 10 =
        // 110.
        Assert.Equal(new Vector3(110, 0, 100), Assert.Single(Assert.Single(manager.Drawn).Copies).Translation);

        manager.ReleaseDrawInstanced(second);
        Assert.Empty(manager.Drawn);
    }

    [Fact]
    public void A_block_without_building_covers_just_the_blocked_cells_of_its_place()
    {
        var ground = BlockedGround.Load(ContentFolder.Find());
        var area = Assets.Instantiate("map_world_1_NoBuilding_5_3_NavMesh");
        Step(2);

        // A covered cell is a quad of four vertices; its first corner in world units, divided by
        // the cell width, gives the cell. The 5 and 3 in the name lead to x from 300 to 359 and y
        // from 180 to 239, as a block is 60 cells wide.
        var covered = area.Get<MeshRenderer>()!.Mesh!.Vertices.ToArray().Chunk(4)
            .Select(quad => area.TransformPoint(quad[0].Position) / BlockedGround.CellWidth).Select(cell => ((int)cell.X, (int)cell.Z));
        var blocked = from y in Enumerable.Range(180, 60) from x in Enumerable.Range(300, 60) where ground.IsBlocked(x, y) select (x, y);
        Assert.NotEmpty(blocked);
        // Both sides have to agree in order too: row by row in y, and along x within a row.
        Assert.Equal(blocked, covered);
    }
}
