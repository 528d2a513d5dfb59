using Protomsg;
using static Protomsg.PlayerExtendAttribute;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>How a figure of a building is written.</summary>
public enum FigureKind
{
    Count,

    /// <summary>Thousandths, as a percentage.</summary>
    Share,
    Duration,

    /// <summary>The side of a square.</summary>
    Area,

    /// <summary>An <see cref="EnumAgeType"/>.</summary>
    Age,
}

/// <summary>One thing that the level of a building decides.</summary>
/// <param name="NameId">Its label beside an upgrade.</param>
/// <param name="TitleId">The title of its column in the table of levels.</param>
/// <param name="Kind">How it is written.</param>
/// <param name="At">Its value at a level; null if the tables have none.</param>
public sealed record BuildingFigure(int NameId, int TitleId, FigureKind Kind, Func<int, long?> At)
{
    private const int WithBonusText = 180356, WithLossText = 180365, PercentText = 180357, AreaText = 200030;

    /// <summary>What the player's bonuses add to it at a level; null for a figure that none raises.</summary>
    public Func<int, long>? Extra { get; init; }

    /// <summary>False for a figure that only the levels are compared by.</summary>
    public bool IsDescribed { get; init; } = true;

    public string Format(long value) => Kind switch
    {
        FigureKind.Share => Text(PercentText, ClientUtils.FormatPercent(value / 10m)),
        FigureKind.Duration => ClientUtils.FormatTimeUpgrad((int)value),
        FigureKind.Age => AgeRules.RowOf(Data, (EnumAgeType)value) is { } age ? Text(age.l_nameId) : "",
        _ => ClientUtils.FormatComma(value),
    };

    /// <summary>For the table of levels, which leaves out a bonus of nothing and an age that goes on.</summary>
    public string CellAt(int level) => (Kind, At(level)) switch
    {
        (_, null) or (FigureKind.Share, < 1) => "",
        (FigureKind.Age, var age) when age == At(level - 1) => "",
        (FigureKind.Duration, { } seconds) => ClientUtils.FormatTime((int)seconds),
        (FigureKind.Area, { } side) => Text(AreaText, side, side),
        (_, { } value) => Format(value),
    };

    /// <summary>For the description of the player's own building: the same, with his bonus beside it.</summary>
    public string DescriptionAt(int level) => CellAt(level) is { Length: > 0 } value && (Extra?.Invoke(level) ?? 0) is not 0 and var extra
        ? Text(extra > 0 ? WithBonusText : WithLossText, value, Format(extra))
        : CellAt(level);
}

/// <summary>
/// The figures of each type of building, without its power: the one source for its description, its table of levels and its upgrade.
/// </summary>
public static class BuildingFigures
{
    /// <summary>None for a type whose level decides nothing.</summary>
    public static BuildingFigure[] Of(EnumCityBuildingType type) => type switch
    {
        TownCenter =>
        [
            Column<CityCastleLvDefine>(180311, row => row.age, FigureKind.Age),
            Column<CityCastleLvDefine>(181110, row => row.troop_capacity) with { TitleId = 180312 },
            Column<CityCastleLvDefine>(180313, row => row.queue_num),
        ],
        Farm => Producer(type, yieldId: 180702, yieldTitle: 180316),
        Sawmill => Producer(type, yieldId: 180700, yieldTitle: 180318),
        Quarry => Producer(type, yieldId: 180706, yieldTitle: 180320),
        SilverMine => Producer(type, yieldId: 180704, yieldTitle: 180322),
        CityWall => [Column<CityWallLvDefine>(180324, row => row.wall_durability_limit)],
        GuardTower =>
            [Column<CityArrowtowerLvDefine>(180327, row => row.attack), Column<CityArrowtowerLvDefine>(180328, row => row.troops)],
        Barracks => [Batch(type, 180329), Bonus(type, 180352, KExtendBattleAttrTroopAttackInfantry)],
        Stable => [Batch(type, 180330), Bonus(type, 180353, KExtendBattleAttrTroopDefenceInfantry)],
        ArcheryRange => [Batch(type, 180331), Bonus(type, 180335, KExtendBattleAttrTroopHpInfantry)],
        SiegeWorkshop => [Batch(type, 180332), Bonus(type, 180354, KExtendAttrkIncRateBurden)],
        Academy => [ResearchSpeed()],
        Hospital =>
        [
            Column<CityHospitalLvDefine>(180334, row => row.armyCnt) with { Extra = ExtraBeds },
            Column<CityHospitalLvDefine>(180335, row => row.allHpBuff, FigureKind.Share) with { IsDescribed = false },
        ],
        Storage =>
        [
            Protected(180336, row => row.foodCnt), Protected(180337, row => row.woodCnt),
            Protected(180338, row => row.stoneCnt), Protected(180339, row => row.goldCnt),
        ],
        AllianceCenter =>
        [
            Column<CityUnionLvDefine>(180340, row => row.reinforcement_capacity),
            Column<CityUnionLvDefine>(610018, row => row.help_times) with { TitleId = 180355 },
        ],
        Castel => [Column<BuildingCastleDefine>(180341, row => row.massTroopsCapacity)],
        Tavern =>
        [
            Column<CityPoliceofficeLvDefine>(180342, row => row.free_serachtime, FigureKind.Duration),
            Column<CityPoliceofficeLvDefine>(180343, row => row.free_times),
        ],
        TradingPost =>
        [
            Column<BuildingFreightDefine>(180344, row => row.capacity),
            Column<BuildingFreightDefine>(180345, row => row.tax, FigureKind.Share),
            Column<BuildingFreightDefine>(180346, row => row.transportSpeedMulti, FigureKind.Share),
        ],
        ScoutCamp =>
        [
            Bonus(type, 180347, KExtendAttrIncRateScoutSpeed),
            Column<BuildingScoutCampDefine>(180348, row => row.scoutview, FigureKind.Area),
            Column<BuildingScoutCampDefine>(180349, row => row.scoutnumber),
        ],
        _ => [],
    };

