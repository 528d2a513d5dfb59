/*
 * Checks the figures that BuildingStatistics gives for a building, once as the step from a level
 * to the next and once as the whole table of levels. The first test joins the rows of a step into
 * a string, so a change in name, order, number format or sign shows up in one comparison. The
 * second takes its building types from the table data, filtered by BuildingRules.CanUpgrade, so a
 * new row in the data is covered without a new case.
 */
using static Tables.EnumCityBuildingType;

namespace Client.Tests;

public class BuildingStatisticsTests : CityTest
{
    [Theory]
    [InlineData(TownCenter, 4, "Age: Age of Hearths » Age of Bronze; Troop size: 3,600 +1,300; Marches: 2; Power: 230 +210")]
    [InlineData(TownCenter, 5, "Troop size: 4,900 +1,600; Marches: 2; Power: 440 +280")]
    [InlineData(Barracks, 1, "Infantry per batch: 20 +20; Infantry attack: 0.2% +0.2%; Power: 6 +11")]
    [InlineData(TradingPost, 1, "Caravan load: 10,000 +2,000; Tax: 30% -1%; Caravan speed: 0% +4%; Power: 6 +11")]
    [InlineData(ScoutCamp, 4, "Scout speed: 16% +4%; Scouts: 1 +1; Scout range: 5; Power: 45 +45")]
    [InlineData(CityWall, 25, "")]
    [InlineData(BuilderHut, 1, "")]
    public void An_upgrade_shows_each_figure_with_its_change(EnumCityBuildingType type, int level, string expected)
    {
        var rows = new BuildingStatistics(type).AttrDataProcess(level).Select(row => $"{row.Name}: {row.Shown}");

        // The colour tags around a change are taken out, so the cases hold plain text. An empty
        // expectation means no rows at all, since a single row would leave at least its colon.
        Assert.Equal(expected, string.Join("; ", rows).Replace("<color=#1c5a10>", "").Replace("</color>", ""));
    }

    [Fact]
    public void Whatever_can_be_upgraded_has_a_whole_table_that_a_row_template_can_hold()
    {
        var types = Shortcuts.Data.All<CityBuildingDefine>().Select(row => (EnumCityBuildingType)row.id).Where(BuildingRules.CanUpgrade);

        Assert.All(types.Select(type => new BuildingStatistics(type)), statistics =>
        {
            var table = statistics.ReadBuildLevelInfo();
            Assert.InRange(statistics.Titles.Count, 3, 6);
            Assert.Equal(AgeRules.MaxTownCenterLevel, table.Count);
            Assert.All(table, row => Assert.Equal(statistics.Titles.Count, row.Count));
        });
        // Column 0 is the level. Column 1 of the town centre has text where an age begins and is
        // empty in between, which is why level 4 above shows a step to the Age of Bronze and level
        // 5 shows none.
        var namingAnAge = new BuildingStatistics(TownCenter).ReadBuildLevelInfo().Where(row => row[1] != "");
        Assert.Equal(["1", "5", "10", "15", "20"], namingAnAge.Select(row => row[0]));
    }
}
