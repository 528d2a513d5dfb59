/*
 * Opens the tavern's chests. Recruit checks the request, uses a free opening or takes payment,
 * draws the rewards into a list of slots, and then replaces some of them in a fixed order: crests
 * of little use, the hero of the civilisation, and last the goods set by command. Only the final
 * list is granted and shown in the reply. The player's TavernVisits row holds the free openings;
 * VisitsOf and TakeFreeOpening alter it in memory, and it lasts only once the caller saves it.
 */
using Google.Protobuf;
using SQLite;

namespace Server;

/// <summary>The tavern's two chests, which open for free, with keys or for gems.</summary>
internal static class Tavern
{
    /// <summary>The reply lists what was drawn: a hero who was owned already stands in it as a hero, and has become crests.</summary>
    [Handler]
    public static void Recruit(Turn turn, MsgCL2GSRecruitRequest request, MsgGS2CLRecruitReply reply)
    {
        (reply.Type, reply.IsAll, reply.BuyCount, reply.Set) = (request.Type, request.IsAll, request.BuyCount, new ResourceSet());
        var chest = turn.Tables.Find<RecruitDefine>((int)request.Type) ?? throw new Refusal(ErrorCode.KEcrecruitUnknown);
        // When all keys are to be used, BuyCount must be 0; otherwise it may be 1, by which the
        // player agrees to pay gems if the keys don't suffice.
        Refusal.Unless(request.BuyCount <= (request.IsAll ? 0 : 1), ErrorCode.KEcgeneralInvalidParameter);
        var (player, visits) = (turn.Player, VisitsOf(turn, turn.Player));
        var tavern = LevelOf(turn, player) ?? throw new Refusal(ErrorCode.KEccityBuildingNotExisit);

        // Opening all never uses up a free opening. When one is taken, Pay is not called.
        var isFree = !request.IsAll && TakeFreeOpening(turn, visits, tavern, request.Type);
        var openings = isFree ? 1 : Pay(turn, player, chest, request);
        // The list is built at once, because enumerating the query again would draw again, and the
        // steps below overwrite slots by index. One opening may fill several slots.
        var drawn = Enumerable.Range(0, openings).SelectMany(_ => Draw(turn, player, chest).Entries).ToList();
        SpareMasters(turn, player, chest, drawn);

        // The first golden chest brings the hero of the player's civilisation, for which the guide waits.
        var ownHero = turn.Tables.Get<ChooseInfluenceDefine>(player.CampId).hero;
        // Follows SpareMasters so that it can't be swapped away again. It takes the place of the
        // first reward and does not add to the list.
        if (request.Type == RecruitType.KRecruitTypeAdvanced && Heroes.Find(turn, player, ownHero) == null)
            drawn[0] = new Good(GoodKind.Hero, ownHero, 1);

        // Goes last and so wins over the hero above. Prizes beyond the number of slots are lost:
        // of five set for a chest with three rewards, two vanish when the field is cleared.
        foreach (var (slot, prize) in Goods.FromBytes(visits.Prizes ?? []).Entries.Take(drawn.Count).Index())
            drawn[slot] = prize;
        visits.Prizes = null;

        var goods = new Goods(drawn);
        turn.Grant(player, goods.Merged());
        turn.Save(visits);
        turn.Push(player, Notice(visits, request.Type));
        turn.Raise(player, new Deed(DeedKind.Recruited, openings, (long)request.Type));
        // A single opening is shown slot by slot, while opening all sums up equal goods.
        reply.Set = (request.IsAll ? goods.Merged() : goods).ToSet();
    }

    [Entry(EntryOrder.Tavern)]
    public static IMessage[] OnEntry(Turn turn, Player player)
    {
        var visits = VisitsOf(turn, player);
        return [Notice(visits, RecruitType.KRecruitTypeNormal), Notice(visits, RecruitType.KRecruitTypeAdvanced)];
    }

    /// <summary>
    /// Only the silver chest has a count that starts anew each day, so the golden one needs no
    /// notice.
    /// </summary>
    [DayChange]
    public static void OnNewDay(Turn turn, Player player) =>
        turn.Push(player, Notice(VisitsOf(turn, player), RecruitType.KRecruitTypeNormal));

    [Gm("chests", "gives back the tavern's free openings")]
    public static void ResetByCommand(Turn turn, Player player, GmWords words)
    {
        // A blank row under the old id overwrites the old one, which frees both chests and also
        // drops any prizes still waiting. OnEntry then reads the saved row for the notices.
        turn.Save(new TavernVisits { Id = VisitsOf(turn, player).Id, PlayerId = player.Id });
        foreach (var notice in OnEntry(turn, player))
            turn.Push(player, notice);
    }

    [Gm("prizes HERO|ITEM...", "puts these into the next chest, in place of its first rewards")]
    public static void RigByCommand(Turn turn, Player player, GmWords words)
    {
        var visits = VisitsOf(turn, player);
        var prizes = Enumerable.Range(0, words.Count).Select(index =>
            turn.Tables.Find<HeroDefine>((int)words.Number(index, 1, int.MaxValue)) is { } hero
                ? new Good(GoodKind.Hero, hero.hero_id, 1)
                : new Good(GoodKind.Item, words.Row<ItemDefine>(turn, index).item_id, 1));
        visits.Prizes = new Goods(prizes).ToBytes();
        turn.Save(visits);
    }

    private static Goods Draw(Turn turn, Player player, RecruitDefine chest)
    {
        Goods drawn;
        // One promised good discards the whole draw, so the loop ends only if the chest can yield
        // a draw without any.
        do
            drawn = turn.Draw(chest.reward);
        while (drawn.Entries.Any(good => Guide.IsPromised(turn, player, good)));
        return drawn;
    }

