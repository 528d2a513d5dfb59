using Protomsg;
using Holdings = System.Collections.Generic.List<System.Collections.Generic.KeyValuePair<int, int>>;
using Selection = System.Collections.Generic.Dictionary<Tables.ItemDefine, int>;

namespace Client;

/// <summary>Chooses the packs and chests that make up for a shortage. Chests are opened only when the packs do not suffice.</summary>
internal static class ShortageCover
{
    /// <summary>Fills the two maps by currency. From the first currency that cannot be covered on, all count as not enough.</summary>
    /// <param name="resTypeAndLackNums">Each currency with the amount that is missing.</param>
    public static void Choose(
        IEnumerable<KeyValuePair<int, long>> resTypeAndLackNums, Dictionary<int, Selection> m_QuickUseResAnswer,
        Dictionary<int, bool> m_IsEnough)
    {
        m_QuickUseResAnswer.Clear();
        m_IsEnough.Clear();
        var chests = ResourceItems.Chests();
        var chestsLeft = ResourceItems.Holdings(chests);
        var isEnough = true;
        foreach (var (currency, lack) in resTypeAndLackNums)
        {
            var chosen = new Selection();
            var packs = ResourceItems.For(currency, inclueGift: false);
            var rest = Cover(chosen, lack, packs, ResourceItems.Holdings(packs), currency);
            if (rest > 0 && Cover(chosen, rest, chests, chestsLeft, currency) > 0)
                isEnough = false;
            if (chosen.Count > 0)
                (m_QuickUseResAnswer[currency], m_IsEnough[currency]) = (chosen, isEnough);
        }
    }

    public static void Use(Dictionary<int, Selection> ItemsAndNum)
    {
        var entries = new List<ItemParamInfo>();
        foreach (var (currency, chosen) in ItemsAndNum)
        {
            foreach (var (row, count) in chosen)
            {
                entries.Add(new ItemParamInfo { ItemId = (uint)row.item_id, Count = (uint)count });
                if (!Proxy<BagProxy>().IsChest(row))
                    continue;

                ResourceItems.Choose(row, currency, out var index, out _);
                entries[^1].Params.Add((ulong)index);
            }
        }

        Proxy<BagProxy>().QuickUseMultiProps(entries, 0, 0, MultiItemUseType.KMultiItemUseTypeResource);
    }

    public static bool Suffice(long need, List<ItemDefine> items, Holdings itemIndexs, int Type) =>
        itemIndexs.Count > 0 && itemIndexs.Sum(holding => holding.Key * ResourceItems.AmountIn(items[holding.Value], Type)) >= need;

    /// <summary>
    /// Takes one item after another: the largest of the smaller ones while these together cover the need, else the smallest that
    /// covers it alone.
    /// </summary>
    /// <param name="propNumAndIndexs">By rising amount. What is taken leaves it.</param>
    public static void TakeFew(Selection Answer, long need, List<ItemDefine> items, Holdings propNumAndIndexs, int currencyType)
    {
        var amounts = items.ConvertAll(row => ResourceItems.AmountIn(row, currencyType));
        while (need > 0 && propNumAndIndexs.Count > 0)
        {
            var (pick, smaller) = (0, 0L);
            for (; pick < propNumAndIndexs.Count && amounts[propNumAndIndexs[pick].Value] < need; pick++)
                smaller += propNumAndIndexs[pick].Key * amounts[propNumAndIndexs[pick].Value];
            if (pick == propNumAndIndexs.Count || smaller >= need)
                pick--;

            var (count, index) = propNumAndIndexs[pick];
            if (count == 1)
                propNumAndIndexs.RemoveAt(pick);
            else
                propNumAndIndexs[pick] = new(count - 1, index);
            Answer[items[index]] = Answer.GetValueOrDefault(items[index]) + 1;
            need -= amounts[index];
        }
    }

    /// <summary>Takes all that gives the currency, and returns how much that is. A chest that would give another is left.</summary>
    public static long TakeAll(Selection Answer, List<ItemDefine> items, Holdings itemIndexs, int currencyType)
    {
        long sum = 0;
        for (var i = itemIndexs.Count - 1; i >= 0; i--)
        {
            var (count, index) = itemIndexs[i];
            if (ResourceItems.AmountIn(items[index], currencyType) is not (> 0 and var amount))
                continue;

            Answer[items[index]] = count;
            sum += amount * count;
            itemIndexs.RemoveAt(i);
        }

        return sum;
    }

    /// <summary>Returns what is still missing.</summary>
    private static long Cover(Selection chosen, long need, List<ItemDefine> rows, Holdings holdings, int currency)
    {
        if (!Suffice(need, rows, holdings, currency))
            return need - TakeAll(chosen, rows, holdings, currency);

        var sorted = holdings.OrderBy(holding => ResourceItems.AmountIn(rows[holding.Value], currency)).ToList();
        holdings.Clear();
        holdings.AddRange(sorted);
        TakeFew(chosen, need, rows, holdings, currency);
        return 0;
    }
}
