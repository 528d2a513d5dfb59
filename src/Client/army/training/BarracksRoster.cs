using Protomsg;

namespace Client;

/// <summary>A barracks with the five ranks that it trains, as things stand now. A rank's index counts from 0.</summary>
public sealed class BarracksRoster(CityBuildingInfo building)
{
    public CityBuildingInfo Building => building;

    public long Index => building.buildingIndex;

    public int SoldierType { get; } = SoldierRules.TypeTrainedIn((int)building.type);

    public List<TroopDefine> Kinds => field ??=
        [.. Enumerable.Range(1, SoldierRules.Ranks).Select(rank => Data.Get<TroopDefine>(Soldiers.GetTemplateId(SoldierType, rank)))];

    public int HighestUnlocked => Math.Max(0, Kinds.FindLastIndex(Soldiers.IsUnlock));

    /// <summary>Null while it is idle.</summary>
    public TrainWorkInfo? Batch => Proxy<TrainProxy>().GetTrainInfo(Index);

    public int Capacity => Math.Max(1, int.CreateSaturating(GetTrainCapacity() + ExtraCapacity));

    public static long ExtraCapacity => Proxy<PlayerProxy>() is { ExternTrainPlies: >= 1 } player ? player.ExternTrainCounts : 0;

    /// <summary>The fraction by which training is shorter.</summary>
    public static float SpeedBonus => Proxy<PlayerAttributeProxy>().GetCityAttribute(TrainingRules.SpeedBonus).value;

    private static SoldierProxy Soldiers => Proxy<SoldierProxy>();

    /// <summary>Without the extra that an item gives.</summary>
    public long GetTrainCapacity() => Proxy<PlayerAttributeProxy>().GetCityAttribute(TrainingRules.CapacityOf(SoldierType)).origvalue;

    public long AtHome(int index) => Soldiers.GetInSoldierByType(SoldierType).GetValueOrDefault(index + 1);

    /// <summary>At home and on marches.</summary>
    public long Serving(int index) => Soldiers.GetAllSoldierByType(SoldierType).GetValueOrDefault(index + 1);

    public bool IsShowUpStatus(int index) => Batch == null && index < HighestUnlocked && AtHome(index) > 0;
}
