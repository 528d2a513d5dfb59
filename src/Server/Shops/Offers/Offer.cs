using SQLite;

namespace Server;

/// <summary>What a player has done with one offer of a mall. One that was never touched has no row.</summary>
[Table("offers")]
internal sealed class Offer : PlayerRow
{
    public RechargeMallType Mall { get; set; }

    /// <summary>The row of the mall's table; for bundles, their group.</summary>
    public int Key { get; set; }

    /// <summary>Purchases; on the road, the stages claimed.</summary>
    public int Count { get; set; }

    public long BuyTime { get; set; }

    public long ClaimTime { get; set; }

    /// <summary>Of supplies, and of a timed pack.</summary>
    public long EndTime { get; set; }

    /// <summary>On the road, the gems bought so far.</summary>
    public long Points { get; set; }

    public static Offer Of(Turn turn, Player player, RechargeMallType mall, int key = 0) =>
        turn.Db.FindWithQuery<Offer>("select * from offers where PlayerId = ? and Mall = ? and Key = ?", player.Id, (int)mall, key)
        ?? new Offer { PlayerId = player.Id, Mall = mall, Key = key };

    public bool IsClaimedToday(Turn turn) => ClaimTime >= OfferRules.StartOfDay(turn.Now);

    /// <summary>The client knows a purchase by its new time, so two in one second must differ.</summary>
    public void MarkBought(Turn turn)
    {
        (Count, BuyTime) = (Count + 1, Math.Max(turn.Now, BuyTime + 1));
        turn.Save(this);
    }

    public void MarkClaimed(Turn turn)
    {
        ClaimTime = turn.Now;
        turn.Save(this);
    }

    public RechargeMallData ToEntry() =>
        new() { MallType = Mall, GoodsId = (uint)Key, BuyTimes = (uint)Count, BuyTime = (ulong)BuyTime, EndTime = (ulong)EndTime };
}
