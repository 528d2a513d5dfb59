/*
 * Checks which object holds a cell of the territory grid, who inherits it and what a view of the
 * grid contains, along with the geometry helpers of TerritoryProxy. Claim puts a batch of sources
 * into the grid and returns the alliances it touched, Holder reads back who has a cell, and View
 * collects the cells of one state. The grid asks the constructor's callback whether an object
 * still exists, so a test makes one vanish by adding its id to _vanished.
 */
using Protomsg;
using static Client.TerritoryState;

namespace Client.Tests;

public class TerritoryGridTests
{
    private const long Ours = 5_000_000_001;
    private const long Theirs = 7;

    private readonly HashSet<long> _vanished = [];
    private readonly TerritoryGrid _grid;

    public TerritoryGridTests() => _grid = new TerritoryGrid(id => !_vanished.Contains(id));

    [Theory]
    [InlineData(Active, Ours, false, 1, 2)]
    [InlineData(InValid, Ours, false, 1, 2)]
    [InlineData(PreBuild, Ours, false, 2, 2)]
    [InlineData(Active, Theirs, false, 1, 0)]
    [InlineData(PreBuild, Theirs, false, 1, 0)]
    [InlineData(Active, Theirs, true, 2, 2)]
    public void A_second_claim_takes_the_cell_waits_or_is_dropped(TerritoryState first, long alliance, bool isHoly, long holder, long heir)
    {
        var second = Source(2, alliance);
        second.isStaticObject = isHoly;

        // Both want cell (10, 10). An own second claim waits behind a standing building but
        // replaces one that is only planned; a foreign claim is dropped, unless it is a holy land,
        // which takes the cell.
        Claim(Source(1, Ours, first), second);
        Assert.Equal(holder, Holder());

        // Removing the first shows what became of the second: an heir of 2 had waited or already
        // held the cell, and 0 means that it was dropped.
        _grid.Remove([1]);
        Assert.Equal(heir, Holder());
    }

    [Fact]
    public void A_cell_goes_to_the_oldest_that_waits_and_is_still_there_in_that_ones_state()
    {
        var late = Source(2, Ours, created: 300);
        // By age the waiting objects are 4 (100), 3 (200), 5 (250) and 2 (300), which is not the
        // order in which they claim. As 4 has vanished by the time the cell is free, 3 gets it.
        Claim(Source(1, Ours), late, Source(3, Ours, InValid, created: 200), Source(4, Ours, created: 100), Source(5, Ours, created: 250));
        Claim(Source(5, Ours, created: 250));
        _vanished.Add(4);

        _grid.Remove([1]);
        Assert.Equal((3, InValid), (Holder(), _grid.CellAt(10, 10)!.territoryState));

        // It has claimed twice, and must not wait twice.
        _grid.Remove([5, 3]);
        Assert.Equal(2, Holder());

        _grid.Remove([2]);
        Assert.Null(_grid.AnyCellOf(Ours));
    }

    [Fact]
    public void Cells_that_an_object_gives_up_are_free_for_another_of_the_same_batch()
    {
        Claim(Source(1, Ours, cells: [(10, 10), (11, 10), (12, 10)]));

        // Object 2 comes first in the batch and wants column 10, which object 1 gives up only by
        // its new list. So cells must be given up before new ones are claimed. The positions (-1,
        // 0) and (1200, 5) lie outside the world and are skipped.
        var touched = Claim(Source(2, Theirs), Source(1, Ours, InValid, cells: [(11, 10), (-1, 0), (1200, 5)]));

        Assert.Equal([2, 1, 0], new[] { 10, 11, 12 }.Select(column => Holder(column)));
        Assert.Equal([Theirs, Ours], touched.Order());
        // Object 1 is now InValid, so a view of Active cells lists only the other alliance. An
        // entry without buildings is tolerated and filtered out here.
        Assert.Equal([Theirs], View(Active).guild_to_build_dic.Where(entry => entry.Value.Count > 0).Select(entry => entry.Key));
    }

    [Fact]
    public void Whoever_loses_cells_to_a_holy_land_is_redrawn_too()
    {
        Claim(Source(1, Ours));
        var temple = Source(9, -9);
        temple.isStaticObject = true;

        Assert.Equal([-9, Ours], Claim(temple).Order());
        // The temple's source is neither under construction nor inactive, yet its cell is shown as
        // PreBuild.
        Assert.Equal(PreBuild, _grid.CellAt(10, 10)!.territoryState);
    }

