namespace Client;

/// <summary>The items that would make up for missing resources, by currency.</summary>
public sealed class QuickSupplyResData
{
    public Dictionary<int, Dictionary<ItemDefine, int>> QuickUseResAnswer = [];

    /// <summary>Whether the items cover what is missing.</summary>
    public Dictionary<int, bool> IsEnough = [];

    /// <summary>Chooses from the bag.</summary>
    public static QuickSupplyResData For(params IEnumerable<(EnumCurrencyType Currency, long Missing)> needs)
    {
        var plan = new QuickSupplyResData();
        var open = needs.Where(need => need.Missing > 0).Select(need => KeyValuePair.Create((int)need.Currency, need.Missing)).ToList();
        Proxy<BagProxy>().CalculateQuickUseRes(open, plan.QuickUseResAnswer, plan.IsEnough);
        foreach (var need in open)
            plan.IsEnough.TryAdd(need.Key, false);
        return plan;
    }

    public long GainOf(int currency) =>
        QuickUseResAnswer.GetValueOrDefault(currency)
            ?.Sum(use => Proxy<BagProxy>().GetResItemRealCount(use.Key, currency) * use.Value) ?? 0;
}

/// <summary>The speed-ups that would shorten a work.</summary>
public sealed class QuickUseData
{
    public Dictionary<ItemDefine, int> Props = [];

    /// <summary>The time that is left, as text.</summary>
    public string allTime = "";

    /// <summary>The time that the items save, as text.</summary>
    public string useTime = "";
}
