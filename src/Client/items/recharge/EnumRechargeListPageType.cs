namespace Client;

/// <summary>The pages of the offers window. They have the numbers of their malls.</summary>
public enum EnumRechargeListPageType
{
    ChargeFirst = 101,
    ChargeRiseRoad = 102,
    ChargeSuperGift = 103,
    ChargeDayCheap = 104,
    ChargeCitySupply = 105,
    ChargeGrowing = 106,
    ChargeGemShop = 107,
}

/// <summary>The same pages, as the table of jumps numbers them.</summary>
public enum EnumRechargeListPageViewType
{
    ChargeFirst = 7000,
    ChargeRiseRoad = 7001,
    ChargeSuperGift = 7002,
    ChargeDayCheap = 7003,
    ChargeGemShop = 7004,
    ChargeCitySupply = 7005,
    ChargeGrowing = 7006,
}
