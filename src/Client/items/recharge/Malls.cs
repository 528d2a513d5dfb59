using Protomsg;
using static Protomsg.RechargeMallType;

namespace Client;

/// <summary>The server's record of every pack that is bought with money, or claimed after buying.</summary>
internal sealed class Malls
{
    /// <summary>A mall is here only while it has an entry.</summary>
    private readonly Dictionary<RechargeMallType, OrderedDictionary<int, RechargeMallData>> m_malls = [];

    /// <summary>Super gifts have one entry for each group, whatever its current pack.</summary>
    public static int KeyOf(RechargeMallData data) => (int)(data.MallType == KRechargeMallTypeValuable ? data.GoodsGroup : data.GoodsId);

    public OrderedDictionary<int, RechargeMallData>? Of(RechargeMallType mall) => m_malls.GetValueOrDefault(mall);

    public void Clear() => m_malls.Clear();

    public bool Has(RechargeMallType mall) => m_malls.ContainsKey(mall);

    public RechargeMallData? Entry(RechargeMallType mall, int key) => m_malls.GetValueOrDefault(mall)?.GetValueOrDefault(key);

    public IEnumerable<RechargeMallData> Entries(RechargeMallType mall) =>
        m_malls.GetValueOrDefault(mall)?.Values ?? Enumerable.Empty<RechargeMallData>();

    /// <summary>The table's row of each entry that has one.</summary>
    public IEnumerable<T> Rows<T>(RechargeMallType mall) where T : class =>
        Entries(mall).Select(entry => Data.Find<T>((int)entry.GoodsId)).OfType<T>();

    /// <summary>An update is merged, so a field that it leaves empty keeps its value; only the whole list resets one.</summary>
    public void Take(RechargeMallData data)
    {
        var key = KeyOf(data);
        if (Entry(data.MallType, key) is not { } known)
        {
            if (!data.IsDelete)
                Store(data);
            return;
        }

        if (!data.IsDelete)
        {
            known.TimeList.Clear();
            known.MergeFrom(data);
            return;
        }

        if (data.MallType is KRechargeMallTypeFirst or KRechargeMallTypeRise)
            OpenNextStage(known);
        var mall = m_malls[data.MallType];
        mall.Remove(key);
        if (mall.Count == 0)
            m_malls.Remove(data.MallType);
    }

    /// <summary>The first purchase leads to the road of stages, and each stage to the next.</summary>
    private void OpenNextStage(RechargeMallData done)
    {
        if (Data.Find<RechargeFirstDefine>((int)done.GoodsId) is not { next_id: not 0 and var next }
            || Entry(KRechargeMallTypeRise, next) != null)
            return;

        (done.Point, done.GoodsId, done.MallType) = (0, (uint)next, KRechargeMallTypeRise);
        Store(done);
    }

    private void Store(RechargeMallData data)
    {
        m_malls.TryAdd(data.MallType, []);
        m_malls[data.MallType][KeyOf(data)] = data;
    }
}
