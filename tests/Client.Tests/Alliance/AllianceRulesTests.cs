/*
 * Checks the rules that need no running client: prices, rights, passes between provinces, flags
 * and the technology tree. Some cases pass their own small configuration, while others read the
 * real content tables, so a change to the content can fail them as well as a change to the code.
 */
namespace Client.Tests;

public class AllianceRulesTests
{
    /// <summary>
    /// Static, so the tables are read once, although xUnit creates the class anew for each case.
    /// </summary>
    private static readonly ITables s_tables = new TableSet(ContentFolder.Find());

    /// <summary>
    /// 50 + 3 * 20 = 110, while ten donations would make 250 and are held at 200.
    /// </summary>
    [Theory]
    [InlineData(0, 50)]
    [InlineData(3, 110)]
    [InlineData(10, 200)]
    public void The_price_of_donating_gems_rises_to_its_ceiling(int donations, long price) => Assert.Equal(price,
        AllianceRules.GemDonationPrice(new() { AllianceGemGiftNum = 50, AllianceGemGiftIncrease = 20, AllianceCostGemUpperLimit = 200 },
            donations));

    /// <summary>
    /// Removing members begins at rank 4. Ranks 0 and 6 lack even the right to help, and an unknown
    /// right is refused rather than failing.
    /// </summary>
    [Theory]
    [InlineData(0, GuildRoot.help, false)]
    [InlineData(3, GuildRoot.removeMember, false)]
    [InlineData(4, GuildRoot.removeMember, true)]
    [InlineData(6, GuildRoot.help, false)]
    [InlineData(5, (GuildRoot)99, false)]
    public void Rights_go_by_rank(int rank, GuildRoot right, bool held) =>
        Assert.Equal(held, AllianceRules.HasRight(s_tables, rank, (int)right));

    /// <summary>
    /// Passes work in both directions, the nearest province comes first and the start is left out.
    /// Province 4 has no pass and reaches nothing.
    /// </summary>
    [Theory]
    [InlineData(1, new[] { 2, 3 })]
    [InlineData(3, new[] { 2, 1 })]
    [InlineData(4, new int[0])]
    public void Passes_lead_on_from_province_to_province(int start, int[] reached) => Assert.Equal(reached,
        AllianceRules.ProvincesReached([new() { province1 = 1, province2 = 2 }, new() { province1 = 2, province2 = 3 }], start));

    /// <summary>
    /// Each level changes the price by 20 around 100, but nine levels below stop at 20 instead of
    /// going negative. A difference of 40 gives the plain 100 again.
    /// </summary>
    [Theory]
    [InlineData(0, 100)]
    [InlineData(2, 140)]
    [InlineData(-2, 60)]
    [InlineData(-9, 20)]
    [InlineData(40, 100)]
    public void Spying_on_a_city_costs_by_the_difference_of_levels(int levelsAbove, int gold) =>
        Assert.Equal(gold, ScoutRules.CityCost(s_tables, levelsAbove));

    [Fact]
    public void The_default_flag_has_one_sign_of_each_kind()
    {
        Assert.Equal(16909060u, FlagIcon.Default);
        Assert.Equal([1, 2, 3, 4], FlagIcon.Unpack(FlagIcon.Default).Select(id => s_tables.Get<AllianceSignDefine>(id).type));
        // 255, 0 and 128 would show a lost zero or a sign bit spreading into the other bytes.
        Assert.Equal([255, 0, 128, 1], FlagIcon.Unpack(FlagIcon.Pack([255, 0, 128, 1])));
    }

    [Fact]
    public void Every_technology_can_be_reached_drawn_and_donated_to()
    {
        foreach (var row in s_tables.All<AllianceStudyDefine>())
        {
            // The same row must come back, so two rows with equal type and level would fail here.
            Assert.Same(row, AllianceRules.Study(s_tables, row.studyType, row.studyLv));
            // If the level below is missing, the comparison with null is false and the test fails,
            // so levels can't have gaps.
            Assert.True(row.studyLv == 1 || AllianceRules.Study(s_tables, row.studyType, row.studyLv - 1)?.progress < row.progress);
            Assert.True(AllianceRules.DonationPrice(s_tables, row.studyType).Count > 0);
            Assert.All(Amount.ParseAll(row.preconditionStudy), needed =>
            {
                // The count of a precondition is the level it asks for. That technology must stand
                // one column to the left in the same tree, at most four places up or down.
                var earlier = AllianceRules.Study(s_tables, needed.Id, (int)needed.Count)!;
                Assert.Equal((row.type, row.columns - 1), (earlier.type, earlier.columns));
                Assert.InRange(row.location - earlier.location, -4, 4);
            });
        }
    }
}
