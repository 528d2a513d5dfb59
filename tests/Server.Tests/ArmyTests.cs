/*
 * Exercises what a single player's city does with soldiers: training, promotion, healing,
 * research, and the wall with its heroes. A test enters a player, prepares the city with `Gm`
 * commands, sends requests and compares error codes and notices. Entering again is the usual way
 * to read the stored state afresh, since many notices come only on entering; callers taken before
 * a restart are replaced afterwards. Restarts and the clock check that work goes on by time,
 * whether or not the server runs.
 */
using Google.Protobuf;
using static Protomsg.ErrorCode;

namespace Server.Tests;

public sealed class ArmyTests : WorldTest
{
    /// <summary>
    /// Militia are promoted to Swordsmen. Oathguard is the special troop that takes the place of
    /// StandardGuard in the first civilisation.
    /// </summary>
    private const uint Militia = 10101, Swordsmen = 10102, StandardGuard = 10104, Oathguard = 11104, Riders = 10201;
    /// <summary>
    /// The first number after `build` is the type of the building; 9 is the type under which a test
    /// below looks up the barracks.
    /// </summary>
    private const string Barracks = "build 9 10", Academy = "build 13 20";

    /// <summary>
    /// The counts probe the limits: a batch holds 1 to 20 here. (1 &lt;&lt; 32) + 1 would turn into
    /// a valid 1 if it were cut to 32 bits, and the largest value into −1 if it were read as
    /// signed. The other rows have a valid count and fail for the soldier alone.
    /// </summary>
    [Theory]
    [InlineData(Militia, 0UL, KEcarmyCount)]
    [InlineData(Militia, 21UL, KEcarmyCount)]
    [InlineData(Militia, (1UL << 32) + 1, KEcarmyCount)]
    [InlineData(Militia, ulong.MaxValue, KEcarmyCount)]
    [InlineData(Swordsmen, 1UL, KEcarmyLock)]
    [InlineData(20101U, 1UL, KEcarmyLock)]
    [InlineData(30501U, 1UL, KEcarmyLock)]
    [InlineData(7U, 1UL, KEcarmyUnknown)]
    [InlineData(Riders, 1UL, KEccityBuildingNotExisit)]
    public void An_impossible_batch_is_refused_and_costs_nothing(uint id, ulong count, ErrorCode code)
    {
        var player = Enter();
        Assert.Equal((int)code, Train(player, id, count));
        // Instant training must apply the same checks as the ordinary kind, in the same order, so
        // both give one code.
        var atOnce = new MsgCL2GSInstantTrainRequest { Army = Army(id, count) };
        Assert.Equal((int)code, player.Ask<MsgGS2CLInstantTrainReply>(atOnce).ErrorCode);
        // A refusal changes nothing, so it must not announce any change either.
        Assert.Empty(player.Notices);
    }

    [Fact]
    public void Barracks_work_side_by_side_and_their_batches_wait_over_a_restart()
    {
        var player = Enter();
        Gm(player, "guide", "build 10");
        // The tuple runs from left to right. Militia and Riders belong to different buildings and
        // can train together; the second batch of Militia meets a building at work.
        Assert.Equal((0, 0, (int)KEcarmyWorking), (Train(player, Militia, 20), Train(player, Riders, 5), Train(player, Militia, 1)));
        Assert.Equal((int)KEcarmyNotNoneDeal, Collect(player, Riders).ErrorCode);

        Restart(downSeconds: 20);

        player = Enter();
        // After 20 seconds the 5 Riders are done and wait to be collected, while the 20 Militia
        // are still in training. The time counted although the server was down.
        Assert.Equal([TrainWorkStatus.KTrainWorkStatusWorking, TrainWorkStatus.KTrainWorkStatusNoneDeal],
            player.Notice<MsgGS2CLUpdateTrainNotice>().Queue.Works.Select(work => work.WorkStatus));
        Assert.Equal(5UL, Collect(player, Riders).ArmyCount);
        // A batch can be collected once; the second attempt must not hand out the 5 Riders again.
        Assert.Equal((int)KEcarmyNotNoneDeal, Collect(player, Riders).ErrorCode);
    }

