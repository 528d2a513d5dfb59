/*
 * Checks the plain values worked out from a battle mail: the troop curve, the counts, the order of
 * armies, the plunder and the names. The tests build small protobuf messages, partly through
 * helpers, hand them to the class concerned and compare the result; no window is opened.
 */
using Protomsg;
using static Protomsg.BRTroopSampleType;

namespace Client.Tests;

/// <summary>What a battle report computes from its mail.</summary>
public sealed class BattleReportTests : MailTest
{
    private const uint Infantry = 10101, Tower = 30501;

    [Fact]
    public void The_curve_has_the_beginning_and_a_point_for_each_sample()
    {
        var curve = CurveOf((100, 1000, KTroopSampleTypeBegin), (150, 800, KTroopSampleTypeRoundTime), (200, 600, KTroopSampleTypeEnd));

        // Time runs from 100 to 200, so 150 lies at 0.5, and 800 of at most 1000 soldiers stand at
        // 0.8. The first point comes twice: once as the beginning and once as the sample itself.
        Assert.Equal([(0f, 1f), (0f, 1f), (0.5f, 0.8f), (1f, 0.6f)],
            curve.GetFormulas().Select(point => (point.lengthPercent, point.heightPercent)));
        Assert.Equal((1000, 600, 1000), (curve.GetBeginArmyCount(), curve.GetEndArmyCount(), curve.GetMaxArmyCount()));

        // With no time between the samples the curve still spans from 0 to 1.
        var atOnce = CurveOf((100, 1000, KTroopSampleTypeBegin), (100, 1000, KTroopSampleTypeEnd));
        Assert.Equal((0, 1), (atOnce.GetFormulas()[0].lengthPercent, atOnce.GetFormulas()[^1].lengthPercent));
    }

    [Fact]
    public void A_curve_without_an_end_a_span_or_a_soldier_still_has_a_size()
    {
        // No soldiers or no span would invite a division by zero. The sum is finite only if both
        // parts are, which checks the two at once.
        Assert.All(
            [CurveOf((100, 0, KTroopSampleTypeBegin)), CurveOf((100, 5, KTroopSampleTypeBegin), (100, 0, KTroopSampleTypeEnd))],
            curve => Assert.All(curve.GetFormulas(), point => Assert.True(float.IsFinite(point.lengthPercent + point.heightPercent))));
        Assert.Empty(CurveOf().GetFormulas());
    }

    [Fact]
    public void Who_has_left_no_longer_remains_and_towers_are_counted_apart()
    {
        var army = new BRArmyData
        {
            IsInit = true, IsLeave = true, InitTroops = { Troops(Infantry, 10) }, CurrentTroops = { Troops(Infantry, 4) },
            SlightWoundTroops = { Troops(Infantry, 3) }, HealTroops = { Troops(Infantry, 1) },
            DeadTroops = { Troops(Infantry, 4), Troops(Tower, 2) },
        };

        // Four soldiers are still in CurrentTroops, but the army has left, so Remaining is 0. The
        // two dead with the tower's id go to Towers and not to Dead.
        Assert.Equal(new TroopCount(Total: 10, Healed: 1, Dead: 4, Serious: 0, Slight: 3, Remaining: 0, Towers: 2), TroopCount.Of([army]));
    }

    [Fact]
    public void The_leaders_army_comes_first_and_its_tower_before_its_soldiers()
    {
        var side = new BREntity { LeaderEntityId = 7, Army = { Army(5, Infantry), Army(6), Army(7, Infantry, Tower) } };

        var armies = ArmyDetail.Of(side);

        // Army 6 has no troops and is left out; 7 leads and so passes 5.
        Assert.Equal([7ul, 5], armies.Select(army => army.Army.EntityId));
        Assert.Equal([Tower, Infantry], armies[0].Soldiers.Select(kind => kind.soldierId));

        static BRArmyData Army(ulong id, params uint[] kinds) =>
            new() { EntityId = id, InitTroops = { kinds.Select(kind => Troops(kind, 5)) } };
    }

    [Fact]
    public void Plunder_ends_at_what_is_no_resource()
    {
        MailResource[] loot = [Good(1, 3, 40), Good(1, 2, 7), Good(2, 3, 9), Good(1, 4, 50)];

        // The third entry has type 2 and ends the counting, so the 50 after it are missing
        // although their type is 1.
        Assert.Equal(new Plunder(Food: 40, Wood: 0, Stone: 0, Gold: 7), Plunder.Of(loot));

        static MailResource Good(uint type, uint id, ulong count) => new(new Resource { ResType = type, SubType = id, Value = count });
    }

    [Fact]
    public void A_fort_bears_its_leaders_name_and_a_free_temple_its_own()
    {
        var fort = Side(BRExtraType.KBrextraTypeGuildBuildingFort,
            new BRExtraGuildBuildingFort { ConfigId = 1, Owner = new() { GuildShortName = "OAK" } });
        var temple = Data.All<TempleDefine>()[0];
        fort.LeaderEntityId = 3;
        // Read before the leader's army is added, when there is only the building's name to put
        // after the short name.
        var nameless = BattleParty.Of(fort).Name;
        fort.Army.Add(new BRArmyData { EntityId = 3, PlayerName = "Maud" });

        Assert.Equal(($"[OAK]{Text(Data.Get<AllianceBuildingTypeDefine>(1).l_nameId)}", "[OAK]Maud"), (nameless, BattleParty.Of(fort).Name));
        Assert.Equal(Text(temple.name),
            BattleParty.Of(Side(BRExtraType.KBrextraTypeTemple, new BRExtraTemple { ConfigId = (uint)temple.id })).Name);
    }

    private static TroopCurve CurveOf(params (long Time, uint Count, BRTroopSampleType Type)[] samples) => new(new BattleMailInfo(new BattleMail
    {
        TroopNumSample = { samples.Select(each => new BRTroopSample { Time = each.Time, RemainTroopNum = each.Count, Type = each.Type }) },
    }));

    private static Protomsg.TroopData Troops(uint id, uint count) => new() { TroopId = id, TroopUints = count };
}
