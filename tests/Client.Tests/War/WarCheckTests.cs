/*
 * Runs the checks that stand between a player's order and a march. Each case builds a small city
 * with Settle, places the target with PutCity and calls the check of the rally or scout proxy. A
 * refusal appears as a tip; an order that would cost the player something waits for a tap in a
 * dialog before its callback runs.
 */
using Protomsg;
using static Tables.EnumCityBuildingType;

namespace Client.Tests;

/// <summary>What is checked before a rally or a scout sets out against a city.</summary>
public class WarCheckTests : AllianceTest
{
    private const long Target = 7_000_000_000;
    private const string Consent = "UI_Model_StandardButton_Blue";

    /// <summary>
    /// Counts the orders let through. xUnit makes a new instance for each case, so it starts at
    /// zero.
    /// </summary>
    private int _orders;

    /// <summary>
    /// Level 6 is the lowest that a city without an alliance may have; one of level 5 passes only
    /// because it belongs to alliance 77.
    /// </summary>
    [Theory]
    [InlineData(false, true, 6, 0, "Join an alliance to start a rally.")]
    [InlineData(true, false, 6, 0, "Build a Keep to start a rally.")]
    [InlineData(true, true, 5, 0, "Only cities of level 6 or higher can be the target of a rally.")]
    [InlineData(true, true, 5, 77, null)]
    [InlineData(true, true, 6, 0, null)]
    public void A_rally_needs_an_alliance_a_keep_and_a_worthy_target(bool isMember, bool hasKeep, int level, long alliance, string? refusal)
    {
        Settle(4, hasKeep ? Castel : Farm);
        PutCity(level).guildId = alliance;
        if (!isMember)
            Leave();

        Assert.Equal(refusal == null, Shortcuts.Proxy<RallyTroopsProxy>().isRally(targetRid: 9, Target));
        if (refusal != null)
            Driver.Expect("pl_tip", refusal);
    }

    /// <summary>
    /// The player is level 4, so a city of level 14, ten above, is the last in reach and 15 is
    /// refused. A null level places no city at all.
    /// </summary>
    [Theory]
    [InlineData(Farm, 1, "Build a Scout Camp first.")]
    [InlineData(ScoutCamp, null, "The target is no longer there.")]
    [InlineData(ScoutCamp, 15, "This city is too far above your level to be scouted.")]
    [InlineData(ScoutCamp, 14, null)]
    public void A_scout_needs_a_camp_and_a_target_within_reach(EnumCityBuildingType building, int? level, string? refusal)
    {
        Settle(4, building);
        if (level != null)
            PutCity(level.Value);

        Shortcuts.Proxy<ScoutProxy>().CheckScoutCondition(Target, () => _orders++);
        // Even an accepted target runs nothing yet, because the callback waits for the alert to be
        // confirmed.
        Assert.Equal(0, _orders);

        // It would cost the newcomer's shield.
        if (refusal == null)
            Driver.Tap("UI_Common_Alert/=Confirm");
        Assert.Equal(refusal == null ? (1, Target) : (0, 0), (_orders, Shortcuts.Proxy<CityBuffProxy>().RemovePeaceTargetId));
        if (refusal != null)
            Driver.Expect("pl_tip", refusal);
    }

    [Theory]
    [InlineData(Castel)]
    [InlineData(ScoutCamp)]
    public void An_order_that_starts_war_fever_waits_for_consent(EnumCityBuildingType building)
    {
        // At level 5 the question is about war fever; the scout case at level 4 above is asked
        // about the shield instead.
        Settle(5, building);
        PutCity(6);

        // Here false means that the answer is still awaited, not that the rally is refused: the
        // callback carries the order on after the tap.
        if (building == Castel)
            Assert.False(Shortcuts.Proxy<RallyTroopsProxy>().isRally(targetRid: 9, Target, () => _orders++));
        else
            Shortcuts.Proxy<ScoutProxy>().CheckScoutCondition(Target, () => _orders++);
        Assert.Equal(0, _orders);

        Driver.Tap(Consent);
        Assert.Equal((1, Target), (_orders, Shortcuts.Proxy<CityBuffProxy>().warfeverTargetId));
    }

    private static CastleLandObjData PutCity(int level)
    {
        var city = Put(new CastleLandObjData { objectId = Target, playerRid = 9 });
        city.Level.Value = level;
        return city;
    }

    private static void Settle(uint level, EnumCityBuildingType building)
    {
        // The town center and the player get the same level, so a check may read either.
        Receive(new MsgGS2CLCityInfoReply { Map = new() { Buildings = { Building(1, TownCenter, level), Building(2, building, 1) } } });
        Player.Level = level;

        static BuildingInfo Building(uint id, EnumCityBuildingType type, uint level) => new()
        {
            Id = id, Type = (uint)type, Level = level, Status = BuildingStatus.KBuildingStatusNormal,
            Position = new() { X = 20 + 8 * (int)id, Y = 30 },
        };
    }
}
