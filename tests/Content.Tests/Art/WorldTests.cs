/*
 * Builds the world from the checkout's own plan and tests the result: whether neighbouring tiles
 * fit, provinces are named and kept apart, and the distant map keeps its fixed points. The plan
 * and its mask of blocked ground are built once and shared by the tests, while the constructor
 * reads the encoded tiles anew for each test case. Flood, IsWalkable and NearFreeGround together
 * answer which provinces can be reached on foot.
 */
using Tables;

namespace Content.Tests;

/// <summary>Reads what the maker writes with the game's own readers.</summary>
public sealed class WorldTests
{
    /// <summary>
    /// Must stay above s_ground, whose initializer reads it: static fields are set in the order
    /// they are written.
    /// </summary>
    private static readonly WorldPlan s_plan = new(Workspace.Find());
    private static readonly BlockedGround s_ground = new(WorldMaker.MaskOf(s_plan));
    private readonly MapTiles _tiles = new();

    public WorldTests() => _tiles.Read(MapFile.WorldTiles, WorldMaker.TilesOf(s_plan));

    [Fact]
    public void Neighbours_meet_with_the_same_land_all_along_their_side()
    {
        var along = new[] { -60f, -9, 0, 9, 60 };
        foreach (var tile in Spot.Square(WorldPlan.Side))
        {
            foreach (var step in Spot.Sides[1..3].Where(step => (tile + step).IsWithin(WorldPlan.Side)))
            {
                // Swapping X and Y turns the step across the border into the direction along it,
                // so (1, 0) gives (0, 1).
                foreach (var offset in along.Select(distance => new Spot(step.Y, step.X).Point * distance))
                {
                    // Both reads mean one point of the border, half a tile out from this tile's
                    // middle and half a tile back from the neighbour's.
                    var (here, there) = (s_plan[tile].At(offset + (step.Point * TileShape.Half)),
                        s_plan[tile + step].At(offset - (step.Point * TileShape.Half)));
                    Assert.True(Math.Abs(here.Shore - there.Shore) + Math.Abs(here.Ridge - there.Ridge) < 0.1f,
                        $"{tile} and its neighbour {step}");
                }
            }
        }
    }

    /// <summary>Passed over, it would give another kingdom to saved games.</summary>
    [Theory]
    [InlineData("[open]\nforest weight=5\nfroest weight=5", 3)]
    [InlineData("[opne]\nforest weight=5", 2)]
    public void A_slip_in_the_recipe_of_the_world_is_refused(string recipe, int line) => Assert.StartsWith($"world.txt({line})",
        Assert.Throws<ContentException>(() => new WorldPlan(RecipeLine.Parse("world.txt", recipe), s_plan.Shapes)).Message);

    [Fact]
    public void Each_of_the_ten_provinces_bears_its_own_name_once()
    {
        var labels = _tiles.ProvinceLabels().Select(label => (Zone: _tiles.ZoneAt(label.m_pos.X, label.m_pos.Z), label.m_province_name));

        // Sorted by zone, zone 1 must bear "300200" and zone 10 "300209"; a label missing or given
        // twice breaks the equality.
        Assert.Equal(Enumerable.Range(1, 10).Select(zone => (zone, $"{300_199 + zone}")), labels.Order());
        Assert.Equal((3, 1), (_tiles.ZoneLevelAt(3600, 3600), _tiles.ZoneLevelAt(900, 900)));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 10)]
    public void Only_the_passes_lead_from_one_province_into_another(bool arePassesOpen, int provincesReached)
    {
        // The cells of a pass are 6 by 6, starting at cell 12 of its tile of 30, so pass (2, 3)
        // covers x 72 to 77 and y 102 to 107.
        var gates = s_plan.Passes.SelectMany(pass => Spot.Square(6).Select(cell => cell + new Spot((pass.X * 30) + 12, (pass.Y * 30) + 12)))
            .ToHashSet();
        var hearts = Enumerable.Range(0, 10).Select(s_plan.HeartOf).Select(NearFreeGround).ToList();

        Assert.Equal(15, s_plan.Passes.Distinct().Count());
        // With closed passes each heart is flooded from and may reach only itself. With open ones
        // a single flood that reaches all ten is enough.
        foreach (var heart in hearts.Take(arePassesOpen ? 1 : 10))
        {
            var reached = Flood(heart, cell => IsWalkable(cell) && (arePassesOpen || !gates.Contains(cell)));
            Assert.Equal(provincesReached, hearts.Count(reached.Contains));
        }
    }

    [Fact]
    public void From_afar_passes_and_the_kingdoms_edge_are_drawn_where_they_are()
    {
        var (hand, last) = (new FreeHand(s_plan), ChartField.Side - 1);
        var fixedPoints = s_plan.Passes.Select(pass => ((pass.X * ChartField.InTile) + 10, (pass.Y * ChartField.InTile) + 10))
            .Concat(Enumerable.Range(0, last).SelectMany(along => new[] { (0, along), (last, along), (along, 0), (along, last) }));

        Assert.All(fixedPoints, point => Assert.Equal(point, hand.DrawnAt(point.Item1, point.Item2)));
        // Without this, a hand that moved no point at all would pass too.
        Assert.NotEqual((405, 305), hand.DrawnAt(405, 305));
    }

    private static Spot NearFreeGround(Spot tile) => new((tile.X * 30) + 1, (tile.Y * 30) + 1);

    /// <summary>Armies ford rivers.</summary>
    private static bool IsWalkable(Spot cell) =>
        cell.IsWithin(BlockedGround.Side)
            && (!s_ground.IsBlocked(cell.X, cell.Y) || s_plan[new Spot(cell.X / 30, cell.Y / 30)].Shape.Name.StartsWith("river"));

    /// <summary>
    /// The start is taken without asking isOpen, which has to refuse cells outside the map, or the
    /// search would not end.
    /// </summary>
    private static HashSet<Spot> Flood(Spot start, Func<Spot, bool> isOpen)
    {
        var (reached, front) = (new HashSet<Spot> { start }, new Queue<Spot>([start]));
        while (front.TryDequeue(out var cell))
        {
            foreach (var step in Spot.Sides)
            {
                // Add is true only the first time, so a cell enters the queue once.
                if (isOpen(cell + step) && reached.Add(cell + step))
                    front.Enqueue(cell + step);
            }
        }

        return reached;
    }
}
