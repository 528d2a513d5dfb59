/*
 * Hands the client server messages about technologies, VIP points, civilisation and alliance, and
 * reads the resulting bonuses from PlayerAttributeProxy. Each source has its own share of an
 * attribute, so the tests change one source and check that the sum follows and the other shares
 * stay. The last two tests cover features locked behind the town hall and the reminder switches.
 */
using Protomsg;
using static Protomsg.PlayerAttributeType;

namespace Client.Tests;

public sealed class BonusTests : PlayerTest
{
    private const int FoodRate = 111, FreeSeconds = 2, InfantryDefence = 551;

    private static PlayerAttributeProxy Bonuses => Proxy<PlayerAttributeProxy>();

    [Fact]
    public void Sources_add_up_and_a_new_level_replaces_the_old_one()
    {
        Receive(new MsgGS2CLTechInfoUpdateNotice { TechId = 102, Level = 1 });
        Change(Vip(100));
        Assert.Equal((60, 120), (Bonuses.GetCityAttribute(FoodRate).origvalue, Bonuses.GetCityAttribute(FreeSeconds).value));

        // The new level replaces the share of the old one. Of the 160 that follow, 40 come from
        // VIP and 120 from the technology. The raw number counts thousandths, so 160 is 0.16 and
        // is shown as 16 percent.
        Receive(new MsgGS2CLTechInfoUpdateNotice { TechId = 102, Level = 3 });
        Change(Vip(300));

        var food = Bonuses.GetCityAttribute(FoodRate);
        Assert.Equal((160, 0.16f, "16"), (food.origvalue, food.value, food.GetShowValue()));
        Assert.Equal(40, Bonuses.GetCityAttributes(FoodRate, EnumSourceAttr.Vip).origvalue);

        // A full list without any technology takes the 120 away and leaves the 40 of VIP.
        Receive(new MsgGS2CLAllTechNotice());
        Assert.Equal(40, Bonuses.GetCityAttribute(FoodRate).origvalue);
    }

    [Theory]
    [InlineData(99, 0)]
    [InlineData(100, 1)]
    [InlineData(299, 1)]
    [InlineData(300, 2)]
    public void A_vip_level_ends_at_its_points(long points, int level)
    {
        Assert.Equal(level, Player.VipPointToLevel(points));
        // Points beyond the last threshold stay at the level of the last row.
        Assert.Equal(Data.All<VipDefine>()[^1].level, Player.VipPointToLevel(long.MaxValue));
    }

    [Fact]
    public void Another_civilisation_takes_the_bonuses_of_the_last_away()
    {
        Send(CmdConstant.UpdatePlayerCountry, 101);
        Assert.Equal(50, Bonuses.GetCityAttribute(InfantryDefence).origvalue);

        Send(CmdConstant.UpdatePlayerCountry, 201);
        Assert.Equal((0, 50), (Bonuses.GetCityAttribute(InfantryDefence).origvalue, Bonuses.GetCityAttribute(502).origvalue));
    }

    [Fact]
    public void Leaving_the_alliance_ends_what_it_gave()
    {
        var study = Data.All<AllianceStudyDefine>().First(row => row.attrType == 1);
        var (attribute, amount) = Amount.ParseAll(study.buffData).First();
        // Measured first, because other sources may already add to the attribute that the table
        // happens to name.
        var before = Bonuses.GetCityAttribute(attribute).origvalue;
        Change(Attribute(KPlayerAttrGuild, 9));

        Receive(new MsgGS2CLGuildTechInfoUpdateNotice { Info = new() { TechId = (uint)study.studyType, Level = (uint)study.studyLv } });
        Assert.Equal(before + amount, Bonuses.GetCityAttribute(attribute).origvalue);

        // Alliance 0 means none, and the share of the alliance's technology must go without a
        // further message about it.
        Change(Attribute(KPlayerAttrGuild, 0));
        Assert.Equal(before, Bonuses.GetCityAttribute(attribute).origvalue);
    }

    [Fact]
    public void A_feature_opens_with_the_town_hall_and_says_so_until_then()
    {
        Player.Level = 2;
        Assert.False(SystemOpen.IsSystemOpen(EnumSystemOpen.alliance));
        // The check for the closed feature has itself raised the tip, which names the level
        // needed, 3.
        ExpectTip(Text(2000056, 3));

        Player.Level = 3;
        Assert.True(SystemOpen.IsSystemOpen(EnumSystemOpen.alliance));
        Assert.True(SystemOpen.IsSystemClose(EnumSystemOpen.war, autoPopTip: false));
    }

    [Fact]
    public void A_refused_reminder_switch_flips_back()
    {
        // Bits 0 and 4 are set, which are the switches numbered 1 and 5 and the first two entries
        // of the list. Sending 5 turns the second off at once, before any answer, and the refusal
        // turns it on again.
        Player.SetOpenPushInfo(0b1_0001);
        Player.SendPushSetting(5);
        Assert.Equal([true, false, false, false], Player.GetOpenPushInfos().Select(item => item.IsOpen));

        Receive(new MsgGS2CLPushMessageNoticeSetReply { ErrorCode = 101 });
        Assert.Equal([true, true, false, false], Player.GetOpenPushInfos().Select(item => item.IsOpen));
    }

    private static PlayerAttribute Vip(long points) =>
        new() { Type = (uint)KPlayerAttrCurrency, SubType = (uint)CurrencyType.KCurrencyTypeVip, Value = (ulong)points };
}
