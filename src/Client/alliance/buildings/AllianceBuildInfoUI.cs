using Protomsg;

namespace Client;

/// <summary>What a window shows of an alliance building, holy land, pass or city. Times are server seconds.</summary>
public sealed class AllianceBuildInfoUI
{
    public string playerName = "";
    public int frameID;
    public int headID;
    public long guildId;
    public string guildAbbName = "";
    public string guildFullName = "";
    public int configId;
    public MapBuildingStatus buildingStatus;
    public MapBuildingActive buildingActive;

    /// <summary>When the present building, burning or repair began. Progress and durability are those of that moment.</summary>
    public long buildBeginTime;

    public long buildEndTime;

    /// <summary>When it was founded.</summary>
    public long constructTime;

    public int constructionValue;
    public int durable;
    public int durableLimit;
    public long lastOutfireTime;
    public bool isReinforce;

    /// <summary>In hundredths a second.</summary>
    public int burnSpeed;

    /// <summary>In a resource centre, at <see cref="requestTime"/>.</summary>
    public long remainResourceCount;

    public List<CollectData> collectDataList = [];
    public long requestTime;
    public List<int> guildFlagSigns = [];

    /// <summary>When a site on which nobody works is cleared. What the alliance has paid for it is lost then.</summary>
    public long GivenUpTime => buildBeginTime + (Data.Find<AllianceBuildingTypeDefine>(configId)?.timeDefault ?? 0);

    /// <summary>What fire and repair have left of it by now.</summary>
    /// <param name="returnHp">The thousandths that a second of repair gives back.</param>
    public double DurabilityNow(int returnHp) => buildingStatus switch
    {
        MapBuildingStatus.KMapBuildingStatusRepair =>
            Math.Min(durableLimit, durable + (returnHp * (ServerNow - buildBeginTime) / 1000d)),
        MapBuildingStatus.KMapBuildingStatusBurn => durable - (burnSpeed * (ServerNow - buildBeginTime) / 100d),
        _ => durable,
    };

    /// <param name="goal">The points of the finished building.</param>
    public int PercentBuilt(int goal)
    {
        var built = buildEndTime <= buildBeginTime
            ? constructionValue
            : ((double)(goal - constructionValue) / (buildEndTime - buildBeginTime) * (ServerNow - buildBeginTime)) + constructionValue;
        return goal < 1 ? 0 : Math.Clamp((int)(built / goal * 100), 0, 100);
    }

    /// <summary>What the gatherers have left in a resource centre by now.</summary>
    public long RemainingNow() =>
        Math.Max(0, remainResourceCount - (long)(collectDataList.Sum(gatherer => MarchRules.GatherRate(gatherer.Speed)) * (ServerNow - requestTime)));

    /// <summary>The player's own work in a resource centre; null if he does not gather there.</summary>
    public CollectData? OwnGathering() =>
        collectDataList.FindLast(gatherer => (long)gatherer.PlayerId == Proxy<PlayerProxy>().Rid);

    /// <summary>The units that a gatherer has by now.</summary>
    public static long GatheredNow(CollectData gatherer) => Math.Min(gatherer.MaxCollectCount,
        (long)(MarchRules.GatherRate(gatherer.Speed) * (ServerNow - gatherer.StartTime)) + gatherer.AlreadyCollect);

    /// <summary>Takes what this kind of object has, and keeps the rest.</summary>
    public void UpdateData(LandObjDataBase? data)
    {
        switch (data)
        {
            case GuildFlagLandObjData flag:
                CopyBuilding(flag);
                guildFlagSigns = FlagIcon.Unpack((uint)flag.guildIcon);
                break;
            case GuildFortLandObjData fort:
                CopyBuilding(fort);
                (remainResourceCount, collectDataList, requestTime) = (fort.remainResourceCount, fort.collectDataList, fort.requestTime);
                break;
            case GuildResPointLandObjData point:
                (guildId, guildAbbName, configId) = (point.guildId, point.guildAbbName, point.configId);
                break;
            case CastleLandObjData city:
                CopyOwner(city);
                playerName = city.playerName;
                break;
            case HolyLandObjData place:
                configId = place.configId;
                break;
        }
    }

    private void CopyOwner(OwnedLandObjData owned) =>
        (headID, frameID, guildId, guildAbbName) = (owned.headId, owned.headFrameID, owned.guildId, owned.guildAbbName);

    private void CopyBuilding(GuildBuildingLandObjData building)
    {
        CopyOwner(building);
        (guildFullName, configId, isReinforce) = (building.guildFullName, building.configId, building.isReinforce);
        (buildingStatus, buildingActive) = (building.buildingStatus, building.buildingActive);
        (buildBeginTime, buildEndTime, constructTime) = (building.buildBeginTime, building.buildEndTime, building.constructTime);
        (constructionValue, durable, durableLimit) = (building.constructionValue, building.durable, building.durableLimit);
        (lastOutfireTime, burnSpeed) = (building.lastOutfireTime, building.burnSpeed);
    }
}
