using Protomsg;
using static Client.CityShortcuts;
using static Tables.EnumCityBuildingType;

namespace Client;

/// <summary>The stores of farms, sawmills, quarries and mines, which grow between two messages of the server.</summary>
public sealed class BuildingResourcesProxy : GameProxy
{
    public const string ProxyNAME = nameof(BuildingResourcesProxy);

    private const long AllBuildings = 0;

    /// <summary>The amount shown over each building, by its index.</summary>
    public readonly Dictionary<long, float> FoodRss = [], WoodRss = [], StoneRss = [], GoldRss = [];

    public List<CityBuildingInfo> FoodBuilding = [], WoodBuilding = [], StoneBuilding = [], GoldBuilding = [];

    /// <summary>A harvest waits for its answer; the shown amounts stand still meanwhile.</summary>
    public bool IsCollecting;

    private static readonly EnumSourceAttr[] s_lastingSources =
        [EnumSourceAttr.Build, EnumSourceAttr.Study, EnumSourceAttr.Vip, EnumSourceAttr.CivilizationBuff];

    private readonly Dictionary<long, CollectInfo> m_buildingResourcesInfos = [];
    private Timer? m_timer;

    /// <summary>When each harvest was last asked for, by its resource and building.</summary>
    private readonly Dictionary<(CurrencyType, long), long> m_lastCollectTimes = [];

    public override void OnRegister() => Log.Info(" BuildingResourcesProxy register");

    public override void OnRemove()
    {
        Log.Info(" BuildingResourcesProxy remove");
        RemoveUpdateRssTimer();
    }

    /// <summary>Asks for all stores, after a login or a refusal: what was harvested in vain can be harvested again at once.</summary>
    public void RequestCollectInfos()
    {
        m_lastCollectTimes.Clear();
        Send(new MsgCL2GSCollectInfoRequest());
    }

    public CollectInfo? GetResourcesInfos(long index) => m_buildingResourcesInfos.GetValueOrDefault(index);

    public Dictionary<long, float> GetRssByCurrencyType(CurrencyType type) => type switch
    {
        CurrencyType.KCurrencyTypeGold => GoldRss,
        CurrencyType.KCurrencyTypeWood => WoodRss,
        CurrencyType.KCurrencyTypeStone => StoneRss,
        _ => FoodRss,
    };

    public void UpdateCollectionInfo(MsgGS2CLCollectInfoNotice notice)
    {
        if (notice.Info is not { } store)
            return;

        m_buildingResourcesInfos[store.BuildingId] = store;
        if (City.GetBuildingInfoByindex(store.BuildingId) is { } building)
            UpdateSingleBuildingRss(building);
    }

    /// <summary>False for the second half of a double tap. Another resource or building is another order.</summary>
    /// <param name="type">What to harvest.</param>
    /// <param name="index">0 for all buildings of the resource.</param>
    public bool CanCollect(CurrencyType type, long index) =>
        ServerNow - m_lastCollectTimes.GetValueOrDefault((type, index)) >= Data.Config.recoursesSpaceTime;

    /// <summary>All stores of the city.</summary>
    public void UpdateCollectionInfo(MsgGS2CLCollectInfoReply reply)
    {
        if (reply.Infos.Count == 0)
            return;

        m_buildingResourcesInfos.Clear();
        foreach (var store in reply.Infos)
            m_buildingResourcesInfos[store.BuildingId] = store;
        UpdateRss();
    }

    /// <summary>A session begins: the amounts start to grow, and a harvest of the last one is no longer waited for.</summary>
    public void OnUpdateRss()
    {
        IsCollecting = false;
        RemoveUpdateRssTimer();
        m_timer = Timer.Start(Data.Config.resStatisticsTime, UpdateRss, looped: true);
    }

    public void RemoveUpdateRssTimer()
    {
        m_timer?.Cancel();
        m_timer = null;
    }

    /// <summary>Takes the producing buildings from the city, and forgets the amounts of those that are gone.</summary>
    public void UpdateBuilding()
    {
        (FoodBuilding, WoodBuilding) = (Follow(Farm, FoodRss), Follow(Sawmill, WoodRss));
        (StoneBuilding, GoldBuilding) = (Follow(Quarry, StoneRss), Follow(SilverMine, GoldRss));
    }

