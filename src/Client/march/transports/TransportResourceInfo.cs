namespace Client;

/// <summary>One resource that a caravan carries.</summary>
public sealed class TransportResourceInfo
{
    public int resourceTypeId;
    public long load;
}
