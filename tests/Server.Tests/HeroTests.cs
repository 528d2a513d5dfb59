/*
 * Tests how heroes are summoned, raised in stars and skills, awakened and given talents, by
 * requests from a connected player. A test prepares its world with GM commands through With, sends
 * a request and compares the error code, and often logs in again through Stored to see what the
 * server kept. That second login ends the first caller's link, so it has to come after the last
 * request.
 */
using static Protomsg.ErrorCode;

namespace Server.Tests;

public sealed class HeroTests : WorldTest
{
    private const uint Edric = 1001, Samira = 1002, Raider = 9001;
    private const uint Laurel = 503010004, Triumph = 503030004, FabledLaurel = 503010005, Crest = 509001001, BlankCrest = 504010004;
    private const uint Root = 10101, Crown = 10104, OfCavalry = 10201;

    /// <summary>
    /// Ten crests are the exact price, as 10 succeed and 9 do not. The owned and the unknown hero
    /// are refused with ten in the bag, so a lack of crests cannot be the cause.
    /// </summary>
    [Theory]
    [InlineData(Samira, 10, (ErrorCode)0)]
    [InlineData(Samira, 9, KEcgeneralNotEnoughItem)]
    [InlineData(Edric, 10, KEcheroExist)]
    [InlineData(Raider, 10, KEcheroUnknown)]
    public void A_hero_is_summoned_once_and_only_for_crests(uint hero, int crests, ErrorCode code)
    {
        var player = With("hero 1001", $"give 509001002 {crests}", $"give {Crest} {crests}");
        Assert.Equal((int)code, player.Ask<MsgGS2CLSummonHoroReply>(new MsgCL2GSSummonHoroRequest { HeroId = hero }).ErrorCode);
        Assert.Equal(code == 0 ? 2 : 1, Enter().Notice<MsgGS2CLAllHeroNotice>().Infos.Count);
    }

    /// <summary>
    /// Nine Laurels and nine FabledLaurels are in the bag, so those two are not refused for want of
    /// items; Triumph, which was not given, is.
    /// </summary>
    [Theory]
    [InlineData("9 1", Laurel, 1U, KEcheroLvLimit)]
    [InlineData("50 5", Laurel, 1U, KEcheroMaxStar)]
    [InlineData("10 1", Laurel, 0U, KEcheroStarItemLimit)]
    [InlineData("10 1", Laurel, 7U, KEcheroStarItemLimit)]
    [InlineData("10 1", Laurel, uint.MaxValue, KEcheroStarItemLimit)]
    [InlineData("10 1", FabledLaurel, 1U, KEcheroStarItemLimit)]
    [InlineData("10 1", Triumph, 1U, KEcgeneralNotEnoughItem)]
    public void An_impossible_offering_changes_nothing(string growth, uint item, uint count, ErrorCode code)
    {
        var player = With($"hero 1001 {growth}", $"give {Laurel} 9", $"give {FabledLaurel} 9");
        Assert.Equal((int)code, Offer(player, item, count).ErrorCode);
        Assert.Empty(player.Notices);
    }

    [Fact]
    public void Sure_luck_doubles_an_offering_and_each_star_that_it_passes_brings_its_skill()
    {
        Assert.True(Offer(With("hero 1001 10", $"give {Triumph} 2"), Triumph, 2).Lucky);

        var hero = Stored();
        // The doubled offering is worth 4800. Three stars cost 200, 600 and 1800, so the hero ends
        // at star 4 with 2200 left over.
        Assert.Equal((4U, 4800UL - 200 - 600 - 1800), (hero.Star, hero.StarExp));
        Assert.Equal([10011U, 10012U, 10013U, 10014U], hero.Skills.Select(skill => skill.SkillId));
    }

    [Fact]
    public void Skills_rise_at_growing_prices_and_only_a_master_of_all_awakens_once()
    {
        // The 35 crests pay for exactly four rises at 5, 5, 10 and 15. The fifth try is refused
        // because the skill is full. At star 4 a rise is possible again but fails for want of
        // crests, which shows that the four prices were taken.
        var player = With("hero 1001", $"give {Crest} {5 + 5 + 10 + 15}");
        Assert.Equal([0, 0, 0, 0, (int)KEcheroSkillMaxLv], Enumerable.Range(0, 5).Select(_ => RaiseSkill()));
        Assert.Equal((int)KEcheroState, Awaken());

        Gm(player, "hero 1001 40 4");
        Assert.Equal((int)KEcgeneralNotEnoughItem, RaiseSkill());
        Gm(player, "skills 1001 5 5 5 5");
        Assert.Equal((0, (int)KEcheroSkillAwake, (int)KEcheroSkillMaxLv), (Awaken(), Awaken(), RaiseSkill()));

        int RaiseSkill() => player.Ask<MsgGS2CLUpgradeSkillReply>(new MsgCL2GSUpgradeSkillRequest { HeroId = Edric }).ErrorCode;

        int Awaken() => player.Ask<MsgGS2CLAwakSkillReply>(new MsgCL2GSAwakSkillRequest { HeroId = Edric }).ErrorCode;
    }