    /// <summary>Works out all amounts. The HUD hears a bit for each resource that has one: food 1, wood 2, stone 4, gold 8.</summary>
    public void UpdateRss()
    {
        if (IsCollecting)
            return;

        var updated = Update(FoodBuilding, 1) | Update(WoodBuilding, 2) | Update(StoneBuilding, 4) | Update(GoldBuilding, 8);
        if (updated > 0)
            Notify(CmdConstant.UpdateBuildingResourcesHud, updated);
        Notify(CmdConstant.UpdateBuildingTavernHud);

        int Update(List<CityBuildingInfo> buildings, int bit)
        {
            var bits = 0;
            foreach (var building in buildings)
                bits |= UpdateSingleBuildingRss(building) ? bit : 0;
            return bits;
        }
    }

    /// <summary>False for a building without a store, and for one that builders work on, which shows nothing.</summary>
    public bool UpdateSingleBuildingRss(CityBuildingInfo building)
    {
        var index = building.buildingIndex;
        if (GetResourcesInfos(index) is not { } store)
            return false;

        var shown = GetRssByCurrencyType(store.Type);
        if (building.buildingStatus != BuildingStatus.KBuildingStatusNormal && City.GetBuildingQueue(index) != null)
        {
            shown[index] = 0;
            return false;
        }

        if (ProductionRules.Level(Data, building.type, building.level) != null)
            shown[index] = store.Store >= store.MaxCollection ? store.Store : MathF.Min(Grown(store), store.MaxCollection);
        return true;
    }

    /// <summary>What a harvest would yield now.</summary>
    public long GetCurrencyNum(CityBuildingInfo building) => GetResourcesInfos(building.buildingIndex) is { } store
        ? ProductionRules.Stored((long)store.Store, (long)store.Speed, (long)store.MaxCollection, ServerNow - store.LastChangeTime)
        : 0;

    public long GetBuildMaxCollection(long index)
    {
        var store = GetResourcesInfos(index);
        if (store == null)
            Log.Error($"未收到建筑资源信息！Index：{index}");
        return (long?)store?.MaxCollection ?? 0;
    }

    public CurrencyType GetCurrencyTypeByBuildingType(EnumCityBuildingType type) =>
        (CurrencyType)ProducerOf(type, "建筑类型对应货币类型获取错误！").Currency;

    public PlayerExtendAttribute GetAttributeTypeByBuildType(EnumCityBuildingType type) =>
        (PlayerExtendAttribute)ProducerOf(type, "建筑类型对应buff类型获取错误！").Bonus;

    /// <summary>Shows the stores of a type as empty, before <see cref="CollectResource(EnumCityBuildingType)"/>.</summary>
    /// <returns>False, with nothing changed, if no request would be sent: then nothing may fly either.</returns>
    public bool Harvest(EnumCityBuildingType type)
    {
        if (ProductionRules.ProducerOf(type) is not { } producer || !CanCollect((CurrencyType)producer.Currency, AllBuildings))
            return false;

        City.GetAllBuildingInfoByType(type).ForEach(ShowEmpty);
        return true;
    }

    /// <summary>Shows the store of one building as empty, before it is harvested.</summary>
    public void ShowEmpty(CityBuildingInfo building)
    {
        GetRssByCurrencyType(GetCurrencyTypeByBuildingType(building.type))[building.buildingIndex] = 0;

        // A building that is being upgraded is not harvested, and keeps its store.
        if (!City.IsUpgrading(building.buildingIndex) && GetResourcesInfos(building.buildingIndex) is { } store)
            (store.Store, store.LastChangeTime) = (0, ServerNow);
    }

    public void CollectResource(EnumCityBuildingType type) =>
        CollectResource(GetCurrencyTypeByBuildingType(type), AllBuildings);

    /// <inheritdoc cref="CanCollect"/>
    public void CollectResource(CurrencyType type, long index)
    {
        if (!CanCollect(type, index))
            return;

        (m_lastCollectTimes[(type, index)], IsCollecting) = (ServerNow, true);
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

    /// <summary>The store as if it had no limit.</summary>
    private static float Grown(CollectInfo store) =>
        ((long)store.Speed * Math.Max(0, ServerNow - store.LastChangeTime) / 3600f) + store.Store;

    private static ProductionRules.Producer ProducerOf(EnumCityBuildingType type, string error)
    {
        if (ProductionRules.ProducerOf(type) is { } producer)
            return producer;

        Log.Error($"{error}建筑类型:{type}");
        return ProductionRules.Producers[0];
    }

    private static List<CityBuildingInfo> Follow(EnumCityBuildingType type, Dictionary<long, float> shown)
    {
        foreach (var gone in shown.Keys.Where(index => City.GetBuildingInfoByindex(index)?.type != type).ToList())
            shown.Remove(gone);
        return City.GetAllBuildingInfoByType(type);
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
