namespace Client;

/// <summary>The ids of the currency table. Gems are "denar".</summary>
public enum EnumCurrencyType
{
    denar = 1,
    gold,
    food,
    wood,
    stone,
    vipPoint,
    individualPoints,
    leaguePoints,
    payDenar,
    enery,
    allianceStone,
    allianceFood,
    allianceWood,
    allianceGold,
    allianceGiftPoint,
    allianceKeyPoint,
    activePoint,
    conquerorMedal,
}
