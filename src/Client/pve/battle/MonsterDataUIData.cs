namespace Client;

/// <summary>What a monster can drop. Entry i of all four lists belongs to one reward; the row that does not apply to it is null.</summary>
public sealed class MonsterDataUIData
{
    public enum ItemType
    {
        Item = 1,
        Currency = 2,
    }

    public readonly List<ItemType> type = [];
    public readonly List<ItemDefine?> itemDefine = [];
    public readonly List<CurrencyDefine?> currencyDefine = [];
    public readonly List<long> num = [];

    /// <summary>The monster's entity.</summary>
    public long id;
}
