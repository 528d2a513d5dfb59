using static Client.ClientUtils;
using static Protomsg.PlayerExtendAttribute;
using static Tables.EnumCityBuildingType;
using Attribute = Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>A line of a building's description: something that it gives at its level, with the player's bonus beside it.</summary>
public sealed record BuildingDescAttr(string Name, string Content)
{
    private const int PowerText = 180314, FirstYieldText = 180316, WithBonusText = 180356, PercentText = 180357, GainText = 180358;
    private const int AreaText = 200030;

    /// <summary>None for what is only there to be looked at or entered.</summary>
    public static List<BuildingDescAttr> Of(EnumCityBuildingType type, int level)
    {
        var power = Count(PowerText, BuildingRules.Power(Data, type, level));
        if (type == BuilderHut)
        {
            var speed = Text(GainText, Bonus(KExtendAttrTimeIncRateBuilding).origvalue / 10);
            return [Count(180325, Proxy<WorkerProxy>().GetBuildQueueCount()), power, Line(180326, speed)];
        }

        return PurposeOf(type, level) is { Length: > 0 } lines ? [.. lines, power] : [];
    }

    private static BuildingDescAttr[] PurposeOf(EnumCityBuildingType type, int level) => type switch
    {
        TownCenter when Data.Find<CityCastleLvDefine>(level) is { } row =>
        [
            .. Data.All<CityAgeSizeDefine>().Where(age => age.townLevel == level).Take(1).Select(age => Line(180311, Text(age.l_nameId))),
            Count(180312, row.troop_capacity), Count(180313, row.queue_num),
        ],
        _ when ProductionRules.ProducerOf(type) is { } producer && ProductionRules.Level(Data, type, level) is { } row =>
            Yield(producer, row),
        CityWall when Data.Find<CityWallLvDefine>(level) is { } row => [Count(180324, row.wall_durability_limit)],
        GuardTower when Data.Find<CityArrowtowerLvDefine>(level) is { } row => [Count(180327, row.attack), Count(180328, row.troops)],
        _ when SoldierRules.TypeTrainedIn((int)type) is > 0 and var soldiers => ArmyBuildingDataProcess(soldiers),
        Academy when Own(type, level, KExtendAttrTimeIncRateScience) is not 0 and var own => [ResearchSpeed(own)],
        Hospital when Data.Find<CityHospitalLvDefine>(level) is { armyCnt: var beds } =>
            [Count(180334, beds, SoldierRules.HospitalCapacity(Data, [level], Bonus(KExtendAttrkIncRateHospitalCapacity).value) - beds)],
        Storage when Data.Find<BuildingStorageDefine>(level) is { } row =>
        [
            Protected(180336, row.foodCnt), Protected(180337, row.woodCnt), Protected(180338, row.stoneCnt), Protected(180339, row.goldCnt),
        ],
        AllianceCenter when Data.Find<CityUnionLvDefine>(level) is { } row =>
            [Count(180340, row.reinforcement_capacity), Count(180355, row.help_times)],
        Castel when Data.Find<BuildingCastleDefine>(level) is { } row => [Count(180341, row.massTroopsCapacity)],
        Tavern when Data.Find<CityPoliceofficeLvDefine>(level) is { } row =>
            [Line(180342, FormatTime(row.free_serachtime)), Count(180343, row.free_times)],
        TradingPost when Data.Find<BuildingFreightDefine>(level) is { } row =>
        [
            Count(180344, row.capacity), Line(180345, Text(PercentText, row.tax / 10)),
            .. row.transportSpeedMulti == 0 ? [] : new[] { Line(180346, Text(PercentText, row.transportSpeedMulti / 10)) },
        ],
        ScoutCamp when Data.Find<BuildingScoutCampDefine>(level) is { } row =>
        [
            Line(180347, Percent(Own(type, level, KExtendAttrIncRateScoutSpeed))),
            Line(180348, Text(AreaText, row.scoutview, row.scoutview)), Count(180349, row.scoutnumber),
        ],
        _ => [],
    };

    /// <summary>The lines of a building that trains soldiers.</summary>
    private static BuildingDescAttr[] ArmyBuildingDataProcess(int soldierType) =>
    [
        Count(180350, Bonus((Attribute)TrainingRules.CapacityOf(soldierType)).origvalue),
        Line(180351, Text(GainText, (Bonus(KExtendAttrTimeIncRateTrainingArmy).origvalue + 9) / 10)),
    ];

    private static BuildingDescAttr[] Yield(ProductionRules.Producer producer, CityResourcesLvDefine row)
    {
        var text = FirstYieldText + (2 * (producer.Type - Farm));
        var bonus = Bonus((Attribute)producer.Bonus).origvalue;
        return
        [
            Count(text, row.resources_basics, ProductionRules.PerHour(row, bonus) - row.resources_basics),
            Count(text + 1, row.resources_max, ProductionRules.Capacity(row, bonus) - row.resources_max),
        ];
    }

    /// <summary>The player's bonus contains the academy's own.</summary>
    private static BuildingDescAttr ResearchSpeed(int own) =>
        Line(180333, Bonus(KExtendAttrTimeIncRateScience).origvalue - own is > 0 and var more
            ? Text(WithBonusText, Percent(own), Percent(more))
            : Percent(own));

    private static BuildingDescAttr Protected(int nameId, long amount) =>
        Count(nameId, amount, amount * Bonus(KExtendAttrkIncRateResourceProtectNum).origvalue / 1000);

    private static PlayerAttributeProxy.AttributeValue Bonus(Attribute attribute) =>
        Proxy<PlayerAttributeProxy>().GetCityAttribute(attribute);

    private static int Own(EnumCityBuildingType type, int level, Attribute attribute) =>
        CityBuildingProxy.GetCityBuildingAttributeData(type, level)?.GetValueOrDefault((int)attribute) ?? 0;

    private static string Percent(long thousandths) => Text(PercentText, (thousandths / 10m).ToString("0.#", LanguageUtils.Culture));

    private static BuildingDescAttr Line(int nameId, string content) => new(Text(nameId), content);

    private static BuildingDescAttr Count(int nameId, long count, long bonus = 0) =>
        Line(nameId, bonus > 0 ? Text(WithBonusText, FormatComma(count), FormatComma(bonus)) : FormatComma(count));
}
