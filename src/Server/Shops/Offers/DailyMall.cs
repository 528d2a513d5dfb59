/*
 * Offers a free box and a set of bargains that share one mall type in the offers table. The box
 * uses ClaimTime and travels as the date in the full list, while each bargain uses BuyTime and has
 * an entry of its own. Nothing is reset at midnight: both are open again as soon as their time
 * lies before the start of the day.
 */
using static Protomsg.RechargeMallType;

namespace Server;

/// <summary>The free box and the bargains, each once a day.</summary>
internal sealed class DailyMall : Mall
{
    /// <summary>The text with the name of the free box.</summary>
    private const string FreeBoxName = "1975069";

    protected override RechargeType Products => RechargeType.KRechargeTypeDaily;

    /// <summary>
    /// The box has the default key 0 and the bargains have their row ids, so a bargain with id 0
    /// would share its record.
    /// </summary>
    public static Offer FreeBox(Turn turn, Player player) => Offer.Of(turn, player, KRechargeMallTypeDaily);

    [Handler]
    public static void Claim(Turn turn, MsgCL2GSRechargeReceiveDailyRequest request, MsgGS2CLRechargeReceiveDailyReply reply)
    {
        var box = FreeBox(turn, turn.Player);
        Refusal.Unless(!box.IsClaimedToday(turn), ErrorCode.KEcrechargeAlreadyReceived);
        box.MarkClaimed(turn);
        turn.Grant(turn.Player, FreeBoxGoods(turn));
        // Only the full list carries the date of the box, so a single entry would not tell the
        // client of the claim.
        TellAll(turn, turn.Player);
    }

    /// <summary>Sends on the free box of the last day on which the player was here.</summary>
    [OnDeed]
    public static void OnComing(Turn turn, Player player, Deed deed)
    {
        // Detail is a day number: 3 becomes 259200, the second at which that day began. A
        // ClaimTime below it means that the box was left unclaimed that day; Detail 0 sends
        // nothing.
        var lastDay = deed.Detail * TimeSpan.SecondsPerDay;
        if (deed.Kind == DeedKind.CameToday && lastDay > 0 && FreeBox(turn, player).ClaimTime < lastDay
            && IsOpen(turn, Building.TownHallLevel(turn.Db, player.Id)))
            Unclaimed.Send(turn, player, MailType.KMailActivityOpenServerReward, FreeBoxGoods(turn), FreeBoxName);
    }

    protected override IEnumerable<RechargeMallData> Entries(Turn turn, Player player) =>
        turn.Tables.All<RechargeDailySpecialDefine>().Select(row => Entry(Offer.Of(turn, player, KRechargeMallTypeDaily, row.id)));

    protected override void Sell(Turn turn, Player player, PriceDefine price)
    {
        var row = turn.Tables.Get<RechargeDailySpecialDefine>(price.recharge_type_id);
        var offer = Offer.Of(turn, player, KRechargeMallTypeDaily, row.id);
        // The first hero in the list who is not yet awakened decides the package. With packages
        // 501 and 502 and only the first hero awakened, it is 502; with both awakened the default
        // pair gives 0, which is refused below.
        var package = row.hero_limit.Zip(row.item_package).FirstOrDefault(pair => !IsAwakened(turn, player, pair.First)).Second;
        Refusal.Unless(package > 0 && offer.BuyTime < OfferRules.StartOfDay(turn.Now), ErrorCode.KEcrechargeCompleted);
        offer.MarkBought(turn);
        turn.Grant(player, turn.Draw(package));
        Tell(turn, player, Entry(offer));
        GrantGems(turn, player, row.rechargeProgress);
        BoughtGift.Send(turn, player, row.alliance_gift, price.id);
    }

    private static Goods FreeBoxGoods(Turn turn) => turn.Draw(turn.Tables.Config.rechargeDailyGift);

    /// <summary>
    /// Judged by the sum of skill levels: with four skills and a maximum of 5, it takes 20. A hero
    /// whom the player lacks gives null, and that comparison is false.
    /// </summary>
    private static bool IsAwakened(Turn turn, Player player, int heroId) =>
        turn.Tables.Get<HeroDefine>(heroId) is { awakening_skills: > 0 } row
        && Heroes.Find(turn, player, heroId)?.Read().Skills.Sum(skill => skill.SkillLv) >= HeroRules.MaxSkillLevel * row.skill.Count;

    private static RechargeMallData Entry(Offer offer)
    {
        var entry = offer.ToEntry();
        entry.BuyDate = OfferRules.DateOf(offer.BuyTime);
        return entry;
    }
}