    /// <summary>
    /// The bag holds three of both items, so Laurel is refused for its kind and the count of 4 for
    /// being one too many.
    /// </summary>
    [Theory]
    [InlineData(Samira, BlankCrest, 1U, KEcheroNotOwned)]
    [InlineData(Edric, Laurel, 1U, KEcitemNotExist)]
    [InlineData(Edric, BlankCrest, 4U, KEcgeneralNotEnoughItem)]
    public void Only_the_right_blank_crests_are_exchanged_for_an_owned_hero(uint hero, uint item, uint count, ErrorCode code)
    {
        var request = new MsgCL2GSExchangeHeroDebrisRequest { HeroId = hero, Exchange = item, ExchangeCount = count };
        var player = With("hero 1001", $"give {BlankCrest} 3", $"give {Laurel} 3");
        Assert.Equal((int)code, player.Ask<MsgGS2CLExchangeHeroDebrisReply>(request).ErrorCode);
    }

    /// <summary>
    /// Root has been raised three times and is full, and six points are left. Crown needs more than
    /// these, so the whole request is refused and page 1 still lists one talent.
    /// </summary>
    [Theory]
    [InlineData(1U, Crown, KEcheroTalentPointLimit)]
    [InlineData(1U, Root, KEcheroTalentLevelIsFull)]
    [InlineData(1U, OfCavalry, KEcheroTalentIdNotExist)]
    [InlineData(4U, Root, KEcheroTalentIndexNotExist)]
    public void A_talent_out_of_reach_raises_none_of_what_it_needs(uint page, uint talent, ErrorCode code)
    {
        var player = With("hero 1001 18 2", $"talent 1001 {Root} {Root} {Root}");
        var request = new MsgCL2GSUpgradeTalentRequest { HeroId = Edric, TalentIndex = page, TalentId = talent };
        Assert.Equal((int)code, player.Ask<MsgGS2CLUpgradeTalentReply>(request).ErrorCode);
        Assert.Equal((6U, 1), (Stored().TalentPoint, Stored().Talents[0].TalentProgramme.Count));
    }

    [Fact]
    public void A_page_that_cannot_be_paid_for_stays_but_one_not_in_use_is_reset_for_nothing()
    {
        var player = With("hero 1001 10", $"talent 1001 {Root}");
        player.Ask<MsgGS2CLUpgradeTalentReply>(new MsgCL2GSUpgradeTalentRequest { HeroId = Edric, TalentIndex = 2, TalentId = Root });

        // Page 1 is in use and page 2 is not, and both hold Root. Changing to page 2 and resetting
        // page 1 have a price; emptying page 2 has none.
        var change = new MsgCL2GSTalentSwitchIndexRequest { HeroId = Edric, TalentIndex = 2 };
        Assert.NotEqual(0, player.Ask<MsgGS2CLTalentSwitchIndexReply>(change).ErrorCode);
        Assert.NotEqual(0, Reset(1));
        Assert.Equal(0, Reset(2));

        var hero = Stored();
        Assert.Equal((1U, 4U), (hero.TalentIndex, hero.TalentPoint));
        Assert.Equal([1, 0, 0], hero.Talents.Select(page => page.TalentProgramme.Count));

        int Reset(uint page) =>
            player.Ask<MsgGS2CLResetTalentReply>(new MsgCL2GSResetTalentRequest { HeroId = Edric, TalentIndex = page }).ErrorCode;
    }

    /// <summary>
    /// The limit counts bytes, not characters: eighteen digits are 18 bytes and fit, while nine ä
    /// and one a are 9 × 2 + 1 = 19 bytes in UTF-8 and do not. Pages count from 1, so page 3 is
    /// Talents[2].
    /// </summary>
    [Theory]
    [InlineData("123456789012345678", (ErrorCode)0)]
    [InlineData("äääääääääa", KEcnameLengthError)]
    [InlineData("", KEcnameLengthError)]
    [InlineData("<b>", KEcnameError)]
    public void A_page_is_named_within_its_bytes(string name, ErrorCode code)
    {
        var request = new MsgCL2GSRenameTalentRequest { HeroId = Edric, TalentIndex = 3, Name = name };
        Assert.Equal((int)code, With("hero 1001").Ask<MsgGS2CLRenameTalentReply>(request).ErrorCode);
        Assert.Equal(code == 0 ? name : "", Stored().Talents[2].TalentName);
    }

    private static MsgGS2CLUpgradeStarReply Offer(Caller player, uint item, uint count) => player.Ask<MsgGS2CLUpgradeStarReply>(
        new MsgCL2GSUpgradeStarRequest { HeroId = Edric, Items = { new StarItemInfo { ItemId = item, Count = count } } });

    private Caller With(params string[] commands)
    {
        var player = Enter();
        Gm(player, commands);
        return player;
    }

    /// <summary>
    /// Reads the heroes from a new entry, not from the old caller's notices; Single fails unless
    /// the player has exactly one.
    /// </summary>
    private HeroInfo Stored() => Enter().Notice<MsgGS2CLAllHeroNotice>().Infos.Single();
}
