namespace Client;

/// <summary>What a building's level, a soldier or a treatment asks for.</summary>
public sealed class RequireResourcesData
{
    /// <summary>The level needed of each type of building; null if none is.</summary>
    public Dictionary<int, int>? ReqBuilds;

    public int food;
    public int wood;
    public int stone;
    public int coin;
    public int denar;

    /// <summary>The id of an item, of which <see cref="itemCnt"/> are needed.</summary>
    public int itemType1;

    public int itemCnt;

    public RequireResourcesData(CityBuildingLevelDefine? level) : this(level?.request_resource) =>
        ReqBuilds = level is { request_building.Count: > 0 } ? BuildingRules.Requirements(level) : null;

    /// <param name="resources">Entries "kind*id*count".</param>
    public RequireResourcesData(IEnumerable<string>? resources)
    {
        var cost = Cost.Parse(resources);
        (food, wood, stone, coin, denar) = ((int)cost.Food, (int)cost.Wood, (int)cost.Stone, (int)cost.Gold, (int)cost.Gems);
        (itemType1, itemCnt) = (cost.Item.Id, (int)cost.Item.Count);
    }
}

/// <summary>An item that a cost asks for.</summary>
public sealed class RequireItemParam
{
    public int ItemId { get; set; }

    public int Num { get; set; }
}

/// <summary>Amounts of the four resources.</summary>
public sealed class ResourceParam
{
    public long Food;
    public long Wood;
    public long Stone;
    public long Gold;
}
