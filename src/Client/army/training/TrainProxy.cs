/*
 * Answers questions about barracks and their soldiers, and sends the requests of training. Lookups
 * translate between soldier type, building type and building index through SoldierRules and the
 * city's buildings, with 0 standing for none. Batches are read from PlayerProxy, and the request
 * methods only send: none of them changes a batch here. The one state of its own is the static
 * type of the open barracks, which the training window sets and clears.
 */
using Protomsg;

namespace Client;

/// <summary>Which barracks trains whom, and the requests of training. The batches themselves are in the player's state.</summary>
public sealed class TrainProxy : GameProxy
{
    public const string ProxyNAME = nameof(TrainProxy);

    /// <summary>The type of the barracks whose window is open; 0 while none is.</summary>
    public static int OpenTrainViewType;

    /// <summary>
    /// A building that trains nobody gives an empty name without a lookup in the table.
    /// </summary>
    public static string GetBuildingName(int buildingType) =>
        SoldierRules.TypeTrainedIn(buildingType) != 0 ? Text(Data.Get<CityBuildingDefine>(buildingType).l_nameId) : "";

    public static string GetAgeStr(int age) => Data.Find<CityAgeSizeDefine>(age) is { } row ? Text(row.l_nameId) : "";

    /// <summary>
    /// Clears the static field, which would otherwise outlive this proxy.
    /// </summary>
    public override void OnRemove() => OpenTrainViewType = 0;

    public int GetArmyTypeByBuildingType(int buildingType) => SoldierRules.TypeTrainedIn(buildingType);

    public int GetBuildingTypeByArmyType(int soldierType) => SoldierRules.BarracksOf(soldierType);

    public CityBarracksLvDefine? GetBarracksLvDefine(int soldierType, int level) => SoldierRules.Barracks(Data, soldierType, level);

    /// <summary>
    /// The level here is the soldier's rank, counted from 1; null if the table has no row for the
    /// template id.
    /// </summary>
    public TroopDefine? GetArmsDefine(int soldierType, int level) =>
        Data.Find<TroopDefine>(Proxy<SoldierProxy>().GetTemplateId(soldierType, level));

    /// <summary>A batch that waits to be collected counts.</summary>
    public bool IsTraining() =>
        Proxy<PlayerProxy>().GetTrainQueue().Values.Any(work => work.WorkStatus != TrainWorkStatus.KTrainWorkStatusNone);

    /// <summary>Null for an idle barracks.</summary>
    public TrainWorkInfo? GetTrainInfo(long buildingIndex) =>
        Proxy<PlayerProxy>().GetTrainInfo(buildingIndex) is { EndTime: > 0 } work ? work : null;

    /// <summary>0 if the city has no barracks for the kind.</summary>
    public long GetBuildingIndexByArmyID(int soldierId) => BarracksIndexOf(Data.Find<TroopDefine>(soldierId)?.type ?? 0);

    public TroopDefine? GetMaxUnlockSoldier(long buildingIndex)
    {
        // The cast to a nullable int carries a missing building through as null, which ends the
        // search before any type is looked at.
        if ((int?)Proxy<CityBuildingProxy>().GetBuildingInfoByindex(buildingIndex)?.type is not { } buildingType)
            return null;

        // A building that trains nobody is logged, and the search then runs with type 0.
        if (SoldierRules.TypeTrainedIn(buildingType) == 0)
            Log.Error($"获取训练建筑最高可训练兵种 异常类型：{buildingType}");
        return HighestUnlocked(SoldierRules.TypeTrainedIn(buildingType));
    }

    /// <summary>The model of the best archers, who walk the city's walls.</summary>
    public string GetMaxSoldier() => HighestUnlocked((int)EnumSoldierType.KSoldierTypeBowmen)?.armsModel ?? "";

    /// <summary>Gives each barracks of the city an idle record.</summary>
    public void InitTrainQueue(Dictionary<long, TrainWorkInfo> records)
    {
        // The caller's dictionary is refilled in place. A new record has an EndTime of 0, which is
        // what GetTrainInfo reports as null, and a type whose barracks is not in the city gets no
        // key.
        records.Clear();
        foreach (var index in Enumerable.Range(1, SoldierRules.Types).Select(BarracksIndexOf).Where(index => index != 0))
            records[index] = new TrainWorkInfo();
    }

    public void TrainArmy(int soldierId, int count) => Send(new MsgCL2GSTrainRequest { Army = Army(soldierId, count) });

    public void TrainArmyImmediately(int soldierId, int count) => Send(new MsgCL2GSInstantTrainRequest { Army = Army(soldierId, count) });

    public void TrainRankUp(int soldierId, int count) => Send(new MsgCL2GSUpRankRequest { Army = Army(soldierId, count) });

    public void TrainRankUpImmediately(int soldierId, int count) =>
        Send(new MsgCL2GSInstantUpRankRequest { Army = Army(soldierId, count) });

    public void TrainSpeedUpImmediately(uint soldierId) => Send(new MsgCL2GSInstantSpeedUpRequest { ArmyId = soldierId });

    /// <summary>Cancels the running batch.</summary>
    public void EndTrain(uint soldierId) => Send(new MsgCL2GSCancelTrainRequest { ArmyId = soldierId });

    /// <summary>Collects a finished batch.</summary>
    public void DealArmy(uint soldierId) => Send(new MsgCL2GSDealArmyRequest { ArmyId = soldierId });

    public void DisbandArmy(int soldierId, int count) => Send(new MsgCL2GSDisbandRequest { Army = Army(soldierId, count) });

    /// <summary>
    /// Both numbers are unsigned in the message, while the tables and sliders work with int.
    /// </summary>
    private static ArmyInfo Army(int soldierId, int count) => new() { ArmyId = (uint)soldierId, Count = (uint)count };

    /// <summary>
    /// Gives 0 for a barracks the city lacks; InitTrainQueue filters on that value.
    /// </summary>
    private static long BarracksIndexOf(int soldierType) =>
        Proxy<CityBuildingProxy>().GetBuildingInfoByType((EnumCityBuildingType)SoldierRules.BarracksOf(soldierType))?.buildingIndex ?? 0;

    /// <summary>
    /// Goes through the ranks from 1 upwards and keeps the last unlocked row, so with ranks 1 to 3
    /// unlocked it returns rank 3. Ranks without a row are skipped, and null means that none is
    /// unlocked.
    /// </summary>
    private TroopDefine? HighestUnlocked(int soldierType) => Enumerable.Range(1, SoldierRules.Ranks)
        .Select(rank => GetArmsDefine(soldierType, rank)).LastOrDefault(row => row != null && Proxy<SoldierProxy>().IsUnlock(row));
}
