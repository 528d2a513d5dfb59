/*
 * Checks the arithmetic of the city's ground: the conversions of CityLayout between cells, keys
 * and local places, the marking and searching of cells in CityCells, the sorting of buildings into
 * waves when the age changes, and the hiding of crowded things by TerrainColliderManager. Ground
 * and At build a small city in memory, so the expected cells can be worked out by hand. A city of
 * a given side reaches below zero, which is why negative cells are ordinary here.
 */
using static Tables.EnumCityBuildingType;

namespace Client.Tests;

public class CityGroundTests : ModelTest
{
    private static CityBuildingInfo At(EnumCityBuildingType type, int x, int y) => new(0, type, isPlayer: false) { pos = (x, y) };

    private static CityCells Ground(int side, params CityBuildingInfo[] buildings)
    {
        var cells = new CityCells(new CityLayout(side), [.. Enumerable.Repeat(CityObjData.CITY_GRID_STATE_NORMAL, side * side)]);
        cells.Mark(buildings);
        return cells;
    }

    [Theory]
    [InlineData(11, -5, 5, 1, 121, 0.1f)]
    [InlineData(10, -5, 4, 0, 99, 0.15f)]
    public void Cells_keys_and_places_lead_back_to_each_other(int side, int min, int max, int firstKey, int lastKey, float farmAtZero)
    {
        var layout = new CityLayout(side);

        // Side 11 runs from -5 to 5 and has the keys 1 to 121, while side 10 runs from -5 to 4 and
        // has the keys 0 to 99. A cell outside the ground has the key -1, so a key must be checked
        // before it is used as an index.
        Assert.Equal((firstKey, lastKey, -1),
            (layout.MakeCityGridKey(min, min), layout.MakeCityGridKey(max, max), layout.MakeCityGridKey(max + 1, 0)));
        Assert.Equal(farmAtZero, layout.ConvertCityObjTileToLocal(Farm, (0, 0)).X, 4);
        foreach (var cell in Enumerable.Range(0, side * side).Select(i => (x: min + (i % side), y: min + (i / side))))
        {
            Assert.Equal(cell, layout.SplitCityGridLogicPos(layout.MakeCityGridKey(cell.x, cell.y)));
            foreach (var type in new[] { NewRoad, BuilderHut, Farm, TownCenter })
            {
                var place = layout.ConvertCityObjTileToLocal(type, cell);
                Assert.Equal(cell, layout.ConvertCityObjLocalToTile(type, place.X, place.Z));
            }
        }
    }

    [Fact]
    public void A_building_takes_its_cells_and_leaves_its_far_edges_to_walk_on()
    {
        var cells = Ground(10, At(Farm, 0, 0), At(CityWall, -2, -2));

        // The nine cells are read along x, then y. The farm covers three by three: the four cells
        // nearest its position hold 7, and those with x or y at 2 hold 8, the edge that can be
        // walked on.
        Assert.Equal([7, 7, 8, 7, 7, 8, 8, 8, 8],
            Enumerable.Range(0, 9).Select(i => cells.GridState[cells.Layout.MakeCityGridKey(i % 3, i / 3)]));
        // Of 100 cells the farm takes 9, so the wall at (-2, -2) must mark none.
        Assert.Equal(91, cells.GridState.Count(code => code == CityObjData.CITY_GRID_STATE_NORMAL));
        // The position is the lowest corner of the block. From (-2, -2) it reaches (0, 0), which
        // the farm holds; from (3, -5) it reaches x = 5, beyond the ground, and that counts as
        // used too. From (-3, -3) it ends at -1 and is free.
        Assert.True(cells.CheckGridIsUeded((-2, -2), 3));
        Assert.True(cells.CheckGridIsUeded((3, -5), 3));
        Assert.False(cells.CheckGridIsUeded((-3, -3), 3));
    }

    [Fact]
    public void A_new_building_is_offered_beside_its_kind_or_near_the_middle()
    {
        var farm = At(Farm, 0, 0);

        Assert.Equal((-4, 6), Ground(20, farm).GetBuildLogicPos(farm, 3));
        Assert.Equal((-1, 3), Ground(20, farm).GetBuildLogicPos(farm, 1));
        Assert.Equal((-3, -3), Ground(6, farm).GetBuildLogicPos(farm, 3));
        Assert.Equal((-1, 1), Ground(20).GetBuildLogicPos(null, 3));
        // The answer is the town centre's own cell, so a position that is given back does not show
        // by itself that there is room.
        Assert.Equal((-3, -3), Ground(6, At(TownCenter, -3, -3)).GetBuildLogicPos(farm, 3));
    }

    [Fact]
    public void The_waves_of_an_age_leave_no_building_out()
    {
        CityBuildingInfo[] buildings =
            [At(Farm, 40, 0), At(Stable, 3, 4), At(Farm, 1, 1), At(TownCenter, 0, 0), At(tree, 1, 0), At(CityWall, 0, 0)];

        var waves = AgeShow.GetSortBuildingInfoByDis(buildings, (0, 0), [5, 10, 16]);

        // The stable at (3, 4) is exactly 5 away and falls in the second wave. The farm at 40 lies
        // beyond the last limit of 16 and still joins the last wave. The town centre, the tree and
        // the wall are in none.
        Assert.Equal([[buildings[2]], [buildings[1]], [buildings[0]]], waves);
    }

    [Theory]
    [InlineData(0, "101 98 97 96 95")]
    [InlineData(1, "101 98 95")]
    [InlineData(2, "101")]
    public void From_afar_things_give_way_to_more_important_ones(int level, string shown)
    {
        var city = new SceneObject("city") { Angles = new Vector3(0, -45, 0) }.Add<TerrainColliderManager>();
        city.SetSize(4, 4);
        foreach (var (priority, x) in new[] { (97, 0.3f), (101, 9), (98, 0), (96, 3), (95, -1) })
        {
            var thing = new SceneObject("thing", city.Object) { LocalPosition = new Vector3(x, 0, x / 2) };
            city.Add(thing.Add(new TerrainCollider { m_priority = priority, size = new Vector2(0.25f) }));
        }

        city.SetScale(2, level);
        Step();

        // The list comes back by falling priority, although the things were added in another
        // order. At level 1 the 97 close beside 98 is hidden while 95 stays, so rank alone does
        // not decide.
        Assert.Equal(shown,
            string.Join(' ', city.GetListTileCollideItem().Where(item => item.Object.Active).Select(item => item.m_priority)));
    }
}
