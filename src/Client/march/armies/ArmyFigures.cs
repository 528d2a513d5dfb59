using static Protomsg.PlayerExtendAttribute;

namespace Client;

/// <summary>What soldiers and heroes come to as a march: its size, speed and load. Soldiers are a count for each kind.</summary>
public static class ArmyFigures
{
    internal static int CastleLevel => Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.TownCenter);

    internal static Vector2 CityPos =>
        PosHelper.ServerUnitToClientUnit_Vec2(new Vector2(Proxy<PlayerProxy>().CastlePos.x, Proxy<PlayerProxy>().CastlePos.y));

    private static PlayerAttributeProxy Attributes => Proxy<PlayerAttributeProxy>();

    public static long Power(IReadOnlyDictionary<int, int> soldiers) => MarchRules.Power(Data, soldiers);

    /// <summary>How many marches and caravans may be out at once.</summary>
    public static int Slots() => MarchRules.Slots(Data, CastleLevel);

    /// <param name="heroId">0 for the city's share alone.</param>
    public static int Capacity(long heroId)
    {
        return MarchRules.Capacity(
            OfHero(KExtendAttrkMarchArmyCapacity), OfHero(KExtendAttrkIncRateMarchArmyCapacity),
            OfCity(KExtendAttrkMarchArmyCapacity), OfCity(KExtendAttrkIncRateMarchArmyCapacity));

        long OfHero(Protomsg.PlayerExtendAttribute type) => heroId == 0 ? 0 : Attributes.GetHeroAttribute(heroId, type).origvalue;

        static long OfCity(Protomsg.PlayerExtendAttribute type) => Attributes.GetCityAttribute(type).origvalue;
    }

    public static int RallyCapacity(long heroId, long viceId)
    {
        var of = TroopAttributes(heroId, viceId);
        return MarchRules.RallyCapacity(of(KExtendAttrkGuildMarchArmyCapacity), of(KExtendAttrkIncRateGuildMarchArmyCapacity));
    }

    /// <summary>Server units a second.</summary>
    public static float Speed(IReadOnlyDictionary<int, int> soldiers, long heroId, long viceId)
    {
        var of = TroopAttributes(heroId, viceId);
        return MarchRules.Speed(Data, soldiers, SpeedBonusOf(of), IsCityOnAllianceLand() ? of(KExtendGuildAttrTerrSpeedIncrease) : 0);
    }

    public static SpeedBonus GetSpeedBonus(long heroId, long viceId) => SpeedBonusOf(TroopAttributes(heroId, viceId));

    /// <summary>The factor on what the soldiers of these heroes carry.</summary>
    public static float LoadFactor(long heroId, long viceId) =>
        MarchRules.LoadFactor(TroopAttributes(heroId, viceId)(KExtendAttrkIncRateBurden));

    /// <summary>How many units it can carry of what is gathered at such an object.</summary>
    public static long Load(IReadOnlyDictionary<int, int> soldiers, long heroId, long viceId, RssType type) => MarchRules.LoadInUnits(
        MarchRules.BareLoad(Data, soldiers), LoadFactor(heroId, viceId), ArmyInfoHelp.Instance.GetRssWeight(type));

    public static long Count(IReadOnlyDictionary<int, int> soldiers) => soldiers.Values.Sum(count => (long)count);

    public static long HeroPower(long heroId, long viceId) =>
        (Proxy<HeroProxy>().GetHeroByID(heroId)?.power ?? 0) + (Proxy<HeroProxy>().GetHeroByID(viceId)?.power ?? 0);

    private static Func<Protomsg.PlayerExtendAttribute, long> TroopAttributes(long heroId, long viceId)
    {
        var table = Attributes.GetTroopAttribute(heroId, viceId, false);
        return type => table.GetValueOrDefault((int)type)?.origvalue ?? 0;
    }

    private static SpeedBonus SpeedBonusOf(Func<Protomsg.PlayerExtendAttribute, long> of) => new(
        of(KExtendBattleAttrTroopSpeedAll), of(KExtendBattleAttrTroopSpeedInfantry), of(KExtendBattleAttrTroopSpeedCavalry),
        of(KExtendBattleAttrTroopSpeedArcher), of(KExtendBattleAttrTroopSpeedSiege));

    // Unclaimed land answers to alliance 0.
    private static bool IsCityOnAllianceLand()
    {
        var alliance = Proxy<PlayerProxy>().GuildId;
        return alliance != 0 && Proxy<TerritoryProxy>().IsPosInGuildArea(CityPos.X, CityPos.Y, alliance);
    }
}
