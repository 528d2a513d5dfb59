using Protomsg;
using static Protomsg.GuildCurrencyType;

namespace Client;

/// <summary>What the alliance owns: the currencies of its depot with their history, and the stock of its shop.</summary>
public sealed class AllianceStore
{
    private readonly Dictionary<GuildCurrencyType, GuildResourceInfo> m_resources = [];
    private readonly List<GuildStoreActionInfo> m_history = [];
    private readonly Dictionary<long, long> m_stock = [];

    /// <summary>False until the shop has been opened for the first time, and told what is in stock.</summary>
    public bool IsStockKnown { get; private set; }

    public static long GetGuildResLimit(GuildCurrencyType type) => Proxy<AllianceResarchProxy>()
        .GetAttrMulti(PlayerExtendAttribute.KExtendGuildAttrIncRateStoreCapacity, AllianceRules.DepotLimit(Data.Config, (int)type));

    /// <summary>False until the server has told what the depot holds.</summary>
    public bool IsDepotKnown => m_resources.Count > 0;

    public IReadOnlyDictionary<GuildCurrencyType, GuildResourceInfo> GetStoreResInfos() => m_resources;

    public IReadOnlyList<GuildStoreActionInfo> GetStoreHistoryList() => m_history;

    public long GetStoreResCount(GuildCurrencyType type) => (long)(m_resources.GetValueOrDefault(type)?.Value ?? 0);

    public long GetGiftPoint() => GetStoreResCount(KGuildCurrencyTypeGiftExp);

    public long GetKeyPoint() => GetStoreResCount(KGuildCurrencyTypeKeyNum);

    /// <summary>What the alliance's resource points yield in an hour.</summary>
    public long GetStoreResProduction(GuildCurrencyType type)
    {
        var point = type switch
        {
            KGuildCurrencyTypeStone => AllianceBuildingType.StonePoint,
            KGuildCurrencyTypeFood => AllianceBuildingType.FoodPoint,
            KGuildCurrencyTypeWood => AllianceBuildingType.WoodPoint,
            KGuildCurrencyTypeGold => AllianceBuildingType.GoldPoint,
            _ => 0,
        };
        return m_resources.GetValueOrDefault(type)?.Count * Data.Find<AllianceBuildingTypeDefine>(point)?.holdAllianceSpeed ?? 0;
    }

    public long GetStoreItemCountByItemType(long itemId) => m_stock.GetValueOrDefault(itemId);

    public void OnUpdateGuildQueryStoreReply(MsgGS2CLGuildQueryStoreReply reply)
    {
        if (reply.ErrorCode != 0)
            return;

        CleanStore();
        foreach (var resource in reply.Store?.Resources ?? [])
            m_resources[(GuildCurrencyType)resource.Type] = resource;
        m_history.AddRange(reply.History?.Actions ?? []);
        Notify(CmdConstant.AllianceStoreUpdate);
    }

    /// <summary>Only the full reply adds a currency.</summary>
    public void OnGuildStoreNotice(MsgGS2CLGuildStoreNotice notice)
    {
        foreach (var resource in notice.Resources.Where(resource => m_resources.ContainsKey((GuildCurrencyType)resource.Type)))
            m_resources[(GuildCurrencyType)resource.Type] = resource;
        Notify(CmdConstant.AllianceStoreUpdate);
    }

    public void UpdateStoreResCount(GuildCurrencyType type, long value)
    {
        m_resources.GetValueOrDefault(type)?.Value = (ulong)value;
        Notify(CmdConstant.AllianceStoreUpdate);
    }

    public void SetStoreItems(GuildShopItemAllInfo? stock)
    {
        m_stock.Clear();
        IsStockKnown = true;
        foreach (var item in stock?.GuildItems ?? [])
            m_stock[item.ItemId] = (long)item.ItemCount;
    }

    /// <summary>The player has left, and the next alliance has shelves of its own.</summary>
    public void Clear()
    {
        CleanStore();
        IsStockKnown = false;
    }

    /// <summary>The stock stays: the shop replaces it whenever it opens.</summary>
    public void CleanStore()
    {
        m_resources.Clear();
        m_history.Clear();
    }
}
