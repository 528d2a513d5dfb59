using Protomsg;

namespace Client;

/// <summary>What a caravan takes along: what the sender gives of each resource, and what of it arrives after the trading post's tax.</summary>
/// <param name="capacity">The most that can arrive.</param>
/// <param name="tax">In thousandths.</param>
public sealed class CaravanLoad(long capacity, int tax)
{
    private const int Whole = 1000;

    /// <summary>The resources in the order of the window.</summary>
    public static readonly EnumCurrencyType[] Resources =
        [EnumCurrencyType.food, EnumCurrencyType.wood, EnumCurrencyType.stone, EnumCurrencyType.gold];

    private readonly AssitResUIData[] m_loads = Array.ConvertAll(Resources, kind => new AssitResUIData { resourceTypeId = (int)kind });

    public long Capacity => capacity;

    /// <summary>What arrives.</summary>
    public long Total => m_loads.Sum(load => (long)load.taxinclusiveValue);

    public long Tax => m_loads.Sum(load => (long)load.preTaxValue - load.taxinclusiveValue);

    public bool IsEmpty => !m_loads.Any(load => load.taxinclusiveValue >= 1);

    /// <summary>The amount before tax that leaves this much.</summary>
    public long PreTax(long arriving) => (long)Math.Round(arriving / (1 - ((double)tax / Whole)), MidpointRounding.AwayFromZero);

    public long Taxinclusive(long given) =>
        given - (long)Math.Round((double)tax / Whole * given, MidpointRounding.AwayFromZero);

    /// <summary>Loads as much of a resource as is wished and fits beside the others.</summary>
    /// <returns>What the sender gives of it.</returns>
    public long Put(int resource, long wished)
    {
        var load = m_loads[resource];
        var room = capacity - (Total - load.taxinclusiveValue);
        wished = Math.Max(0, wished);
        var arriving = Taxinclusive(wished);
        if (arriving >= room)
            (arriving, wished) = (room, PreTax(room));
        (load.taxinclusiveValue, load.preTaxValue) = ((int)arriving, (int)wished);
        return wished;
    }

    public IEnumerable<TransportResource> ToWire() => m_loads.Where(load => load.taxinclusiveValue > 0).Select(load => new TransportResource
    {
        ResType = 1,
        SubType = (uint)load.resourceTypeId,
        Value = (ulong)load.taxinclusiveValue,
        Tax = (ulong)(load.preTaxValue - load.taxinclusiveValue),
    });
}
