/*
 * Checks the search for ways on the real map from the content folder. One test joins random places
 * within a province, the other tries each pass closed and open. The last argument of Find says
 * which gates are open, and Find gives null when there is no way. AssertOnLand then walks along
 * each way found.
 */
using System.Numerics;

namespace Server.Tests;

public sealed class WayTests
{
    private const float CityRadius = 6;

    private static readonly Land s_land = new(ContentFolder.Find());

    [Fact]
    public void Ways_join_all_free_land_of_a_province_keep_to_dry_land_and_bend_only_where_they_must()
    {
        var (search, dice, detours) = (new WaySearch(s_land.Ways), new Random(1), 0);
        for (var found = 0; found < 300;)
        {
            // Pairs in different provinces are skipped without being counted, since with all gates
            // closed there need be no way between them.
            var (from, to) = (Anywhere(dice), Anywhere(dice));
            if (s_land.ProvinceAt(from) != s_land.ProvinceAt(to))
                continue;

            found++;
            var way = search.Find(Land.UnitsOf(from), Land.UnitsOf(to), _ => false);
            Assert.NotNull(way);
            // Two points are a straight line, so any more mean a bend. The range at the end
            // demands both kinds.
            detours += way.Count > 2 ? 1 : 0;
            AssertOnLand(way);
            Assert.InRange(way.Count, 2, 16);
        }

        Assert.InRange(detours, 30, 290);
    }

    [Fact]
    public void Each_pass_lets_through_only_while_it_is_open_and_can_be_reached_from_both_sides()
    {
        var search = new WaySearch(s_land.Ways);
        Assert.Equal(15, s_land.Ways.Gates.Length);
        foreach (var gate in s_land.Ways.Gates)
        {
            // The shift of 25 units to the side keeps both places off the axis of the gate.
            var (one, other) =
                (gate.Middle + (gate.Through * 40) + (gate.Across * 25), gate.Middle - (gate.Through * 40) + (gate.Across * 25));
            Assert.Null(search.Find(one, other, _ => false));
            Assert.Null(search.Find(gate.Middle + (gate.Through * 9), gate.Middle - (gate.Through * 9), _ => false));
            // The middle of a closed gate can still be reached, so it can be attacked.
            Assert.All([one, other], side => Assert.NotNull(search.Find(side, gate.Middle, _ => false)));
            AssertOnLand(search.Find(one, other, each => each == gate)!);
        }
    }

    /// <summary>
    /// Tries again until the place is free for a whole city.
    /// </summary>
    private static MapPoint Anywhere(Random dice) =>
        new MapPoint(dice.Next(7_200_000), dice.Next(7_200_000)) is var place && s_land.IsFree(place, CityRadius) ? place : Anywhere(dice);

    private static void AssertOnLand(List<Vector2> way)
    {
        foreach (var (from, to) in way.Zip(way.Skip(1)))
        {
            // One more than the whole units keeps the steps under one unit: 2.5 units give 3 steps
            // of 0.83.
            var steps = (int)Vector2.Distance(from, to) + 1;
            var places = Enumerable.Range(0, steps).Select(step => Vector2.Lerp(from, to, (step + 0.37f) / steps) * 1000);
            Assert.DoesNotContain(places, place => !s_land.IsDry(new MapPoint((long)place.X, (long)place.Y), 0));
        }
    }
}
