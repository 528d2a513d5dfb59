/*
 * Keeps the heroes of a player, one row each, with the hero's whole state serialised as a
 * HeroInfo. Changes made here follow one path: Read parses the bytes into a fresh object, the
 * caller alters it, and Store writes it back, reports the changed power and pushes the hero to the
 * player. Grant creates heroes and turns repeats into crests; Summon and the command go through
 * it. Grown is where level and stars are set together with the talent points and skills that
 * depend on them.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The heroes whom a player owns.</summary>
internal static class Heroes
{
    /// <summary>
    /// Read only when a hero is first granted, so another number here does not alter the records
    /// already stored. Pages count from 1.
    /// </summary>
    private const int TalentPages = 3;

    /// <summary>For <see cref="Payments"/>: the first of a kind joins the player, every further one becomes crests.</summary>
    public static Goods Grant(Turn turn, Player player, int heroId, long count)
    {
        var row = turn.Tables.Find<HeroDefine>(heroId) ?? throw new Refusal(ErrorCode.KEcheroUnknown);
        // Decided before anything is stored, since the new row would make the hero look owned.
        // With 10 crests to a hero, a count of 3 gives the hero and 20 crests to a player without
        // one, and 30 crests to an owner.
        var isNew = Find(turn, player, heroId) == null;
        if (isNew)
        {
            var info = new HeroInfo { HeroId = (uint)heroId, CreateTime = (ulong)turn.Now, TalentIndex = 1, Kill = new() };
            info.Talents.Add(Enumerable.Range(1, TalentPages).Select(page => new TalentInfo { TalentIndex = (uint)page }));
            // The fresh record has no level, points or skills, so Grown hands out everything due
            // at level 1 with the initial stars.
            Store(turn, player, new OwnedHero { PlayerId = player.Id, HeroId = heroId }, Grown(turn, info, 1, row.initStar));
            turn.Raise(player, new Deed(DeedKind.GainedHero, Subject: heroId));
        }

        var crests = turn.Grant(player, Goods.Item(row.hero_debris, row.hero_debris_num) * (isNew ? count - 1 : count));
        return isNew ? new Goods([new Good(GoodKind.Hero, heroId, 1)]) + crests : crests;
    }

    public static List<OwnedHero> Of(Turn turn, Player player) => turn.RowsOf<OwnedHero>(player);

    public static OwnedHero? Find(Turn turn, Player player, long heroId) => Of(turn, player).Find(hero => hero.HeroId == heroId);

    /// <summary>The hero rises as far as the stars allow. At that limit, what the next level takes is kept and no more.</summary>
    public static long AddExperience(Turn turn, Player player, long heroId, long experience) =>
        new GrowingHero(turn, player, heroId).AddExperience(experience);

    /// <summary>For the hero's record. The id of nobody, or of one who is not owned, is passed over.</summary>
    public static void CountKills(Turn turn, Player player, long heroId, long soldiers = 0, long barbarians = 0)
    {
        // Without kills this returns before the lookup, so nothing is saved or pushed.
        if (soldiers + barbarians == 0 || Find(turn, player, heroId) is not { } hero)
            return;

        var info = hero.Read();
        info.Kill.KillArmy += (ulong)soldiers;
        info.Kill.KillNpc += (ulong)barbarians;
        Store(turn, player, hero, info);
    }

    [Entry(EntryOrder.Heroes)]
    public static IMessage[] OnEntry(Turn turn, Player player) =>
        [new MsgGS2CLAllHeroNotice { Infos = { Of(turn, player).Select(hero => hero.Read()) } }];

    /// <summary>
    /// Talents come from the page whose index the hero has in use; what is learnt on the other
    /// pages adds nothing until the player switches.
    /// </summary>
    [Power]
    public static long PowerOf(Turn turn, Player player) => Of(turn, player).Select(hero => hero.Read()).Sum(info =>
        (long)HeroRules.Power(
            turn.Tables, turn.Tables.Get<HeroDefine>((int)info.HeroId), (int)info.HeroLv,
            info.Skills.Select(skill => ((int)skill.SkillId, (int)skill.SkillLv)),
            info.Talents.Where(page => page.TalentIndex == info.TalentIndex).SelectMany(page => page.TalentProgramme)
                .Select(talent => ((int)talent.TalentId, (int)talent.TalentLv))));

    [Handler]
    public static void Summon(Turn turn, MsgCL2GSSummonHoroRequest request, MsgGS2CLSummonHoroReply reply)
    {
        var row = turn.Tables.Find<HeroDefine>((int)request.HeroId);
        Refusal.Unless(row is { hero_debris: > 0, hero_debris_num: > 0 }, ErrorCode.KEcheroUnknown);
        // For an owned hero, Grant would pay back the very number of crests taken below, so the
        // request is refused before the payment.
        Refusal.Unless(Find(turn, turn.Player, row.hero_id) == null, ErrorCode.KEcheroExist);
        turn.Pay(turn.Player, Goods.Item(row.hero_debris, row.hero_debris_num));
        Grant(turn, turn.Player, row.hero_id, 1);
    }

    [Gm("hero ID|own [LEVEL] [STARS]", "gives a hero, or the one of the civilisation, or raises one who is owned")]
    public static void GiveByCommand(Turn turn, Player player, GmWords words)
    {
        var row = words.Text(0) == "own"
            ? turn.Tables.Get<HeroDefine>(turn.Tables.Get<ChooseInfluenceDefine>(player.CampId).hero)
            : words.Row<HeroDefine>(turn, 0);
        if (Find(turn, player, row.hero_id) == null)
            Grant(turn, player, row.hero_id, 1);

        // Looked up again because Grant returns goods and not the row it stored.
        var hero = Find(turn, player, row.hero_id)!;
        var info = hero.Read();
        // The level table is kept by quality, so the highest level is that of the hero's own
        // quality. Both ranges below start at the present value, which is also the fallback.
        var highest = turn.Tables.All<HeroUpDefine>().Where(step => step.hero_quality == row.hero_quality).Max(step => step.lv);
        var level = words.Number(1, (int)info.HeroLv, highest, fallback: (int)info.HeroLv);
        Store(turn, player, hero, Grown(turn, info, level, words.Number(2, (int)info.Star, row.star, fallback: (int)info.Star)));
    }

    /// <summary>Sets level and stars, with the talent points and the skills that come with them.</summary>
    public static HeroInfo Grown(Turn turn, HeroInfo info, int level, int stars)
    {
        var row = turn.Tables.Get<HeroDefine>((int)info.HeroId);
        // HistoryTalentPoint is the total handed out so far, so only the difference is new. If the
        // total for the new level and stars is 12 and 9 were given before, 3 are added to both
        // fields, and points already spent are not given again.
        var points = (uint)HeroRules.TalentPoints(turn.Tables, row, level, stars) - info.HistoryTalentPoint;
        (info.HeroLv, info.Star) = ((uint)level, (uint)stars);
        info.TalentPoint += points;
        info.HistoryTalentPoint += points;
        // Relies on the stored skills being the first ones of the row's list, in its order. The
        // walk stops at the first skill that needs more stars, even if a later one needs fewer.
        // With skills that open at 1, 1, 3 and 5 stars, a hero who has two and reaches 3 stars
        // gains just the third.
        var unlocked = row.skill.Skip(info.Skills.Count).TakeWhile(id => turn.Tables.Get<HeroSkillDefine>(id).open <= stars).ToList();
        info.Skills.Add(unlocked.Select(id => new SkillInfo { SkillId = (uint)id, SkillLv = 1 }));
        return info;
    }

    /// <summary>
    /// The row is saved before the power is reported as changed, because PowerOf reads the stored
    /// rows. Altering a HeroInfo from Read without coming here changes nothing lasting.
    /// </summary>
    private static void Store(Turn turn, Player player, OwnedHero hero, HeroInfo info)
    {
        hero.Info = info.ToByteArray();
        turn.Save(hero);
        turn.PowerChanged(player);
        turn.Push(player, new MsgGS2CLUpdateHeroNotice { Info = info });
    }
}

/// <summary>
/// HeroId stands in a column of its own as well as in the bytes, so that Find can match a hero
/// without parsing.
/// </summary>
[Table("heroes")]
internal sealed class OwnedHero : PlayerRow
{
    public int HeroId { get; set; }

    /// <summary>The hero as the wire describes one.</summary>
    public byte[] Info { get; set; } = [];

    public HeroInfo Read() => HeroInfo.Parser.ParseFrom(Info);
}
