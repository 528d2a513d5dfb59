using Protomsg;

namespace Client;

// Emptying the stores, and when they will be full.
public sealed partial class BuildingResourcesProxy
{
    private static readonly EnumSourceAttr[] s_lastingSources =
        [EnumSourceAttr.Build, EnumSourceAttr.Study, EnumSourceAttr.Vip, EnumSourceAttr.CivilizationBuff];

    private long m_lastCollectTime;

    /// <summary>The last harvest is long enough ago.</summary>
    public bool CanCollect => ServerNow - m_lastCollectTime >= Data.Config.recoursesSpaceTime;

    /// <summary>Shows the stores of a type as empty, before <see cref="CollectResource(EnumCityBuildingType)"/>.</summary>
    /// <returns>False, with nothing changed, if no request would be sent: then nothing may fly either.</returns>
    public bool Harvest(EnumCityBuildingType type)
    {
        if (!CanCollect || ProductionRules.ProducerOf(type) is not { } producer)
            return false;

        foreach (var building in City.GetAllBuildingInfoByType(type))
        {
            GetRssByCurrencyType((CurrencyType)producer.Currency)[building.buildingIndex] = 0;

            // A building that is being upgraded is not harvested, and keeps its store.
            if (!City.IsUpgrading(building.buildingIndex) && GetResourcesInfos(building.buildingIndex) is { } store)
                (store.Store, store.LastChangeTime) = (0, ServerNow);
        }

        return true;
    }

    public void CollectResource(EnumCityBuildingType type) => CollectResource(GetCurrencyTypeByBuildingType(type), 0);

    /// <param name="index">0 for all buildings of the resource.</param>
    public void CollectResource(CurrencyType type, long index)
    {
        if (!CanCollect)
            return;

        (m_lastCollectTime, IsCollecting) = (ServerNow, true);
        Send(new MsgCL2GSCollectResourceRequest { Type = type, BuildingId = (uint)index });
    }

    /// <summary>The bonus from buildings, research, VIP and civilisation, as a fraction.</summary>
    public float GetPermanentAttr(PlayerExtendAttribute attribute) =>
        s_lastingSources.Sum(source => Proxy<PlayerAttributeProxy>().GetCityAttributes(attribute, source).value);

    /// <summary>The seconds until the stores of each resource are full; 0 for one that is full or has no building.</summary>
    public (int Food, int Wood, int Stone, int Gold) GetResourceReachMaxTime()
    {
        var boosts = Proxy<CityBuffProxy>().GetBuffInfos();
        var seconds = ProductionRules.Producers.Select(producer => SecondsToFill(producer, boosts)).ToList();
        return (seconds[0], seconds[1], seconds[2], seconds[3]);
    }

    private int SecondsToFill(ProductionRules.Producer producer, Dictionary<PlayerExtendAttribute, List<BuffInfo>> boosts)
    {
        var (capacity, stored, perSecond) = (0f, 0f, 0f);
        foreach (var building in City.GetAllBuildingInfoByType(producer.Type))
        {
            if (ProductionRules.Level(Data, building.type, building.level) is not { } level
                || GetResourcesInfos(building.buildingIndex) is not { } store)
                continue;

            capacity += level.resources_max;
            stored += Grown(store);
            perSecond += level.resources_basics / 3600f;
        }

        var attribute = (PlayerExtendAttribute)producer.Bonus;
        var passing = boosts.GetValueOrDefault(attribute, []).Select(boost => (boost.EndTime - ServerNow, boost.Value));
        return ProductionRules.SecondsToFill(capacity, stored, perSecond, GetPermanentAttr(attribute), passing);
    }
}
