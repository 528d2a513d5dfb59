/*
 * Checks the client's picture of soldiers, wounded and research as server messages change it.
 * Receive hands a message straight to the client, so the local server knows nothing of these
 * troops, and the tests then ask SoldierProxy, HospitalProxy or ResearchProxy. Rules that need no
 * state, such as SoldierRules, are called directly with the game's data.
 */
using Protomsg;

namespace Client.Tests;

public sealed class ArmyModelTests : PlayerTest
{
    private const int Militia = 10101, Swordsmen = 10102, Archers = 10301;

    private static SoldierProxy Soldiers => Proxy<SoldierProxy>();

    private static HospitalProxy Hospital => Proxy<HospitalProxy>();

    [Theory]
    [InlineData(101, 1, 4, 11104)]
    [InlineData(101, 1, 3, 10103)]
    [InlineData(201, 1, 4, 10104)]
    [InlineData(201, 2, 4, 12204)]
    public void A_civilisation_trains_its_special_kind_in_one_place_only(int civilisation, int type, int rank, int id) =>
        Assert.Equal(id, SoldierRules.IdFor(Data, civilisation, type, rank));

    /// <summary>
    /// With a bonus of 0.001, 2200 beds become 2202.2 and so 2203, and 3100 become 3104. Rounding
    /// only the sum would give 5306, one fewer. Level 0 adds nothing.
    /// </summary>
    [Fact]
    public void Each_hospital_rounds_its_own_beds_up() =>
        Assert.Equal(2203 + 3104, SoldierRules.HospitalCapacity(Data, [1, 2, 0], 0.001f));

    [Fact]
    public void Soldiers_at_home_and_away_are_replaced_apart_and_count_with_their_own_power()
    {
        Player.SetArmsInfo(new ArmyInfoData { State = ArmyStateType.KArmyNormal, ArmyInfo = { Army(Archers, 7) } });
        Player.SetArmsInfo(new ArmyInfoData { State = ArmyStateType.KArmyExpedition, ArmyInfo = { Army(Militia, 5) } });
        // The second list of soldiers at home replaces the first, so the archers are gone, while
        // the 5 militia on the march stay and make 105 in all.
        Player.SetArmsInfo(
            new ArmyInfoData { State = ArmyStateType.KArmyNormal, ArmyInfo = { Army(Militia, 100), Army(Swordsmen, 2_000_000_000) } });

        Assert.Equal(new Dictionary<long, long> { [1] = 105, [2] = 2_000_000_000 }, Soldiers.GetAllSoldierByType(1));
        // Swordsmen count 2 each and militia 1, so the power is 2 * 2,000,000,000 + 105. That does
        // not fit into an int, so the sums must be made in long.
        Assert.Equal((2_000_000_105, 4_000_000_105), (Soldiers.GetSoldierTotalAmount(), Player.ArmyPower()));
    }

    [Fact]
    public void The_hospital_goes_from_wounded_over_healing_to_finished()
    {
        Assert.Equal(EnumHospitalStatus.None, Hospital.GetHospitalStatus());
        Receive(new MsgGS2CLHospitalWaitQueueNotice { WaitQueue = { Army(Archers, 4), Army(Militia, 30), Army(Swordsmen, 8) } });
        Assert.Equal(EnumHospitalStatus.Wound, Hospital.GetHospitalStatus());

        // A count of 0 takes the swordsmen out of the waiting queue and leaves the other two kinds
        // in it.
        Receive(new MsgGS2CLHospitalWaitQueueNotice { WaitQueue = { Army(Swordsmen, 0) } });
        Receive(new MsgGS2CLHospitalInfoNotice { StartTime = ServerNow, EndTime = ServerNow + 3, TreatmentQueue = { Army(Swordsmen, 8) } });
        Assert.Equal(EnumHospitalStatus.Treatment, Hospital.GetHospitalStatus());
        // The list joins both queues: the 8 swordsmen are being healed, and the others still wait.
        Assert.Equal([(Swordsmen, 8), (Militia, 30), (Archers, 4)], Hospital.GetWoundedData().Select(entry => (entry.id, entry.num)));

        // No message follows; passing EndTime alone changes the status.
        Clock.Run(3.1);
        Assert.Equal(EnumHospitalStatus.Finished, Hospital.GetHospitalStatus());
    }

    [Fact]
    public void A_reconnect_leaves_no_wounded_whom_the_server_does_not_know()
    {
        Receive(new MsgGS2CLHospitalWaitQueueNotice { WaitQueue = { Army(Archers, 4) } });

        // The archers came from a message made up by the test, so what the server sends after the
        // new login cannot contain them, and the client must drop them.
        LocalServer.Faults.DropLinks();
        ReachGame();

        StepUntil(() => Hospital.GetHospitalStatus() == EnumHospitalStatus.None);
    }

    [Fact]
    public void Research_opens_what_needs_it_and_a_refusal_changes_nothing()
    {
        var research = Proxy<ResearchProxy>();
        var (rotation, swordsmen) = (research.GetTechnologyByLevel(102, 1)!, Data.Get<TroopDefine>(Swordsmen));
        // The check returns the prerequisites that are still missing, so an empty list means that
        // research may start.
        Assert.Equal([110101], research.CheckPreAllTechnology(rotation).Select(row => row!.clientid));

        // The refusal carries the same Info as the success further down. Only the error code tells
        // them apart, so it must be looked at before Info is applied.
        Receive(new MsgGS2CLDealResearchReply { ErrorCode = 101, Info = new() { TechId = 211, Level = 1 } });
        Assert.False(Soldiers.IsUnlock(swordsmen));

        Receive(new MsgGS2CLAllTechNotice { Infos = { new TechInfoData { TechId = 101, Level = 1 },
            new TechInfoData { TechId = 102, Level = 2 } } });
        Assert.Empty(research.CheckPreAllTechnology(rotation));
        Assert.Equal(30 + 20, research.GetTechnologyPower());

        Receive(new MsgGS2CLDealResearchReply { Info = new() { TechId = 211, Level = 1 } });
        Assert.True(Soldiers.IsUnlock(swordsmen));
    }

    private static ArmyInfo Army(int id, long count) => new() { ArmyId = (uint)id, Count = (ulong)count };
}