    [Fact]
    public void A_cancelled_promotion_gives_back_all_soldiers_and_half_the_difference()
    {
        var player = Enter();
        Gm(player, Barracks, "tech 211", $"troops {Militia} 31", "give food 9000");
        // `AtHome` comes first and replaces `player`, so the food is read from the same new entry.
        // The count includes soldiers the city had besides the 31.
        var (before, food) = (AtHome(player = Enter(), Militia), player.Notice<MsgGS2CLPlayerBaseNotice>().Food);

        player.Ask<MsgGS2CLUpRankReply>(new MsgCL2GSUpRankRequest { Army = Army(Militia, 31) });
        var work = Assert.Single(player.Notice<MsgGS2CLUpdateTrainNotice>().Queue.Works);
        // The work keeps the old rank too, as a cancellation has to know which soldiers to give
        // back.
        Assert.Equal((Swordsmen, Militia, TrainWorkStatus.KTrainWorkStatusUpRank), (work.ArmyId, work.OldArmyId, work.WorkStatus));
        // The work is addressed by the rank that the soldiers were to reach, not by the one they
        // had.
        player.Ask<MsgGS2CLCancelTrainReply>(new MsgCL2GSCancelTrainRequest { ArmyId = Swordsmen });

        // The step from Militia to Swordsmen costs 20 food a head, 620 for 31. Half of it is
        // returned, so 310 are lost in the end.
        Assert.Equal((before, food - (31 * 20 / 2)), (AtHome(player = Enter(), Militia), player.Notice<MsgGS2CLPlayerBaseNotice>().Food));
    }

    [Fact]
    public void Special_soldiers_replace_the_standard_ones_and_follow_a_change_of_civilisation()
    {
        var player = Enter();
        Gm(player, Barracks, "tech 231", $"troops {StandardGuard} 7", "give gems 99999", "give stone 999", "give gold 999");
        // The command hands out 7 of the standard troop, and they appear as Oathguard. The
        // standard one cannot be trained in this civilisation.
        Assert.Equal(((int)KEcarmyLock, 7UL), (Train(player, StandardGuard, 1), AtHome(player = Enter(), Oathguard)));
        // Instant promotion goes straight from the lowest rank to the highest unlocked one, and to
        // its special form.
        Assert.Equal(Oathguard,
            player.Ask<MsgGS2CLInstantUpRankReply>(new MsgCL2GSInstantUpRankRequest { Army = Army(Militia, 1) }).ArmyId);

        player.Ask<MsgGS2CLChangeCampReply>(new MsgCL2GSChangeCampRequest { CampId = 201 });

        // The 7 and the 1 just promoted all change to the standard troop; no Oathguard may be left
        // behind.
        Assert.Equal((0UL, 8UL), (AtHome(player = Enter(), Oathguard), AtHome(player, StandardGuard)));
    }

    [Fact]
    public void Hospitals_add_their_beds_and_heal_nobody_twice()
    {
        var player = Enter();
        Gm(player, "build 14 1 2", $"wound {Militia} 4000", $"wound {Riders} 1000", "give food 99999", "give wood 99999");
        // There are 4400 beds in all: 4000 Militia take theirs first, and only 400 of the 1000
        // Riders still find one.
        Assert.Equal([Army(Militia, 4000), Army(Riders, 400)], Enter().Notice<MsgGS2CLHospitalWaitQueueNotice>().WaitQueue);

        player = Enter();
        // The same soldier is listed twice. Each entry fits the 400 wounded, but together they ask
        // for 600, so the server has to add them up before it compares.
        Assert.Equal((int)KEcarmyNotEnough, Heal(player, Army(Riders, 300), Army(Riders, 300)));
        Assert.Equal((int)KEchospitalQueueEmpty, Heal(player, Army(Riders, 0)));
        Assert.Equal(0, Heal(player, Army(Riders, 400)));
        // A troop without waiting wounded is sent with count 0 rather than left out, which tells
        // the client to clear its figure.
        Assert.Contains(Army(Riders, 0), player.Notice<MsgGS2CLHospitalWaitQueueNotice>().WaitQueue);
        Assert.Equal((int)KEchospitalNotInIdle, Heal(player, Army(Militia, 1)));
        Assert.Equal((int)KEchospitalNotFinished,
            player.Ask<MsgGS2CLHospitalAwardTreatmentReply>(new MsgCL2GSHospitalAwardTreatmentRequest()).ErrorCode);

        // Those who are being healed leave their beds to others.
        Gm(player, $"wound {Swordsmen} 500");
        // Only the 400 beds that the Riders left are free, so 100 of the 500 Swordsmen find none.
        Assert.Contains(Army(Swordsmen, 400), player.Notice<MsgGS2CLHospitalWaitQueueNotice>().WaitQueue);
    }

