// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

// What the record schema adds to the live classes of marches.
public sealed partial class TroopProxy
{
    /// <summary>The mirrored armies.</summary>
    internal ArmyRecords Records { get; } = new();

    public long GetTroopPowerByArmyData(ArmyData army) => SoldierInfos.Power(army.soldiers);

    public string GetMonsterSoldiersDes(int heroId, int viceId, IReadOnlyDictionary<long, SoldierInfo>? soldiers) =>
        GetSquareHelper().GetMapCreateTroopDes(heroId, viceId, soldiers, ENMU_FORMATION_TYPE.BARBARIAN);
}

public sealed partial class SquareHelper
{
    public string GetMapCreateTroopDes(
        int heroId, int viceId, IReadOnlyDictionary<long, SoldierInfo>? soldiers, ENMU_FORMATION_TYPE type) =>
        GetSquareString([.. soldiers?.Values.Select(kind => Unit((int)kind.id, (int)kind.num)) ?? []], Heroes(heroId, viceId), type);
}

public static partial class TroopHelp
{
    public static bool IsTroopMoving(ArmyInfoEntity army) => IsHaveAnyState(army.status, RunMask);

    /// <summary>The march's own soldiers are shown, whatever the battle has left of each role's.</summary>
    public static void UpdateTroopSoldiers(long id, Dictionary<long, BattleRemainSoldiers> remaining) =>
        UpdateTroopSoldiers(GetArmyLandObjData(id));
}

public sealed partial class TroopMainCreateData
{
    public ArmyInfoEntity? ArmyInfo { get; set; }
}

public sealed partial class SummonerTroopMgr
{
    private SummonerTroop? m_summonerTroop;

    public SummonerTroop GetISummonerTroop() => m_summonerTroop ??= AddGameModeTroop<SummonerTroop>();
}

public partial interface ITroopMgr
{
    void CreateTroopData(MapObjectInfo info);

    void UpdateArmyData(long id, MapObjectInfo info);

    void UpdateArmyDir();

    void UpdateAttackerDir(long beAttackId);
}

public sealed partial class TroopMgr
{
    // The record schema makes no armies.
    public void CreateTroopData(MapObjectInfo info)
    {
    }

    public void UpdateArmyData(long id, MapObjectInfo info)
    {
    }

    public void UpdateArmyDir() => RecordFacing.TurnAll(m_pairs);

    public void UpdateAttackerDir(long beAttackId) => RecordFacing.TurnAttackers(m_pairs, beAttackId);
}

/// <summary>What a list of marches offers for mirrored armies.</summary>
public static class TroopMainCreateRecords
{
    extension(TroopMainCreate list)
    {
        public long GetSoldiersNum(IReadOnlyDictionary<long, SoldierInfo>? soldiers) => soldiers?.Values.Sum(kind => kind.num) ?? 0;
    }
}