    /// <summary>Heroes with crests for all that they can learn leave more to the others, as far as the chest has any for these.</summary>
    private static void SpareMasters(Turn turn, Player player, RecruitDefine chest, List<Good> drawn)
    {
        // Counts the crests in the bag before this opening's rewards are granted, so those just
        // drawn don't make a master yet.
        var masters = Heroes.Of(turn, player).Select(hero => new GrowingHero(turn, player, hero.HeroId))
            .Where(hero => Bag.CountOf(turn, player, hero.Row.hero_debris) >= hero.CrestsToLearn)
            .Select(hero => hero.Row.hero_debris).ToHashSet();
        // Heroes the player doesn't own are included, as their crests are still of use.
        var useful = turn.Tables.All<HeroDefine>().Select(hero => hero.hero_debris).Except(masters).ToHashSet();
        var others = (RewardRules.Shown(turn.Tables, chest.reward) ?? []).FindAll(row => useful.Contains(row.itemid));
        // A slot keeps what was drawn if it holds no master's crests or if no replacement comes
        // from the chest.
        for (var slot = 0; slot < drawn.Count; slot++)
            drawn[slot] = masters.Contains(drawn[slot].Id) && turn.DrawOne(others) is { } other ? other : drawn[slot];
    }

    /// <summary>
    /// Without a tavern the level is 0, and Recruit refuses if the table has no such row.
    /// </summary>
    private static CityPoliceofficeLvDefine? LevelOf(Turn turn, Player player) => turn.Tables.Find<CityPoliceofficeLvDefine>(
        Building.Of(turn, player).Find(building => building.Kind == EnumCityBuildingType.Tavern)?.Level ?? 0);

    private static bool TakeFreeOpening(Turn turn, TavernVisits visits, CityPoliceofficeLvDefine tavern, RecruitType type)
    {
        // The golden chest has no daily count, only a wait set by the tavern's level. It runs from
        // the moment of opening, so free openings don't pile up.
        if (type == RecruitType.KRecruitTypeAdvanced && visits.NextGoldTime <= turn.Now)
        {
            visits.NextGoldTime = turn.Now + tavern.free_serachtime;
            return true;
        }

        // Silver needs both the wait to be over and openings left today: with free_times at 5,
        // counts 0 to 4 pass and 5 does not.
        if (type != RecruitType.KRecruitTypeNormal || visits.NextSilverTime > turn.Now || visits.SilverOpenings >= tavern.free_times)
            return false;

        visits.SilverOpenings++;
        visits.NextSilverTime = turn.Now + turn.Tables.Config.silverBoxCD;
        return true;
    }

    /// <returns>How many chests are paid for. Gems are taken only where they were offered and the key is lacking.</returns>
    private static int Pay(Turn turn, Player player, RecruitDefine chest, MsgCL2GSRecruitRequest request)
    {
        var (key, keysEach) = (chest.recruit_cost[0], chest.recruit_cost[1]);
        // Whole openings only: 7 keys at 2 each make 3. Below one full set this is 0, and the gems
        // then pay for the entire set.
        var affordable = Bag.CountOf(turn, player, key) / keysEach;
        if (affordable == 0)
        {
            // A request to open all carries a BuyCount of 0, so without enough keys it always ends
            // here.
            Refusal.Unless(request.BuyCount > 0, ErrorCode.KEcrecruitItemNotEnough);
            turn.Pay(player, Goods.Gems(turn.Tables.Get<ItemDefine>(key).price_gem) * keysEach);
            return 1;
        }

        // With keys for 12 openings and a limit of 10, ten are opened and the other keys stay in
        // the bag.
        var openings = request.IsAll ? (int)Math.Min(affordable, turn.Tables.Config.boxOpenLimit) : 1;
        turn.Pay(player, Goods.Item(key, keysEach) * openings);
        return openings;
    }

    /// <summary>
    /// Starts the silver count and wait afresh when the day number differs, so a wait never reaches
    /// past midnight by the clock of turn.Now. The golden wait and the prizes are kept. Nothing is
    /// saved here, so a reader gets the right state even if the row is days old.
    /// </summary>
    private static TavernVisits VisitsOf(Turn turn, Player player)
    {
        var visits = turn.RowsOf<TavernVisits>(player).FirstOrDefault() ?? new() { PlayerId = player.Id };
        var day = turn.Now / TimeSpan.SecondsPerDay;
        if (visits.Day != day)
            (visits.Day, visits.SilverOpenings, visits.NextSilverTime) = (day, 0, 0);
        return visits;
    }

    private static IMessage Notice(TavernVisits visits, RecruitType type) => type == RecruitType.KRecruitTypeNormal
        ? new MsgGS2CLNormalRecruitNotice { NextRecruitTime = visits.NextSilverTime, Count = (uint)visits.SilverOpenings }
        : new MsgGS2CLAdvancedRecruitNotice { NextRecruitTime = visits.NextGoldTime };
}

/// <summary>A player's free openings: the silver ones of the last day on which they came, and when each chest is free again.</summary>
[Table("tavern_visits")]
internal sealed class TavernVisits : PlayerRow
{
    public long Day { get; set; }

    public int SilverOpenings { get; set; }

    public long NextSilverTime { get; set; }

    /// <summary>
    /// Zero, as in a new row, means free at once.
    /// </summary>
    public long NextGoldTime { get; set; }

    /// <summary>Goods that a command has put into the next chest.</summary>
    public byte[]? Prizes { get; set; }
}
