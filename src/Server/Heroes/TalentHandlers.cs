/*
 * Lets a player learn, switch, reset and name the talent pages of a hero. The handlers open a
 * GrowingHero, pick a page from it and change that page in place. After a change to talents or to
 * the page in use, SettleTalents must run, and the message it returns goes to the player; a new
 * name needs only Store. Learn is shared by the player's request and the command, and does its
 * checks before it touches the page.
 */
namespace Server;

/// <summary>A hero's three pages of talents. Each has all the hero's points to spend; only the page in use counts.</summary>
internal static class TalentHandlers
{
    [Handler]
    public static void Upgrade(Turn turn, MsgCL2GSUpgradeTalentRequest request, MsgGS2CLUpgradeTalentReply reply)
    {
        var hero = new GrowingHero(turn, turn.Player, request.HeroId);
        Learn(turn, turn.Player, hero, hero.Page(request.TalentIndex), (int)request.TalentId);
    }

    [Handler]
    public static void Switch(Turn turn, MsgCL2GSTalentSwitchIndexRequest request, MsgGS2CLTalentSwitchIndexReply reply)
    {
        (reply.HeroId, reply.TalentIndex) = (request.HeroId, request.TalentIndex);
        var hero = new GrowingHero(turn, turn.Player, request.HeroId);
        // Tested before the payment, so that choosing the page already in use costs nothing.
        Refusal.Unless(hero.Page(request.TalentIndex).TalentIndex != hero.Info.TalentIndex, ErrorCode.KEcheroTalentIndexSame);
        Bag.UseOrBuy(turn, turn.Player, turn.Tables.Config.talentResetItemID);
        // Must be set before SettleTalents is called below, which would otherwise work from the
        // old page.
        hero.Info.TalentIndex = request.TalentIndex;

        // The client changes the page on the reply, and the points are the new page's.
        turn.Then(hero.SettleTalents());
    }

    /// <summary>Only the page in use has a price.</summary>
    [Handler]
    public static void Reset(Turn turn, MsgCL2GSResetTalentRequest request, MsgGS2CLResetTalentReply reply)
    {
        var hero = new GrowingHero(turn, turn.Player, request.HeroId);
        var page = hero.Page(request.TalentIndex);
        // An empty page is refused before the price is taken, so nobody pays to clear nothing.
        Refusal.Unless(page.TalentProgramme.Count > 0, ErrorCode.KEcheroTalentIdNotExist);
        if (page.TalentIndex == hero.Info.TalentIndex)
            Bag.UseOrBuy(turn, turn.Player, turn.Tables.Config.talentResetItemID);

        page.TalentProgramme.Clear();
        turn.Push(
            turn.Player, new MsgGS2CLTalentInfoUpdateNotice { HeroId = request.HeroId, TalentIndex = page.TalentIndex, TalentInfo = page });
        turn.Push(turn.Player, hero.SettleTalents());
    }

    [Handler]
    public static void Rename(Turn turn, MsgCL2GSRenameTalentRequest request, MsgGS2CLRenameTalentReply reply)
    {
        (reply.HeroId, reply.TalentIndex, reply.Name) = (request.HeroId, request.TalentIndex, request.Name);
        var hero = new GrowingHero(turn, turn.Player, request.HeroId);
        Refusal.Unless(HeroRules.FitsTalentPage(turn.Tables, request.Name), ErrorCode.KEcnameLengthError);
        Refusal.Unless(turn.World.Names.IsFit(request.Name), ErrorCode.KEcnameError);
        hero.Page(request.TalentIndex).TalentName = request.Name;
        // A name moves no points, so the hero is stored without settling the talents.
        hero.Store();
    }

    [Gm("talent HERO TALENT...", "spends a point on each talent of the page in use, and more on what it needs")]
    public static void LearnByCommand(Turn turn, Player player, GmWords words)
    {
        var hero = new GrowingHero(turn, player, words.Row<HeroDefine>(turn, 0).hero_id);
        // Word 0 is the hero, so the talents start at 1. They are learnt one after the other, each
        // seeing the levels left by those before it; naming a talent twice raises it twice.
        for (var i = 1; i < words.Count; i++)
            Learn(turn, player, hero, hero.Page(hero.Info.TalentIndex), (int)words.Number(i, 1, int.MaxValue));
    }

    /// <summary>Raises a talent by one level, together with all that it needs and the page lacks.</summary>
    private static void Learn(Turn turn, Player player, GrowingHero hero, TalentInfo page, int talentId)
    {
        // A talent's tree is read from its row for level 1. An unknown talent falls back to tree 0
        // and is refused unless the hero's row lists that.
        var tree = turn.Tables.Find<HeroTalentGainTreeDefine>(talentId, 1)?.gainTree ?? 0;
        Refusal.Unless(hero.Row.talent.Contains(tree), ErrorCode.KEcheroTalentIdNotExist);
        Refusal.Unless(
            turn.Tables.Find<HeroTalentGainTreeDefine>(talentId, LevelOf(talentId) + 1) != null, ErrorCode.KEcheroTalentLevelIsFull);
        // Maps each talent that must rise to the level it must reach. If the chosen talent goes
        // from 1 to 2 and needs another that goes from 0 to 3, the points are 1 + 3 = 4. The sum
        // has to be taken before the loop below, as LevelOf reads the page as it stands.
        var wanted = HeroRules.TalentsToRaise(turn.Tables, LevelOf, talentId, LevelOf(talentId) + 1);
        var points = wanted.Sum(talent => talent.Value - LevelOf(talent.Key));
        // The whole price is checked at once, so a page never receives the needed talents without
        // the chosen one.
        Refusal.Unless(points <= hero.PointsLeftOn(page), ErrorCode.KEcheroTalentPointLimit);

        foreach (var (id, level) in wanted.OrderBy(talent => talent.Key))
        {
            // A talent not yet learnt has no entry on the page and counts as level 0, so its entry
            // is made here.
            if (Learnt(id) is not { } talent)
                page.TalentProgramme.Add(talent = new TalentProgramme { TalentId = (uint)id });
            talent.TalentLv = (uint)level;
            // The notice gets a copy, because the entry on the page can rise again in the same
            // turn when a command names several talents.
            turn.Push(player, new MsgGS2CLTalentProgrammeUpdateNotice
            {
                HeroId = hero.Info.HeroId, TalentIndex = page.TalentIndex, TalentProgramme = talent.Clone(),
            });
        }

        turn.Push(player, hero.SettleTalents());

        // The other pages are emptied for nothing.
        if (page.TalentIndex == hero.Info.TalentIndex)
            turn.Raise(player, new Deed(DeedKind.LearntTalent, points, Subject: hero.Row.hero_id));

        TalentProgramme? Learnt(int id) => page.TalentProgramme.FirstOrDefault(talent => talent.TalentId == id);

        int LevelOf(int id) => (int)(Learnt(id)?.TalentLv ?? 0);
    }
}
