using static Client.EnumCurrencyType;

namespace Client;

/// <summary>One cell of a building's cost.</summary>
/// <param name="Name">Of the currency's value, or of the item.</param>
/// <param name="Icon">Its sprite.</param>
/// <param name="Amount">What is needed.</param>
/// <param name="IsEnough">Whether the player has it.</param>
/// <param name="Packs">What the window of packs is opened with; null for gems.</param>
public sealed record BuildingCost(string Name, string Icon, long Amount, bool IsEnough, long[]? Packs);

/// <summary>What a level of a building costs, against what the player has.</summary>
public static class BuildingCosts
{
    private static readonly EnumCurrencyType[] s_resources = [food, wood, stone, gold];

    private static CurrencyProxy Purse => Proxy<CurrencyProxy>();

    /// <summary>Those that it takes, in the order in which they are shown.</summary>
    public static List<(EnumCurrencyType Currency, long Amount)> Currencies(RequireResourcesData cost) =>
        new List<(EnumCurrencyType, long Amount)>
        {
            (food, cost.food), (wood, cost.wood), (stone, cost.stone), (gold, cost.coin), (denar, cost.denar),
        }.FindAll(entry => entry.Amount > 0);

    public static bool HasResources(RequireResourcesData cost) =>
        Currencies(cost).TrueForAll(entry => entry.Currency == denar || Purse.AmountOf(entry.Currency) >= entry.Amount);

    public static bool HasItem(RequireResourcesData cost) => Proxy<BagProxy>().GetItemNum(cost.itemType1) >= cost.itemCnt;

    public static List<BuildingCost> Cells(RequireResourcesData cost)
    {
        var cells = Currencies(cost).ConvertAll(entry => CellOf(entry.Currency, entry.Amount));
        if (cost.itemCnt > 0 && Data.Find<ItemDefine>(cost.itemType1) is { } item)
            cells.Add(new(LanguageUtils.getTextFormat(item.name), item.icon, cost.itemCnt, HasItem(cost), [item.item_id, cost.itemCnt]));
        return cells;
    }

    private static BuildingCost CellOf(EnumCurrencyType currency, long amount) => new(
        currency.ToString(), Purse.GeticonIdByType(currency), amount, Purse.AmountOf(currency) >= amount,
        currency == denar ? null : Array.ConvertAll(s_resources, resource => resource == currency ? amount : 0));
}
