/*
 * Reads and changes the balances that a player holds, one field of the player per currency. Giving
 * and taking both end in one private change, which adds a signed amount, refuses a result below
 * zero and only then stores it. Taking gems may touch two balances, the free and the paid.
 */
using static Protomsg.CurrencyType;

namespace Server;

/// <summary>The currencies of a player. Features go through <see cref="Payments"/>.</summary>
internal static class Purse
{
    public static long AmountOf(this Player player, CurrencyType currency) => currency switch
    {
        KCurrencyTypeEmoney => player.Gems,
        KCurrencyTypeGold => player.Gold,
        KCurrencyTypeFood => player.Food,
        KCurrencyTypeWood => player.Wood,
        KCurrencyTypeStone => player.Stone,
        KCurrencyTypeVip => player.VipPoints,
        KCurrencyTypePersonalPoint => player.Merit,
        KCurrencyTypeFeeEmoney => player.PaidGems,
        KCurrencyTypeAp => player.ActionPoints,
        _ => 0,
    };

    public static void Give(Turn turn, Player player, CurrencyType currency, long count) => Change(turn, player, currency, count);

    /// <summary>Of gems it takes the free ones first.</summary>
    public static void Take(Turn turn, Player player, CurrencyType currency, long count)
    {
        // With 30 free and 50 paid gems, a price of 45 gives 15 here: the free ones then change by
        // 15 - 45 = -30, the paid ones by -15. For other currencies it is 0.
        var paidGems = currency == KCurrencyTypeEmoney ? Math.Max(0, count - player.Gems) : 0;
        Change(turn, player, currency, paidGems - count);
        Change(turn, player, KCurrencyTypeFeeEmoney, -paidGems);
    }

    private static void Change(Turn turn, Player player, CurrencyType currency, long by)
    {
        // Must come before the balance is read below, so that the sum starts from the points
        // caught up.
        if (currency == KCurrencyTypeAp)
            ActionPoints.CatchUp(turn, player);

        var amount = Goods.Add(player.AmountOf(currency), by);
        Refusal.Unless(amount >= 0, ErrorCode.KEcgeneralNotEnoughResource);
        // Action points above int.MaxValue fall through to the refusal, as does a currency without
        // a field.
        _ = currency switch
        {
            KCurrencyTypeEmoney => player.Gems = amount,
            KCurrencyTypeGold => player.Gold = amount,
            KCurrencyTypeFood => player.Food = amount,
            KCurrencyTypeWood => player.Wood = amount,
            KCurrencyTypeStone => player.Stone = amount,
            KCurrencyTypeVip => player.VipPoints = amount,
            KCurrencyTypePersonalPoint => player.Merit = amount,
            KCurrencyTypeFeeEmoney => player.PaidGems = amount,
            KCurrencyTypeAp when amount <= int.MaxValue => player.ActionPoints = amount,
            _ => throw new Refusal(ErrorCode.KEcgeneralFailedInAddResource),
        };
        if (currency == KCurrencyTypeVip)
            Attributes.Changed(turn, player);
    }
}
