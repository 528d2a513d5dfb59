using Protomsg;

namespace Client;

public enum EnumHospitalStatus
{
    None = 1,
    Wound,
    Treatment,

    /// <summary>The healed wait to be collected.</summary>
    Finished,
}

/// <summary>
/// The hospital's status, beds and lists, read from the player's state, and its requests. The lists' records are not to be changed.
/// </summary>
public sealed class HospitalProxy : GameProxy
{
    public const string ProxyNAME = nameof(HospitalProxy);

    private static readonly EnumSoldierType[] s_typeOrder =
        [EnumSoldierType.KSoldierTypeInfantry, EnumSoldierType.KSoldierTypeBowmen, EnumSoldierType.KSoldierTypeCavalry,
            EnumSoldierType.KSoldierTypeSiegeEngines];

    /// <summary>Which of the two signs of a hospital the player's civilisation uses.</summary>
    public static int Mark => Data.Find<ChooseInfluenceDefine>(Proxy<PlayerProxy>().Country)?.hospitalMark ?? 0;

    private static HospitalQueueInfo Queue => Proxy<PlayerProxy>().GetTreatmentQueue();

    public EnumHospitalStatus GetHospitalStatus() =>
        Queue.endTime >= 1 ? ServerNow >= Queue.endTime ? EnumHospitalStatus.Finished : EnumHospitalStatus.Treatment
        : GetWoundedData2().Count > 0 ? EnumHospitalStatus.Wound
        : EnumHospitalStatus.None;

    public long GetHospitalCapacity() => SoldierRules.HospitalCapacity(
        Data, Proxy<CityBuildingProxy>().GetAllBuildingInfoByType(EnumCityBuildingType.Hospital).ConvertAll(hospital => hospital.level),
        Proxy<PlayerAttributeProxy>().GetCityAttribute(PlayerExtendAttribute.KExtendAttrkIncRateHospitalCapacity).value);

    /// <summary>Those who are being healed, from the highest rank.</summary>
    public List<SoldiersInfo> GetTreatmentData() => Queue.endTime > 0 ? Sorted(Queue.TreatmentSoldiersInfos.Values) : [];

    /// <summary>Those who wait and those who are being healed; a kind can be listed as both.</summary>
    public List<SoldiersInfo> GetWoundedData() => Sorted([.. GetWoundedData2(), .. Queue.TreatmentSoldiersInfos.Values]);

    /// <summary>Those who wait, unsorted.</summary>
    public List<SoldiersInfo> GetWoundedData2() => [.. Proxy<PlayerProxy>().GetWoundedInfo().Values.Where(entry => entry.num >= 1)];

    public void Treament(Dictionary<int, SoldiersInfo>? soldiersInfos, bool immediately)
    {
        if (soldiersInfos?.Count > 0)
            Send(new MsgCL2GSHospitalTreatmentRequest { TreatmentQueue = { GetArmyInfosBySoldiersInfo(soldiersInfos) },
                Immediately = immediately });
    }

    public List<ArmyInfo> GetArmyInfosBySoldiersInfo(Dictionary<int, SoldiersInfo> soldiersInfos) =>
        [.. soldiersInfos.Select(entry => new ArmyInfo { ArmyId = (uint)entry.Key, Count = (ulong)entry.Value.num })];

    public void TreamtSpeedUpImmediately() => Send(new MsgCL2GSHospitalFinishAtOnceRequest());

    public void AwardTreatment() => Send(new MsgCL2GSHospitalAwardTreatmentRequest());

    private static List<SoldiersInfo> Sorted(IEnumerable<SoldiersInfo> soldiers) =>
        [.. soldiers.OrderByDescending(entry => entry.level).ThenBy(entry => Array.IndexOf(s_typeOrder, (EnumSoldierType)entry.type))];
}
