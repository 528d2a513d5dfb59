using Protomsg;

namespace Client;

/// <summary>An alliance's fortress, or one of its resource centres, at which the members gather together.</summary>
public sealed class GuildFortLandObjData : GuildBuildingLandObjData, ICollectData, IGuildCollectData
{
    /// <summary>What is left in a centre and who gathers there, as they were at <see cref="requestTime"/>.</summary>
    public long remainResourceCount;
    public List<CollectData> collectDataList = [];
    public long requestTime;

    /// <summary>Of a single gatherer, as at a resource point.</summary>
    public long resourceAmount, collectArmyObjectId;
    public long collectStartTime, collectEndTime;
    public long collectSpeed, alreadyCollect, maxCollectCount;

    public long CollectArmyObjectId => collectArmyObjectId;

    public long RemainResourceCount => remainResourceCount;

    public List<CollectData> CollectDataList => collectDataList;

    public long RequestTime => requestTime;

    public void Set(CollectData data)
    {
        resourceAmount = data.RemainResourceCount;
        collectArmyObjectId = (long)data.MarchEntityId;
        (collectStartTime, collectEndTime) = (data.StartTime, data.EndTime);
        (collectSpeed, alreadyCollect, maxCollectCount) = (data.Speed, data.AlreadyCollect, data.MaxCollectCount);
    }

    public void Set(GuildCollectData data) =>
        (remainResourceCount, collectDataList, requestTime) = (data.RemainResourceCount, [.. data.CollectDataList], ServerNow);
}
