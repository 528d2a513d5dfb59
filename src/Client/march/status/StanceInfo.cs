namespace Client;

/// <summary>In which sector around its enemy a march of the player's fights.</summary>
public sealed class StanceInfo
{
    public long troopId;
    public long targetId;
    public int stanceIndex;
}
