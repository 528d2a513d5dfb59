/*
 * Checks the hero model by feeding it server notices and reading the proxies afterwards, without
 * opening a window. The constructor gives the player one hero, Edric; Grow and Learn then change
 * single levels, skills and talents of his. The proxies keep what they are told, so the order of
 * notices within a test matters.
 */
using Protomsg;

namespace Client.Tests;

public sealed class HeroModelTests : PlayerTest
{
    private const int Edric = 1001, Samira = 1002, Ilwen = 1003;
    private const int Root = 10101, Left = 10102, Crown = 10104;
    private const int InfantryAttack = 501, InfantryDefence = 551;

    public HeroModelTests() => Receive(new MsgGS2CLAllHeroNotice { Infos = { Owned(Edric) } });

    private static HeroProxy Heroes => Proxy<HeroProxy>();

    private static HeroProxy.Hero Hero => Heroes.GetHeroByID(Edric)!;

    [Fact]
    public void Power_follows_level_skills_and_the_talents_of_the_page_in_use()
    {
        Assert.Equal(800 + 160, Hero.power);

        Grow(HeroAttributes.KHeroAttrLv, 2);
        Grow(HeroAttributes.KHeroSkillLv, 2, skill: 10011);
        Learn(Root, 2);
        Learn(Root, 3, page: 2);
        // Level 2 adds 100, the skill doubles from 160 to 320, and two talent levels give 40 each.
        // The three levels on page 2 do not count yet.
        Assert.Equal(800 + 100 + 320 + 80, Hero.power);

        // A refused switch must leave page 1 in force; the accepted one brings three levels
        // instead of two, hence 40 more.
        Receive(new MsgGS2CLTalentSwitchIndexReply { HeroId = Edric, TalentIndex = 2, ErrorCode = 101 });
        Assert.Equal(1300, Player.HeroPower());
        Receive(new MsgGS2CLTalentSwitchIndexReply { HeroId = Edric, TalentIndex = 2 });
        Assert.Equal(1340, Player.HeroPower());
    }

    /// <summary>
    /// The full sum is the crown's own point, three for each of two talents below it and three for
    /// the root they share. With the root at 2, only one of its points is lacking.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1 + 3 + 3 + 3)]
    [InlineData(2, 0, 1 + 3 + 3 + 1)]
    [InlineData(3, 3, 1 + 3)]
    public void A_talent_costs_what_it_lacks_and_a_shared_root_once(int root, int left, int points)
    {
        Learn(Root, root);
        Learn(Left, left);

        Assert.Equal(points, Hero.GetUnlockPreTalentPoints(1, Crown, 1));
    }

    [Fact]
    public void A_deputy_brings_skills_but_no_talents()
    {
        var bonuses = Proxy<PlayerAttributeProxy>();
        Grow(HeroAttributes.KHeroSkillLv, 2, skill: 10012);
        Learn(Root, 3);

        var (leading, following) =
            (bonuses.GetHeroAttribute(Edric, isDeldeputyAttr: false), bonuses.GetHeroAttribute(Edric, isDeldeputyAttr: true));

        // The talent supplies the 30 attack and the skill the 40 defence, so a deputy keeps only
        // the defence.
        Assert.Equal((30, 40), (leading[InfantryAttack].origvalue, leading[InfantryDefence].origvalue));
        Assert.Equal((0, 40), (following[InfantryAttack].origvalue, following[InfantryDefence].origvalue));
        Assert.Equal(40 + bonuses.GetCityAttribute(InfantryDefence).origvalue,
            bonuses.GetTroopAttribute(Edric, 0, InfantryDefence).origvalue);
    }

    [Fact]
    public void Only_a_hero_who_joins_during_play_is_new_and_the_whole_list_settles_who_is_owned()
    {
        var (joined, held) = (Listen(CmdConstant.GetNewHero), Hero);

        Receive(new MsgGS2CLUpdateHeroNotice { Info = Owned(Edric, level: 3) });
        // Samira comes as part of a login and Edric is owned already, so neither counts as new.
        Heroes.InitHeroInfo(Owned(Samira, level: 5), isLoginInit: true);
        Heroes.GetHerosBySort(out var own, out _, out _, HeroProxy.SortType.Level);
        Assert.Equal([Samira, Edric], own.Select(hero => hero.config.hero_id));

        Receive(new MsgGS2CLAllHeroNotice { Infos = { Owned(Ilwen) } });
        Assert.Null(held.data);
        // The list before dropped Edric, so the same kind of notice now announces him.
        Receive(new MsgGS2CLUpdateHeroNotice { Info = Owned(Edric) });
        Assert.Equal([Edric, Ilwen], Heroes.GetSummonerHeros().Select(hero => hero.config.hero_id));
        Assert.Equal([Edric], joined.Select(each => each.BodyAs<int>()));
    }

    private static HeroInfo Owned(uint id, uint level = 1) => new()
    {
        HeroId = id, HeroLv = level, Star = 1, TalentIndex = 1, Skills = { new SkillInfo { SkillId = (id * 10) + 1, SkillLv = 1 } },
        Talents = { new TalentInfo { TalentIndex = 1 }, new TalentInfo { TalentIndex = 2 } },
    };

    private static void Grow(HeroAttributes attribute, uint value, uint skill = 0) =>
        Receive(new MsgGS2CLHeroAttrNotice { HeroId = Edric, Attr = attribute, Id = skill, Value = value });

    private static void Learn(uint talent, int level, uint page = 1) => Receive(new MsgGS2CLTalentProgrammeUpdateNotice
    {
        HeroId = Edric, TalentIndex = page, TalentProgramme = new() { TalentId = talent, TalentLv = (uint)level },
    });
}