    /// <summary>
    /// Each row breaks a different condition: no academy, an unknown study, a missing earlier
    /// study, an academy that is too low, and a study already at its highest level.
    /// </summary>
    [Theory]
    [InlineData("#", 101U, KEccityBuildingNotExisit)]
    [InlineData("build 13", 999U, KEctechnologyUnknown)]
    [InlineData("build 13", 102U, KEctechnologyRequestScienceLimit)]
    [InlineData("build 13", 104U, KEctechnologyCollegeLevelLimit)]
    [InlineData("tech 101", 101U, KEctechnologyMaxLevel)]
    public void A_research_whose_conditions_are_not_met_is_refused(string preparation, uint type, ErrorCode code)
    {
        var player = Enter();
        Gm(player, preparation);
        Assert.Equal((int)code, player.Ask<MsgGS2CLResearchnReply>(new MsgCL2GSResearchRequest { TechId = type }).ErrorCode);
        // The instant way must not get round any of the conditions, so it has to return the same
        // code.
        Assert.Equal((int)code, player.Ask<MsgGS2CLInstantResearchnReply>(new MsgCL2GSInstantResearchRequest { TechId = type }).ErrorCode);
    }

    [Fact]
    public void Research_unlocks_soldiers_and_shortens_training_once_it_is_collected()
    {
        var player = Enter();
        Gm(player, "guide", Barracks, Academy, "tech 202", "give food 99999", "give wood 99999");
        player.Ask<MsgGS2CLResearchnReply>(new MsgCL2GSResearchRequest { TechId = 211 });
        Gm(player, "finish");
        // `EndTime` 0 with the study still named means finished but not yet collected.
        Assert.True(player.Notice<MsgGS2CLReserchWorkNotice>().Work is { TechId: 211, EndTime: 0 });
        // The effect starts with the collection, not with the end of the work, so the soldiers are
        // still locked.
        Assert.Equal((int)KEcarmyLock, Train(player, Swordsmen, 100));

        player.Ask<MsgGS2CLDealResearchReply>(new MsgCL2GSDealResearchRequest());

        // 100 × 8 seconds, less the 3 % of the first level of drill.
        Assert.Equal(0, Train(player, Swordsmen, 100));
        Assert.Equal(Clock.Seconds + 776, player.Notice<MsgGS2CLUpdateTrainNotice>().Queue.Works[0].EndTime);
    }

    [Fact]
    public void Research_and_a_boost_raise_a_farm_s_yield_until_the_boost_ends()
    {
        var player = Enter();
        Gm(player, "build 2 10");
        var plain = Yield();

        Gm(player, "tech 102", "give 302010001 1");
        // The study adds 4 %. The boost is in the bag but not in use, so it must not count yet.
        Assert.Equal(plain * 1040 / 1000, Yield());
        player.Ask<MsgGS2CLItemUseReply>(new MsgCL2GSItemUseRequest { Id = 302010001, Count = 1 });
        // Bonuses are added, not multiplied: 4 % and 50 % make 1540 thousandths, where multiplying
        // would give 1560.
        Assert.Equal(plain * 1540 / 1000, Yield());
        // 28800 seconds are the 8 hours of the boost; afterwards only the study's share remains.
        Gm(player, "time +28800");
        Assert.Equal(plain * 1040 / 1000, Yield());

        long Yield() => (long)player.Ask<MsgGS2CLCollectInfoReply>(new MsgCL2GSCollectInfoRequest()).Infos[0].Speed;
    }

