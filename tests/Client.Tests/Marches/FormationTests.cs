/*
 * Checks the rules behind a formation without drawing one: the text that describes it, the number
 * of figures for a number of soldiers, the templates, the states and icons of a status, and the
 * batch that moves marches. The tables loaded in the constructor supply the layout numbers.
 */
using static Client.ArmyStatus;

namespace Client.Tests;

public class FormationTests : ClientTest
{
    public FormationTests()
    {
        Boot();
        new TroopProxy().Init();
        TroopConfig.InitSquareData_S();
    }

    private static TroopConfig Layout => TroopConfig.GetInstance();

    [Fact]
    public void A_description_has_heroes_then_the_arms_from_front_to_back()
    {
        // The kind 30501 has no figure and is left out. Within an arm the higher grade comes
        // first, so 10102 stands before 10101, and riders come before foot.
        var soldiers = new Dictionary<int, int> { [10401] = 4, [10102] = 2, [30501] = 9, [10201] = 3, [10101] = 1 };

        var text = SquareHelper.Instance.GetMapCreateTroopDes(1001, 1002, soldiers, ENMU_FORMATION_TYPE.RALLY);

        Assert.Equal(
            "2/0:1001,1,1,1;1002,1,1,2;/2:10201,3,3;/1:10102,2,2;10101,1,1;/4:10401,4,4;/",
            text.Replace('\u0001', ',').Replace('\u0002', ';').Replace('\u0003', ':').Replace('\u0004', '/'));
    }

    [Fact]
    public void Any_number_of_soldiers_has_figures_and_more_never_have_fewer()
    {
        foreach (var type in Enum.GetValues<ENMU_FORMATION_TYPE>())
        {
            for (var arm = 1; arm <= 4; arm++)
            {
                var shown = 1;
                // The step grows by a twentieth of the number, which covers the range up to ten
                // million in few rounds. The last count serves as the lower bound of the next, so
                // a drop anywhere fails.
                for (var soldiers = 1; soldiers < 10_000_000; soldiers += 1 + (soldiers / 20))
                {
                    var figures = Layout.ReadUnitDisplayNumberByUnitSum(arm, soldiers, type);
                    Assert.InRange(
                        figures, shown, Layout.ReadUnitDisplayNumberInRow(arm, type) * (TroopData.Instance.maxCommonTroopRow - 1));
                    shown = figures;
                }

                Assert.Equal(0, Layout.ReadUnitDisplayNumberByUnitSum(arm, 0, type));
                Assert.InRange(Layout.ReadUnitRowWidthByCategory(arm, type) / Layout.ReadUnitDisplayNumberInRow(arm, type), 0.3, 0.8);
            }

            // Arm 0 stands for the heroes, who are shown one for one.
            Assert.Equal(2, Layout.ReadUnitDisplayNumberByUnitSum(0, 2, type));
            Assert.True(Layout.ReadHeroXOffset(2, type) < 0 && Layout.ReadHeroXOffset(3, type) > 0);
        }
    }

    [Theory]
    [InlineData(10203, "unit_cavalry_3")]
    [InlineData(1001, "unit_hero_edric")]
    [InlineData(3, "unit_scout")]
    [InlineData(10, "unit_cart")]
    [InlineData(30501, "")]
    public void Soldiers_heroes_scouts_and_caravans_have_their_figures(int id, string template) =>
        Assert.Equal(template, Layout.ReadUnitPrefabPathByType(id));

    /// <summary>
    /// A status may hold several flags: a failed march moves and shows its failure even while the
    /// battle flag is set.
    /// </summary>
    [Theory]
    [InlineData(BATTLEING | STATIONING, ENMU_FORMATION_STATE.FIGHT, "war")]
    [InlineData(BATTLEING | ATTACK_MARCH, ENMU_FORMATION_STATE.MOVE, "war")]
    [InlineData(BATTLEING | FAILED_MARCH, ENMU_FORMATION_STATE.MOVE, "fail")]
    [InlineData(RETURN, ENMU_FORMATION_STATE.MOVE, "back")]
    [InlineData(RALLY_WAIT, ENMU_FORMATION_STATE.IDLE, "massing")]
    public void A_status_has_a_state_and_an_icon(ArmyStatus status, ENMU_FORMATION_STATE state, string icon) =>
        Assert.Equal((state, $"ui_map[img_map_state_{icon}]"), (TroopHelp.GetTroopState((long)status), TroopHelp.GetIcon((long)status)));

    [Fact]
    public void A_batch_places_each_march_on_its_own_slice()
    {
        // The paths lie end to end in one array, with inclusive start and end indices. The first
        // march has gone 10 * 5 = 50. The second started at 1000 and has gone 4 * 4 = 16: 10 up
        // its first leg and 6 along the next, which gives (11, 15) and index 1, counted from its
        // own start.
        var job = new CalMovePosAndIndexJob
        {
            movePathArray = [new(0, 0), new(100, 0), new(5, 5), new(5, 15), new(25, 15)],
            movePathStartAndEndIndex = [(0, 1), (2, 4)],
            moveSpeedArray = [10, 4],
            startMillTime = [0, 1000],
            serverMillTime = 5000,
            worldPosArray = new Vector2[2],
            moveIndexArray = new int[2],
        };

        // The marches run in parallel, so each must write only to its own slot of the results.
        Parallel.For(0, 2, job.Execute);

        Assert.Equal([(new Vector2(50, 0), 0), (new Vector2(11, 15), 1)], job.worldPosArray.Zip(job.moveIndexArray));
    }
}
