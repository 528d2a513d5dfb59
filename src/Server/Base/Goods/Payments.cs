namespace Server;

/// <summary>The only way in which goods come to a player and go. What changes is pushed.</summary>
internal static class Payments
{
    /// <summary>Takes all of the price, or refuses with the code of what is lacking.</summary>
    public static void Pay(this Turn turn, Player player, Goods price)
    {
        foreach (var good in price.Merged().Entries)
        {
            switch (good.Kind)
            {
                case GoodKind.Currency:
                    Purse.Take(turn, player, (CurrencyType)good.Id, good.Count);
                    turn.Raise(player, new Deed(DeedKind.Spent, good.Count, good.Id));
                    break;
                case GoodKind.Item:
                    Bag.Change(turn, player, good.Id, -good.Count);
                    break;
                case GoodKind.Soldiers:
                    Troops.Change(turn, player, good.Id, -good.Count);
                    break;
                default:
                    throw new Refusal(ErrorCode.KEcgeneralInvalidParameter);
            }
        }
    }

    /// <summary>Pays for not waiting: gems for the time, and for whatever the player lacks of the cost.</summary>
    public static void PayAtOnce(this Turn turn, Player player, EnumSpeedUpType queue, float seconds, Cost cost = default) =>
        turn.Pay(player, TimedWork.PriceAtOnce(turn, player, queue, seconds, cost));

    /// <returns>What the player has got, entry by entry: a hero who is owned already comes as crests.</returns>
    public static Goods Grant(this Turn turn, Player player, Goods goods) =>
        new(goods.Entries.SelectMany(good => Grant(turn, player, good).Entries));

    /// <summary>
    /// Gives what was stored long ago. Items and soldiers that a later version or a hot fix has dropped since wait until they are back.
    /// </summary>
    /// <returns>What the player has got by now.</returns>
    public static Goods GrantStored(this Turn turn, Player player, Goods stored)
    {
        var goods = stored.Entries.ToLookup(good => good.Kind switch
        {
            GoodKind.Item => turn.Tables.Find<ItemDefine>(good.Id) != null,
            GoodKind.Soldiers => turn.Tables.Find<TroopDefine>(good.Id) != null,
            GoodKind.Hero => turn.Tables.Find<HeroDefine>(good.Id) != null,
            _ => true,
        });
        foreach (var (kind, id, count) in goods[false])
        {
            if (kind == GoodKind.Item)
                Bag.SetAside(turn, player, id, count);
            else if (kind == GoodKind.Soldiers)
                Troops.SetAside(turn, player.Id, id, count);
        }

        return turn.Grant(player, new Goods(goods[true]));
    }

    private static Goods Grant(Turn turn, Player player, Good good)
    {
        switch (good.Kind)
        {
            case GoodKind.Currency:
                Purse.Give(turn, player, (CurrencyType)good.Id, good.Count);
                break;
            case GoodKind.Item:
                Bag.Change(turn, player, good.Id, good.Count);
                break;
            case GoodKind.Soldiers:
                Troops.Change(turn, player, good.Id, good.Count);
                break;
            case GoodKind.Hero:
                return Heroes.Grant(turn, player, good.Id, good.Count);
            default:
                throw new Refusal(ErrorCode.KEcgeneralInvalidParameter);
        }

        return new Goods([good]);
    }
}
