using static Tables.EnumCityBuildingType;

namespace Tables;

/// <summary>
/// What each thing that a player has adds to the attributes. An attribute is a row of <see cref="BuffTypeDefine"/>, and an amount is in
/// that row's unit: a plain number, or thousandths. A missing row adds nothing.
/// </summary>
public static class AttributeRules
{
    public const int WallDurability = 702, FirstTrainCapacity = 703, MarchCapacity = 716, RallyCapacity = 717, MarchQueues = 718;
    public const int TransportSpeed = 417, ScoutQueues = 725, ScoutView = 726;

    /// <summary>The key of a level in the tables of research, the player's and the alliance's.</summary>
    public static int ResearchKey(int type, int level) => (type / 100 * 100_000) + (type * 100) + level;

    public static long Sum(IEnumerable<Amount> amounts, int attribute) =>
        amounts.Where(amount => amount.Id == attribute).Sum(amount => amount.Count);

    /// <summary>A sum as rules use it: a fraction for an attribute in thousandths, else the number itself.</summary>
    public static float ValueOf(BuffTypeDefine? attribute, long sum) => attribute?.number_percent == 2 ? sum / 1000f : sum;

    public static IEnumerable<Amount> OfBuilding(ITables tables, int type, int level) => level < 1
        ? []
        : [.. Amount.ParseAll(tables.Find<CityBuildingLevelDefine>((type * 100) + level)?.citybuilding_buff),
        .. OfPurpose(tables, type, level)];

    public static IEnumerable<Amount> OfResearch(ITables tables, int type, int level) =>
        Amount.ParseAll(tables.Find<ScienceDefine>(ResearchKey(type, level))?.buffType);

    public static IEnumerable<Amount> OfAllianceResearch(ITables tables, int type, int level) =>
        Amount.ParseAll(tables.Find<AllianceStudyDefine>(ResearchKey(type, level))?.buffData);

    public static IEnumerable<Amount> OfStatus(ITables tables, int statusId) =>
        Amount.ParseAll(tables.Find<NormalStatusDefine>(statusId)?.attr);

    public static IEnumerable<Amount> OfVip(ITables tables, long level) =>
        tables.All<VipAttDefine>().Where(row => row.levelGroup == level && row.att != 0).Select(row => new Amount(row.att, row.add));

    public static IEnumerable<Amount> OfCivilisation(ITables tables, int id) =>
        Amount.ParseAll(tables.Find<ChooseInfluenceDefine>(id)?.add);

    public static IEnumerable<Amount> OfHolyLand(ITables tables, int templeId) =>
        (tables.Find<TempleDefine>(templeId)?.buff ?? []).Where(status => status > 0).SelectMany(status => OfStatus(tables, status));

    public static IEnumerable<Amount> OfOffice(ITables tables, int office) =>
        Amount.ParseAll(tables.Find<AllianceOfficiallyDefine>(office)?.addData);

    public static IEnumerable<Amount> OfSkill(ITables tables, int skillId, int level) =>
        tables.Find<SkillsDefine>((skillId * 100) + level) is { } row
            ? row.attrType.Zip(row.attrNumber, (attribute, amount) => new Amount(attribute, amount)).Where(amount => amount.Id != 0)
            : [];

    public static IEnumerable<Amount> OfSkillStatus(ITables tables, int statusId) =>
        tables.Find<SkillStatusDefine>(statusId) is { } row
            ? row.value_type.Zip(row.value, (attribute, amount) => new Amount(attribute, amount)) : [];

    public static IEnumerable<Amount> OfTalent(ITables tables, int talentId, int level) =>
        level < 1 ? [] : Amount.ParseAll(tables.Find<HeroTalentGainTreeDefine>(talentId, level)?.attrType);

    /// <summary>What a building is there for stands in a table of its own.</summary>
    private static Amount[] OfPurpose(ITables tables, int type, int level) => (EnumCityBuildingType)type switch
    {
        TownCenter when tables.Find<CityCastleLvDefine>(level) is { } row =>
            [new(MarchCapacity, row.troop_capacity), new(MarchQueues, row.queue_num)],
        CityWall when tables.Find<CityWallLvDefine>(level) is { } row => [new(WallDurability, row.wall_durability_limit)],
        Castel when tables.Find<BuildingCastleDefine>(level) is { } row => [new(RallyCapacity, row.massTroopsCapacity)],
        TradingPost when tables.Find<BuildingFreightDefine>(level) is { } row => [new(TransportSpeed, row.transportSpeedMulti)],
        ScoutCamp when tables.Find<BuildingScoutCampDefine>(level) is { } row =>
            [new(ScoutQueues, row.scoutnumber), new(ScoutView, row.scoutview)],
        _ when SoldierRules.TypeTrainedIn(type) is > 0 and var soldiers && SoldierRules.Barracks(tables, soldiers, level) is { } row =>
            [new(FirstTrainCapacity + soldiers - 1, row.training_capacity)],
        _ => [],
    };
}
