using Protomsg;

namespace Client;

/// <summary>The one queue in which all hospitals heal. Times are the server's seconds.</summary>
public sealed class HospitalQueueInfo
{
    public readonly Dictionary<int, SoldiersInfo> TreatmentSoldiersInfos = [];
    public long startTime;

    /// <summary>0 while nobody is being healed.</summary>
    public long endTime;

    /// <summary>The end before any speed-up.</summary>
    public long firstEndTime;

    public void UpdateData(MsgGS2CLHospitalInfoNotice notice)
    {
        (startTime, endTime, firstEndTime) = (notice.StartTime, notice.EndTime, notice.StartTime + notice.NeedTime);
        SoldiersInfo.Fill(TreatmentSoldiersInfos, notice.TreatmentQueue);
    }
}
