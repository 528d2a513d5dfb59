using Protomsg;
using Holdings = System.Collections.Generic.List<System.Collections.Generic.KeyValuePair<int, int>>;
using Selection = System.Collections.Generic.Dictionary<Tables.ItemDefine, int>;

namespace Client;

// Choosing the packs and chests that make up for a shortage. Chests are opened only when the packs do not suffice.
public sealed partial class BagProxy
{
    /// <summary>Fills the two maps by currency. From the first currency that cannot be covered on, all count as not enough.</summary>
    /// <param name="resTypeAndLackNums">Each currency with the amount that is missing.</param>
    public void CalculateQuickUseRes(
        IEnumerable<KeyValuePair<int, long>> resTypeAndLackNums, Dictionary<int, Selection> m_QuickUseResAnswer,
        Dictionary<int, bool> m_IsEnough)
    {
        m_QuickUseResAnswer.Clear();
        m_IsEnough.Clear();
        var chests = GetResGiftItems();
        var chestsLeft = Holdings(chests);
        var isEnough = true;
        foreach (var (currency, lack) in resTypeAndLackNums)
        {
            var chosen = new Selection();
            var packs = GetResItems(currency, inclueGift: false);
            var rest = Cover(chosen, lack, packs, Holdings(packs), currency);
            if (rest > 0 && Cover(chosen, rest, chests, chestsLeft, currency) > 0)
                isEnough = false;
            if (chosen.Count > 0)
                (m_QuickUseResAnswer[currency], m_IsEnough[currency]) = (chosen, isEnough);
        }
    }

    public void QuickUseMultiResProps(Dictionary<int, Selection> ItemsAndNum)
    {
        var entries = new List<ItemParamInfo>();
        foreach (var (currency, chosen) in ItemsAndNum)
        {
            foreach (var (row, count) in chosen)
            {
                entries.Add(new ItemParamInfo { ItemId = (uint)row.item_id, Count = (uint)count });
                if (!IsChest(row))
                    continue;

                ProcessGift(row, currency, out var index, out _);
                entries[^1].Params.Add((ulong)index);
            }
        }

        QuickUseMultiProps(entries, 0, 0, MultiItemUseType.KMultiItemUseTypeResource);
    }

    public bool CheckIsEnough(long need, List<ItemDefine> items, Holdings itemIndexs, int Type) =>
        itemIndexs.Count > 0 && itemIndexs.Sum(holding => holding.Key * GetResItemRealCount(items[holding.Value], Type)) >= need;

    /// <summary>
    /// Takes one item after another: the largest of the smaller ones while these together cover the need, else the smallest that
    /// covers it alone.
    /// </summary>
    /// <param name="propNumAndIndexs">By rising amount. What is taken leaves it.</param>
    public void ResUseGreedyStrategy(Selection Answer, long need, List<ItemDefine> items, Holdings propNumAndIndexs, int currencyType)
    {
        var amounts = items.ConvertAll(row => GetResItemRealCount(row, currencyType));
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
    public long AddAllPropToAns(Selection Answer, List<ItemDefine> items, Holdings itemIndexs, int currencyType)
    {
        long sum = 0;
        for (var i = itemIndexs.Count - 1; i >= 0; i--)
        {
            var (count, index) = itemIndexs[i];
            if (GetResItemRealCount(items[index], currencyType) is not (> 0 and var amount))
                continue;

            Answer[items[index]] = count;
            sum += amount * count;
            itemIndexs.RemoveAt(i);
        }

        return sum;
    }

    /// <summary>Returns what is still missing.</summary>
    private long Cover(Selection chosen, long need, List<ItemDefine> rows, Holdings holdings, int currency)
    {
        if (!CheckIsEnough(need, rows, holdings, currency))
            return need - AddAllPropToAns(chosen, rows, holdings, currency);

        var sorted = holdings.OrderBy(holding => GetResItemRealCount(rows[holding.Value], currency)).ToList();
        holdings.Clear();
        holdings.AddRange(sorted);
        ResUseGreedyStrategy(chosen, need, rows, holdings, currency);
        return 0;
    }
}
