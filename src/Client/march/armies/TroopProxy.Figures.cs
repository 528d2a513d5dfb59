/*
 * Gathers the inputs for a composition's size, speed, load and power, and leaves the arithmetic to
 * MarchRules. The hero pair's bonuses come through TroopAttributes, while capacity asks for the
 * hero's and the city's attributes separately. No result is kept here, so each call works from
 * what the proxies hold at that time.
 */
using static Protomsg.PlayerExtendAttribute;

namespace Client;

// The figures of a march that is being composed. A composition is a count for each kind of soldier.
public sealed partial class TroopProxy
{
    private static PlayerAttributeProxy Attributes => Proxy<PlayerAttributeProxy>();

    private static int CastleLevel => Proxy<CityBuildingProxy>().GetMaxLevelofType(EnumCityBuildingType.TownCenter);

    /// <summary>
    /// Gives the power by the tables, not a number of soldiers; GetArmySum counts those.
    /// </summary>
    public static long GetFightingCount(IReadOnlyDictionary<int, int> soldiers) => MarchRules.Power(Data, soldiers);

    /// <summary>How many marches and caravans may be out at once.</summary>
    public int GetTroopDispatchNum() => MarchRules.Slots(Data, CastleLevel);

    /// <summary>Whether another march may leave.</summary>
    public bool GetIsCityCreateTroop() =>
        GameModeManager.Instance.CurGameMode != GameModeType.World || GetAllTroopCount() < GetTroopDispatchNum();

    /// <param name="heroId">0 for the city's share alone.</param>
    public int GetHeroTroopsCapacity(long heroId)
    {
        // The hero's amount and rate come first, then the city's. All four are plain numbers, so a
        // swapped pair would still compile.
        return MarchRules.Capacity(
            OfHero(KExtendAttrkMarchArmyCapacity), OfHero(KExtendAttrkIncRateMarchArmyCapacity),
            OfCity(KExtendAttrkMarchArmyCapacity), OfCity(KExtendAttrkIncRateMarchArmyCapacity));

        // For hero 0 the lookup is skipped and both hero arguments are 0, which leaves the city's
        // share.
        long OfHero(Protomsg.PlayerExtendAttribute type) => heroId == 0 ? 0 : Attributes.GetHeroAttribute(heroId, type).origvalue;

        static long OfCity(Protomsg.PlayerExtendAttribute type) => Attributes.GetCityAttribute(type).origvalue;
    }

    public int GetRallyTroopsCapacity(long heroId, long viceId)
    {
        // Fetches the pair's table once and reads both values from it.
        var of = TroopAttributes(heroId, viceId);
        return MarchRules.RallyCapacity(of(KExtendAttrkGuildMarchArmyCapacity), of(KExtendAttrkIncRateGuildMarchArmyCapacity));
    }

    /// <summary>Server units a second.</summary>
    public float GetArmySpeed(IReadOnlyDictionary<int, int> soldiers, long heroId, long viceId)
    {
        var of = TroopAttributes(heroId, viceId);
        // The territory bonus depends on where the city stands, not on where the march is going;
        // elsewhere 0 is passed.
        return MarchRules.Speed(Data, soldiers, SpeedBonusOf(of), IsCityOnAllianceLand() ? of(KExtendGuildAttrTerrSpeedIncrease) : 0);
    }

    public SpeedBonus GetSpeedBonus(long heroId, long viceId) => SpeedBonusOf(TroopAttributes(heroId, viceId));

    /// <summary>The factor on what the soldiers of these heroes carry.</summary>
    public float GetTroopsSpaceMulti(long heroId, long viceId) =>
        MarchRules.LoadFactor(TroopAttributes(heroId, viceId)(KExtendAttrkIncRateBurden));

    /// <summary>How many units it can carry of what is gathered at such an object.</summary>
    public long GetArmyWeight(IReadOnlyDictionary<int, int> soldiers, long heroId, long viceId, RssType type) => MarchRules.LoadInUnits(
        MarchRules.BareLoad(Data, soldiers), GetTroopsSpaceMulti(heroId, viceId), ArmyInfoHelp.Instance.GetRssWeight(type));

    /// <summary>
    /// Adds as long, since an int sum would throw on overflow: two kinds of 1,500,000,000 make
    /// 3,000,000,000.
    /// </summary>
    public long GetArmySum(IReadOnlyDictionary<int, int> soldiers) => soldiers.Values.Sum(count => (long)count);

    /// <summary>
    /// A hero that is not found adds 0, so a march without a deputy counts its main hero alone.
    /// </summary>
    public long GetHeroPower(long heroId, long viceId) =>
        (Proxy<HeroProxy>().GetHeroByID(heroId)?.power ?? 0) + (Proxy<HeroProxy>().GetHeroByID(viceId)?.power ?? 0);

    /// <summary>
    /// Returns a lookup bound to one fetched table, so several attributes can be read without
    /// asking for it again. An attribute missing from the table reads as 0.
    /// </summary>
    private static Func<Protomsg.PlayerExtendAttribute, long> TroopAttributes(long heroId, long viceId)
    {
        var table = Attributes.GetTroopAttribute(heroId, viceId, false);
        return type => table.GetValueOrDefault((int)type)?.origvalue ?? 0;
    }

    /// <summary>
    /// The order matters: all soldiers, then infantry, cavalry, archers and siege.
    /// </summary>
    private static SpeedBonus SpeedBonusOf(Func<Protomsg.PlayerExtendAttribute, long> of) => new(
        of(KExtendBattleAttrTroopSpeedAll), of(KExtendBattleAttrTroopSpeedInfantry), of(KExtendBattleAttrTroopSpeedCavalry),
        of(KExtendBattleAttrTroopSpeedArcher), of(KExtendBattleAttrTroopSpeedSiege));

    // Unclaimed land answers to alliance 0.
    private static bool IsCityOnAllianceLand()
    {
        var alliance = Proxy<PlayerProxy>().GuildId;
        // The alliance test comes first, so a player without one never matches unclaimed land and
        // gets no territory bonus.
        return alliance != 0 && Proxy<TerritoryProxy>().IsPosInGuildArea(CityPos.X, CityPos.Y, alliance);
    }

    /// <summary>
    /// The castle's place converted from server to client units, the form in which the territory
    /// check above receives it.
    /// </summary>
    private static Vector2 CityPos =>
        PosHelper.ServerUnitToClientUnit_Vec2(new Vector2(Proxy<PlayerProxy>().CastlePos.x, Proxy<PlayerProxy>().CastlePos.y));
}
