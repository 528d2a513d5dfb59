using Protomsg;

namespace Client;

/// <summary>A player's city on the world map, the own one too. The view sync writes its battle state and its tower.</summary>
public sealed class CastleLandObjData : ArmedLandObjData, IAllMarchDot, ICastleExtendData, ICityWallData, IEntityOwnerData,
    ISkillStatusData, IBattleStatusData
{
    /// <summary>The owner's civilisation.</summary>
    public int cityCountry;
    public long killCount, battlePower;
    public bool isInShield;

    /// <summary>Of the wall's burning, in server seconds.</summary>
    public long startBurnTime, endBurnTime;

    /// <summary>The tower is one of the soldiers: its troop id, and its units.</summary>
    public int guardTowerId;
    public long guardTowerHp;

    public override RssType objectType => RssType.City;

    public void Set(CastleExtendData data)
    {
        cityCountry = (int)data.CampId;
        (killCount, battlePower) = ((long)data.KillCount, (long)data.BattlePower);
        isInShield = data.InPeaceShield;
    }

    public void Set(CityWallData data) => (startBurnTime, endBurnTime) = (data.StartBurnTime, data.EndBurnTime);
}
