using Protomsg;

namespace Client;

/// <summary>A field or mine that anybody may gather. Its owner is whoever gathers there now.</summary>
public sealed class RssCollectLandObjData : OwnedLandObjData, IAllMarchDot, ICollectData, IEntityOwnerData
{
    /// <summary>What is left.</summary>
    public long resourceAmount;

    /// <summary>The march that gathers; 0 for none.</summary>
    public long collectArmyObjectId;

    /// <summary>In server seconds.</summary>
    public long collectStartTime, collectEndTime;

    /// <summary>An hour.</summary>
    public long collectSpeed;
    public long alreadyCollect, maxCollectCount;

    /// <summary>The first known row gives the kind, for good.</summary>
    public ResourceGatherTypeDefine? resourceGatherTypeDefine { get; private set; }

    public override int configId
    {
        set
        {
            base.configId = value;
            if (objectType == RssType.None && (resourceGatherTypeDefine = RowOf<ResourceGatherTypeDefine>(value)) is { } row)
                objectType = LandObjUtil.Convert_RssType(row.type);
        }
    }

    /// <summary>It follows the local player into an alliance and out of it.</summary>
    public RssPointState rssPointStateType
    {
        get
        {
            if (playerRid < 1)
                return RssPointState.Uncollected;

            var player = Proxy<PlayerProxy>();
            if (playerRid == player.Rid)
                return RssPointState.CollectedByMe;
            return guildId > 0 && guildId == player.GuildId ? RssPointState.CollectedByally : RssPointState.CollectedNoByally;
        }
    }

    public long CollectArmyObjectId => collectArmyObjectId;

    /// <summary>The player lacks the research to gather here.</summary>
    public bool NeedsResearch =>
        resourceGatherTypeDefine is { scienceReq: >= 1 } row && !Proxy<PlayerProxy>().IsTechnologyUnlockByType(row.scienceReq);

    /// <summary>The units that the gatherer will have in the end, and has now.</summary>
    public long Yield => Math.Min(maxCollectCount, resourceAmount);

    /// <inheritdoc cref="Yield"/>
    public long Gathered =>
        (long)MathF.Min((MarchRules.GatherRate(collectSpeed) * (ServerNow - collectStartTime)) + alreadyCollect, Yield);

    /// <summary>By the clock, which can be ahead of the server's notice.</summary>
    public bool IsBeingGathered => playerRid > 0 && Gathered < Yield;

    public void Set(CollectData data)
    {
        resourceAmount = data.RemainResourceCount;
        collectArmyObjectId = (long)data.MarchEntityId;
        (collectStartTime, collectEndTime) = (data.StartTime, data.EndTime);
        (collectSpeed, alreadyCollect, maxCollectCount) = (data.Speed, data.AlreadyCollect, data.MaxCollectCount);
    }
}
