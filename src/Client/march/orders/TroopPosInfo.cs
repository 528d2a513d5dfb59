namespace Client;

/// <summary>Where an order sends a march, in server units.</summary>
public sealed class TroopPosInfo
{
    public long x;
    public long y;
}
