/*
 * Tests the code that turns war and alliance data into the rows of a list, along with the load of
 * a caravan. The row builders take plain data and return a flat list, in which an unfolded entry
 * is followed by its detail rows. The tests therefore compare row kinds, group sizes and order
 * without opening a window. Army and Flag at the end build the messages from the game's own
 * tables.
 */
using Protomsg;
using static Protomsg.MapBuildingStatus;

namespace Client.Tests;

public sealed class WarRowTests : ModelTest
{
    [Fact]
    public void An_unfolded_army_shows_its_soldiers_in_fours_and_the_summary_one_row_a_type()
    {
        var army = Army(1, [.. Data.All<TroopDefine>().Where(troop => troop.type == 1).Take(5), .. Data.All<TroopDefine>()
            .Where(troop => troop.type == 4).Take(4)]);
        // The second army brings a troop kind that the first has too, so the summary must add the
        // two up.
        var rally = new GuildMarchInfo { ReenforceInfo = new() { Reenforces = { army, Army(2, [Data.All<TroopDefine>()[0]]) } } };
        var member = new ItemWarDetialData { datatype = ItemWarDetialData.Joined, joinRallyDetail = army, itemType = ItemWarDetialData.ArmyRow };
        var summary = new ItemWarDetialData { rallyGuildMarchInfo = rally, itemType = ItemWarDetialData.SummaryRow };
        // With nothing selected the rows come back as they went in.
        Assert.Equal([summary, member], RallyRows.Unfold([summary, member]));

        (member.isSelected, summary.isSelected) = (true, true);
        var rows = RallyRows.Unfold([summary, member]);

        // The summary (4) is followed by a row for each of its two troop types (5), the army (2)
        // by its soldiers (3). Its nine kinds, in groups of four, make rows of 4, 4 and 1.
        Assert.Equal([4, 5, 5, 2, 3, 3, 3], rows.Select(row => row.itemType));
        Assert.Equal([4, 4, 1], rows[4..].Select(row => row.soldierInfos!.Count));
        Assert.Equal([ENUM_FORMATION_CATEGORY.Infantry, ENUM_FORMATION_CATEGORY.Siege], rows[1..3].Select(row => row.soldierType));
        Assert.Equal(200u, rows[1].soldierInfos!.Single(troop => troop.TroopId == Data.All<TroopDefine>()[0].id).TroopUints);
    }

    [Fact]
    public void Each_army_of_an_ally_has_its_own_row_and_keeps_it_unfolded()
    {
        var rows = new ReinforcementRows();
        var armies = new[] { Army(1, Data.All<TroopDefine>().Take(5)), Army(2, Data.All<TroopDefine>().Take(1)) };
        rows.Toggle(rows.Of(armies)[0]);
        // What is unfolded is kept in the ReinforcementRows object, so a later Of with the same
        // armies still shows it. Five kinds give two soldier rows under the first army, while the
        // second stays folded.
        Assert.Equal([0, 1, 1, 0], rows.Of(armies).Select(row => row.prefab_index));

        var highest = Data.All<TroopDefine>().Take(5).Max(troop => troop.rank);
        Assert.Equal(highest, Data.Get<TroopDefine>((int)rows.Of(armies)[1].soldierInfos![0].TroopId).rank);
    }

    /// <summary>
    /// A row has five places, and the first is taken by the entry for a new flag. Nine flags thus
    /// fill rows of 4 and 5, the tenth starts a third, and with no flags the first row is still
    /// there.
    /// </summary>
    [Theory]
    [InlineData(0, new[] { 0 })]
    [InlineData(4, new[] { 4 })]
    [InlineData(5, new[] { 4, 1 })]
    [InlineData(9, new[] { 4, 5 })]
    [InlineData(10, new[] { 4, 5, 1 })]
    public void The_first_slot_of_the_flags_is_for_a_new_one(int count, int[] flagsInRow)
    {
        var head = new AllianceBuildTypeTag
        {
            buildType = TerritoryRows.FlagGroup,
            isSelected = true,
            LockList = [Data.Get<AllianceBuildingTypeDefine>(AllianceBuildingType.Flag)],
            TagFlagData = Enumerable.Range(1, count).ToDictionary(id => (long)id, id => Flag(id, KMapBuildingStatusNormal)),
        };

        // The head itself is the first row and is cut off here.
        var rows = TerritoryRows.Of([head])[1..];

        Assert.Equal(flagsInRow, rows.Select(row => row.subFlagData!.Count));
        Assert.Equal([1, .. Enumerable.Repeat(0, rows.Count - 1)], rows.Select(row => row.subItemsData?.Count ?? 0));
    }

    [Fact]
    public void Flags_that_need_help_come_first()
    {
        var idle = Flag(3, KMapBuildingStatusNormal);
        idle.data.Active = MapBuildingActive.KMapBuildingActiveNot;
        // Flags being built lead, the one that ends soonest first (10 before 20), then the burning
        // one, then the inactive one and last the one that needs nothing.
        Assert.Equal([5, 2, 4, 3, 1], TerritoryRows.Sort(
        [
            Flag(1, KMapBuildingStatusNormal), Flag(2, KMapBuildingStatusBuild, ends: 20), idle, Flag(4, KMapBuildingStatusBurn),
            Flag(5, KMapBuildingStatusBuild, ends: 10),
        ]).Select(flag => flag.id));
    }

    [Fact]
    public void A_caravan_takes_no_more_than_arrives_with_its_capacity()
    {
        var load = new CaravanLoad(capacity: 1000, tax: 200);
        Assert.True(load.IsEmpty);

        // The tax is in thousandths: of 1,250 loaded, 200 in 1,000 is 250, which leaves just the
        // capacity of 1,000. Put returns the amount it accepted, so the second resource gets 0.
        Assert.Equal([1250, 0], [load.Put(0, 900_000), load.Put(1, 50)]);
        Assert.Equal((1000, 250), (load.Total, load.Tax));

        // Put replaces the earlier amount of a resource. Lowering the first to 625 frees 625 for
        // another, and each then arrives as 500 after a tax of 125.
        Assert.Equal([625, 625], [load.Put(0, 625), load.Put(3, 5000)]);
        Assert.Equal([(3u, 500ul, 125ul), (2u, 500ul, 125ul)], load.ToWire().Select(each => (each.SubType, each.Value, each.Tax)));
    }

    private static AllianceBuildInfo Flag(long id, MapBuildingStatus status, ulong ends = 0) => new(new GuildBuildingListData
    {
        EntityId = (ulong)id, ConfigId = AllianceBuildingType.Flag, BuildingStatus = status, BuildEndTime = ends, ConstructTime = (ulong)id,
        Active = MapBuildingActive.KMapBuildingActive,
    });

    private static ReenforceArmyData Army(ulong id, IEnumerable<TroopDefine> kinds) => new()
    {
        EntityId = id,
        PlayerId = 7,
        Army = new() { CurrentTroops = { kinds.Select(kind => new Protomsg.TroopData { TroopId = (uint)kind.id, TroopUints = 100 }) } },
    };
}