    [Fact]
    public void A_view_gathers_an_objects_cells_across_blocks_for_the_alliances_asked()
    {
        // Size 4 reaches two cells to each side, so this covers columns and rows 298 to 302, which
        // is 25 cells lying over four blocks.
        Claim(Source(1, Ours, cells: TerritoryProxy.GenerateTerritoryTilePos(300, 300, 4)), Source(2, Theirs));

        var view = View(Active, [Ours]);

        Assert.Equal(4, Assert.Single(view.guild_to_build_dic).Value.Count);
        var cells = Assert.Single(view.build_to_item_dic).Value;
        // A cell is 6 units wide: the first starts at 298 * 6 = 1788, and the last ends at 303 * 6
        // = 1818.
        Assert.Equal((25, 1788, 1818), (cells.Count, cells.Min(cell => cell.startPosX), cells.Max(cell => cell.endPosY)));
    }

    /// <summary>
    /// Half the size, rounded down, is the reach to each side. Size 3 in column 0 keeps 2 columns
    /// of 3 rows, size 5 in the last corner keeps 3 by 3, and size 0 has no cells at all.
    /// </summary>
    [Theory]
    [InlineData(0, 10, 3, 6)]
    [InlineData(1199, 1199, 5, 9)]
    [InlineData(50, 50, 0, 0)]
    public void A_square_is_cut_at_the_edge_of_the_world(int column, int row, int size, int cells) =>
        Assert.Equal(cells, TerritoryProxy.GenerateTerritoryTilePos(column, row, size).Count);

    // The one blocked cell, (61, 0), spans x from 366 to 372 and z from 0 to 6.
    [Theory]
    [InlineData(369, 3, 1, true)]
    [InlineData(375, 10, 5.1f, true)]
    [InlineData(375, 10, 4.9f, false)]
    [InlineData(0.5f, 100, 0, true)]
    [InlineData(7200, 100, 0, true)]
    public void A_circle_is_blocked_by_the_mask_or_the_kingdoms_edge(float x, float z, float radius, bool blocked)
    {
        var mask = new byte[1200 * 1200];
        // The mask does not run row by row over the world, or 3601 would be cell (1, 3). It fits
        // blocks of 60 by 60 cells: the first takes 3600 entries, and the second starts at column
        // 60. The circle at (375, 10) is exactly 5 away from this cell's corner (372, 6).
        mask[3601] = 1;

        Assert.Equal(blocked, TerritoryProxy.IsPosInNoBuilding(new(x, 0, z), radius, new BlockedGround(mask)));
    }

    [Fact]
    public void The_preview_changes_only_with_its_cells()
    {
        var territory = new TerritoryProxy();
        DomainItem[] Preview(int column) => [new(Source(1, Ours), column, 3, Active)];

        Assert.Equal([true, false, true], new[] { 1, 1, 2 }.Select(column => territory.AddFakeTerritory(Preview(column))));

        // Clearing also forgets what was shown last, so the same preview counts as a change again.
        territory.ClearFakeTerritory();
        Assert.True(territory.AddFakeTerritory(Preview(2)));
    }

    /// <summary>
    /// The state is not stored but expressed by the two fields from which the grid derives it:
    /// PreBuild by the building status, InValid by the active flag.
    /// </summary>
    private static ObjectTerritoryData Source(
        long id, long alliance, TerritoryState state = Active, long created = 0, List<(int, int)>? cells = null) => new()
    {
        object_id = id,
        alliance_id = alliance,
        createTime = created,
        buildingStatus = state == PreBuild ? MapBuildingStatus.KMapBuildingStatusBuild : MapBuildingStatus.KMapBuildingStatusNormal,
        active = state == InValid ? MapBuildingActive.KMapBuildingActiveNot : MapBuildingActive.KMapBuildingActive,
        posList = cells ?? [(10, 10)],
    };

    private HashSet<long> Claim(params ObjectTerritoryData[] sources)
    {
        var touched = new HashSet<long>();
        _grid.Claim(sources, touched);
        return touched;
    }

    private long Holder(int column = 10) => _grid.CellAt(column, 10)?.objectId ?? 0;

    private TerritoryData View(TerritoryState state, HashSet<long>? alliances = null)
    {
        var view = new TerritoryData();
        _grid.FillView(state, view, alliances);
        return view;
    }
}