    /// <summary>From a table whose key is the level.</summary>
    private static BuildingFigure Column<TRow>(int textId, Func<TRow, long> value, FigureKind kind = FigureKind.Count) where TRow : class =>
        new(textId, textId, kind, level => Data.Find<TRow>(level) is { } row ? value(row) : null);

    /// <summary>The texts of the capacity follow those of the yield.</summary>
    private static BuildingFigure[] Producer(EnumCityBuildingType type, int yieldId, int yieldTitle)
    {
        return
        [
            Of(yieldId, yieldTitle, row => row.resources_basics, ProductionRules.PerHour),
            Of(yieldId + 1, yieldTitle + 1, row => row.resources_max, ProductionRules.Capacity),
        ];

        BuildingFigure Of(int nameId, int titleId, Func<CityResourcesLvDefine, long> own, Func<CityResourcesLvDefine, long, long> whole) =>
            new(nameId, titleId, FigureKind.Count, level => Row(level) is { } row ? own(row) : null)
            {
                Extra = level => Row(level) is { } row && ProductionRules.ProducerOf(type) is { } producer
                    ? whole(row, OfPlayer((PlayerExtendAttribute)producer.Bonus).origvalue) - own(row)
                    : 0,
            };

        CityResourcesLvDefine? Row(int level) => ProductionRules.Level(Data, type, level);
    }

    private static BuildingFigure Protected(int textId, Func<BuildingStorageDefine, long> amount)
    {
        var own = Column(textId, amount);
        return own with { Extra = level => (own.At(level) ?? 0) * OfPlayer(KExtendAttrkIncRateResourceProtectNum).origvalue / 1000 };
    }

    /// <summary>The player's bonus contains the academy's own.</summary>
    private static BuildingFigure ResearchSpeed()
    {
        var own = Bonus(Academy, 180333, KExtendAttrTimeIncRateScience);
        return own with { Extra = level => OfPlayer(KExtendAttrTimeIncRateScience).origvalue - (own.At(level) ?? 0) };
    }

    private static long ExtraBeds(int level) => Data.Find<CityHospitalLvDefine>(level) is { armyCnt: var beds }
        ? SoldierRules.HospitalCapacity(Data, [level], OfPlayer(KExtendAttrkIncRateHospitalCapacity).value) - beds
        : 0;

    private static PlayerAttributeProxy.AttributeValue OfPlayer(PlayerExtendAttribute attribute) =>
        Proxy<PlayerAttributeProxy>().GetCityAttribute(attribute);

    private static BuildingFigure Batch(EnumCityBuildingType type, int textId) => new(textId, textId, FigureKind.Count,
        level => SoldierRules.Barracks(Data, SoldierRules.TypeTrainedIn((int)type), level)?.training_capacity);

    /// <summary>A level that does not name the attribute adds nothing to it.</summary>
    private static BuildingFigure Bonus(EnumCityBuildingType type, int textId, PlayerExtendAttribute attribute) =>
        new(textId, textId, FigureKind.Share, level => BuildingRules.Level(Data, type, level) is { } row
            ? BuildingRules.Bonuses(row).FirstOrDefault(bonus => bonus.Attribute == (int)attribute).Value : null);
}