    [Fact]
    public void Research_adds_beds_and_the_highest_ranks_get_them_first()
    {
        Gm(Enter(), "build 14", "tech 113");
        // The lower rank is put first in the list on purpose. The 1000 Swordsmen must all be
        // admitted, and the Militia get the 1310 beds that are left of 2310.
        Server.Run(turn => Hospital.Admit(turn, turn.PlayerOf(1), [new((int)Militia, 9999), new((int)Swordsmen, 1000)]));
        Assert.Equal([Army(Swordsmen, 1000), Army(Militia, 1310)], Enter().Notice<MsgGS2CLHospitalWaitQueueNotice>().WaitQueue);
    }

    [Fact]
    public void A_building_either_works_or_is_upgraded()
    {
        var player = Enter();
        Gm(player, "townhall 5");
        var barracks = player.Ask<MsgGS2CLCityInfoReply>(new MsgCL2GSCityInfoRequest()).Map.Buildings.Single(info => info.Type == 9).Id;
        Train(player, Militia, 5);
        // Checks one direction: a building that trains cannot be upgraded. After the cancellation
        // the other direction follows.
        Assert.Equal((int)KEccityBuildingInvalidStatus, Upgrade());

        player.Ask<MsgGS2CLCancelTrainReply>(new MsgCL2GSCancelTrainRequest { ArmyId = Militia });
        Assert.Equal((0, (int)KEccityUpgrading), (Upgrade(), Train(player, Militia, 5)));

        int Upgrade() =>
            player.Ask<MsgGS2CLCityUpgradeBuidlingReply>(new MsgCL2GSCityUpgradeBuidlingRequest { BuildingId = barracks }).ErrorCode;
    }

    [Fact]
    public void A_wall_burns_while_the_server_is_down_and_is_repaired_once_in_a_while()
    {
        Gm(Enter(), "burn 100");
        Restart(downSeconds: 5000);

        var player = Enter();
        // The loss grew from 100 by 1800, not by 5000: at one a second, the fire went out after
        // 1800 seconds of the time down. The comparison covers the whole notice, so no other field
        // may be set.
        Assert.Equal(new MsgGS2CLCityWallNotice { LostDurableCount = 1900 }, player.Notice<MsgGS2CLCityWallNotice>());
        Assert.Equal((int)KEccityWallIsNotInBurn, player.Ask<MsgGS2CLPutOutFireReply>(new MsgCL2GSPutOutFireRequest()).ErrorCode);
        player.Ask<MsgGS2CLRepairWallReply>(new MsgCL2GSRepairWallRequest());
        // One repair restores 500: 1900 − 500 = 1400. The next has to wait for its interval.
        Assert.Equal(1400U, player.Notice<MsgGS2CLCityWallNotice>().LostDurableCount);
        Assert.Equal((int)KEccityWallRequireIsInCd, player.Ask<MsgGS2CLRepairWallReply>(new MsgCL2GSRepairWallRequest()).ErrorCode);
    }

    [Fact]
    public void A_city_whose_wall_has_burnt_down_flees_with_a_whole_wall()
    {
        var player = Enter();
        var home = player.Notice<MsgGS2CLMapDataNotice>().Castle.Position;
        // Leaves the wall ten seconds short of a loss of 5000, where it is burnt down.
        Gm(player, "burn 4990");

        Clock.Advance(10);

        // The move is caused by the clock and not by a request, so the test waits for the notice
        // instead of a reply.
        var refuge = player.Await<MsgGS2CLCityBurnMoveNotice>().Position;
        Assert.NotEqual(home, refuge);
        Assert.Equal(refuge, (player = Enter()).Notice<MsgGS2CLMapDataNotice>().Castle.Position);
        // An empty notice stands for a whole wall without a fire.
        Assert.Equal(new MsgGS2CLCityWallNotice(), player.Notice<MsgGS2CLCityWallNotice>());
    }

