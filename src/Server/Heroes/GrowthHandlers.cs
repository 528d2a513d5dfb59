/*
 * Spends items on a hero's growth. The handlers open a GrowingHero for the player and the hero,
 * test the rules with Refusal.Unless, and leave the change itself to that object; Exchange needs
 * only its table row and moves crests within the bag. Levels and stars take turns: Study works
 * while the level is below LevelLimit, UpgradeStar once it is reached. Skills follow from crests
 * in UpgradeSkill, and Awaken adds one more at no price when the others are learnt.
 */
namespace Server;

/// <summary>What a player feeds a hero: experience, laurels for the stars, and crests for the skills.</summary>
internal static class GrowthHandlers
{
    /// <summary>The first argument is the hero.</summary>
    [ItemEffect(ItemType.KItemTypeFunction, (int)ItemFunctionSubType.KItemSubTypeHeroLevelExp)]
    public static Goods Study(Turn turn, ItemUse use)
    {
        var hero = new GrowingHero(turn, use.Player, (long)use.Arguments.FirstOrDefault());
        // A missing row for the next level means that the table ends here. This is asked before
        // the star limit, so a hero at the very top is told of the highest level and not sent to
        // gather stars.
        Refusal.Unless(HeroRules.LevelRow(turn.Tables, hero.Row, hero.Level + 1) != null, ErrorCode.KEcheroMaxLv);
        Refusal.Unless(hero.Level < hero.LevelLimit, ErrorCode.KEcheroStarLimit);
        hero.AddExperience(use.Total);
        return Goods.None;
    }

    /// <summary>The luck of the items adds up to the chance, in per cent, that they count double.</summary>
    [Handler]
    public static void UpgradeStar(Turn turn, MsgCL2GSUpgradeStarRequest request, MsgGS2CLUpgradeStarReply reply)
    {
        var hero = new GrowingHero(turn, turn.Player, request.HeroId);
        Refusal.Unless(hero.Stars < hero.Row.star, ErrorCode.KEcheroMaxStar);
        Refusal.Unless(hero.Level >= hero.LevelLimit, ErrorCode.KEcheroLvLimit);
        // The counts are summed over the whole request, so three of one item and two of another
        // fill five slots.
        Refusal.Unless(request.Items.Sum(item => item.Count) is > 0 and <= HeroRules.StarSlots, ErrorCode.KEcheroStarItemLimit);

        var (experience, luck) = (0L, 0L);
        foreach (var item in request.Items)
        {
            // The same item may be worth different amounts to heroes of different quality, so the
            // row must match both. An item without such a row refuses the request.
            var row = turn.Tables.All<HeroStarExpDefine>()
                .FirstOrDefault(offer => offer.itemID == item.ItemId && offer.rareGroup == hero.Row.hero_quality);
            Refusal.Unless(row != null, ErrorCode.KEcheroStarItemLimit);
            turn.Pay(turn.Player, Goods.Item(row.itemID, item.Count));
            (experience, luck) = (experience + (row.exp * item.Count), luck + (row.lucky * item.Count));
        }

        // Next(100) yields 0 to 99, so a luck of 30 wins on 0 to 29, a luck of 0 never wins and
        // 100 or more always does. Two items of 50 experience and 15 luck each give 100
        // experience, or 200 in 30 of 100 cases.
        reply.Lucky = turn.Dice.Next(100) < luck;
        hero.AddStarExperience(reply.Lucky ? experience * 2 : experience);
    }

    [Handler]
    public static void UpgradeSkill(Turn turn, MsgCL2GSUpgradeSkillRequest request, MsgGS2CLUpgradeSkillReply reply)
    {
        reply.HeroId = request.HeroId;
        var hero = new GrowingHero(turn, turn.Player, request.HeroId);
        // Skills that the hero's row does not list take no part in the draw or in the price.
        var skills = hero.Info.Skills.Where(skill => hero.Row.skill.Contains((int)skill.SkillId)).ToList();
        var open = skills.FindAll(skill => skill.SkillLv < HeroRules.MaxSkillLevel);
        Refusal.Unless(open.Count > 0, ErrorCode.KEcheroSkillMaxLv);
        // Skills start at level 1, so levels 3, 2 and 1 make 2 + 1 + 0 = 3 upgrades done. Those
        // already at the highest level still count here, though they can't be drawn.
        var price = HeroRules.SkillPrice(turn.Tables, hero.Row, upgradesDone: skills.Sum(skill => (int)skill.SkillLv - 1));
        turn.Pay(turn.Player, Goods.Item(hero.Row.hero_debris, price));

        var raised = hero.RaiseSkill((int)open[turn.Dice.Next(open.Count)].SkillId);
        reply.Skills.Add(raised);
        turn.Raise(turn.Player, new Deed(DeedKind.RaisedSkill, Subject: request.HeroId, Detail: raised.SkillLv));
    }

    [Handler]
    public static void Awaken(Turn turn, MsgCL2GSAwakSkillRequest request, MsgGS2CLAwakSkillReply reply)
    {
        reply.HeroId = request.HeroId;
        var hero = new GrowingHero(turn, turn.Player, request.HeroId);
        Refusal.Unless(hero.Row.awakening_skills > 0, ErrorCode.KEcheroSkillNotFound);
        Refusal.Unless(hero.Info.Skills.All(skill => skill.SkillId != hero.Row.awakening_skills), ErrorCode.KEcheroSkillAwake);
        Refusal.Unless(hero.HasLearntAll, ErrorCode.KEcheroState);
        hero.RaiseSkill(hero.Row.awakening_skills);
    }

    /// <summary>Blank crests become an owned hero's, one for one.</summary>
    [Handler]
    public static void Exchange(Turn turn, MsgCL2GSExchangeHeroDebrisRequest request, MsgGS2CLExchangeHeroDebrisReply reply)
    {
        var row = new GrowingHero(turn, turn.Player, request.HeroId).Row;
        // The first test keeps a row without an exchange item, which holds 0, from matching a
        // request for item 0.
        Refusal.Unless(row.exchange > 0 && request.Exchange == row.exchange && request.ExchangeCount > 0, ErrorCode.KEcitemNotExist);
        turn.Pay(turn.Player, Goods.Item(row.exchange, request.ExchangeCount));
        turn.Grant(turn.Player, Goods.Item(row.hero_debris, request.ExchangeCount));
    }

    [Gm("skills HERO LEVEL...", "raises the unlocked skills of an owned hero to these levels, in the order of their slots")]
    public static void RaiseByCommand(Turn turn, Player player, GmWords words)
    {
        var hero = new GrowingHero(turn, player, words.Row<HeroDefine>(turn, 0).hero_id);
        foreach (var (slot, skill) in hero.Info.Skills.Take(hero.Row.skill.Count).Index())
        {
            // Word 0 is the hero, so slot 0 reads word 1. The level is read again on each pass, so
            // the loop ends only because RaiseSkill raises this same skill object. A skill already
            // above the wanted level stays as it is.
            while (skill.SkillLv < words.Number(slot + 1, 1, HeroRules.MaxSkillLevel, fallback: 1))
                hero.RaiseSkill((int)skill.SkillId);
        }
    }
}