    /// <summary>
    /// The player is given hero 1009 and not 1004. In the second row the deputy is his own, so the
    /// refusal is due to the empty main post.
    /// </summary>
    [Theory]
    [InlineData(1004U, 0U, KEcheroNotOwned)]
    [InlineData(0U, 1009U, KEccityWallHeroNotGarrison)]
    [InlineData(1009U, 1009U, KEccityWallHeroAlreadyGarrison)]
    public void Only_two_different_heroes_of_the_player_man_the_wall(uint main, uint deputy, ErrorCode code)
    {
        var player = Enter();
        Gm(player, "hero 1009");
        IMessage request = new MsgCL2GSSelectGarrisonHeroRequest { MainHeroId = main, SecondHeroId = deputy };
        Assert.Equal((int)code, player.Ask<MsgGS2CLSelectGarrisonHeroReply>(request).ErrorCode);
    }

    [Fact]
    public void What_a_later_version_has_dropped_holds_neither_academy_nor_wall()
    {
        const uint Quarrying = 101, Captain = 1009;
        var player = Enter();
        Gm(player, Academy, $"hero {Captain}", $"garrison {Captain}");
        // The food is noted before the research is paid for, so that the last assertion can detect
        // the refund.
        var food = (player = Enter()).Notice<MsgGS2CLPlayerBaseNotice>().Food;
        Assert.Equal(0, player.Ask<MsgGS2CLResearchnReply>(new MsgCL2GSResearchRequest { TechId = Quarrying }).ErrorCode);
        // Puts ids into the stored rows that the game's tables do not know. This has to come
        // before the restart, so that the server meets them while loading.
        Execute($"update works set Subject = 999 where Subject = {Quarrying}");
        Execute("update garrisons set MainHeroId = 9999, DeputyHeroId = 9998");
        Restart(downSeconds: 3600);

        player = Enter();

        // The unknown study and the unknown heroes are dropped: the academy is idle and the wall
        // is unmanned.
        Assert.Equal((new ReserchWorkInfo(), new MsgGS2CLCityWallHeroNotice()),
            (player.Notice<MsgGS2CLAllTechNotice>().Work, player.Notice<MsgGS2CLCityWallHeroNotice>()));
        // The food is back at its level before the research, so the price of the dropped work was
        // returned in full.
        Assert.Equal(food, Enter().Notice<MsgGS2CLPlayerBaseNotice>().Food);
    }

    private static ArmyInfo Army(uint id, ulong count) => new() { ArmyId = id, Count = count };

    private static int Train(Caller player, uint id, ulong count) =>
        player.Ask<MsgGS2CLTrainReply>(new MsgCL2GSTrainRequest { Army = Army(id, count) }).ErrorCode;

    private static MsgGS2CLDealArmyReply Collect(Caller player, uint id) =>
        player.Ask<MsgGS2CLDealArmyReply>(new MsgCL2GSDealArmyRequest { ArmyId = id });

    /// <summary>
    /// Entries are passed on as given, repeated soldiers included, which the test of double healing
    /// relies on.
    /// </summary>
    private static int Heal(Caller player, params ArmyInfo[] wounded) =>
        player.Ask<MsgGS2CLHospitalTreatmentReply>(new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue = { wounded } }).ErrorCode;

    /// <summary>
    /// Needs a caller that has just entered, since it reads the army notice sent then. A troop
    /// missing from the list counts as 0.
    /// </summary>
    private static ulong AtHome(Caller entered, uint id) =>
        entered.Notice<MsgGS2CLAllArmyNotice>().Infos[0].ArmyInfo.FirstOrDefault(army => army.ArmyId == id)?.Count ?? 0;
}
