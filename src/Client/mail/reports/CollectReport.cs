using Protomsg;

namespace Client;

/// <summary>What a march has gathered, and where.</summary>
public sealed class CollectReport
{
    public const int ResourcePoint = 1, AllianceBuilding = 2;

    public vector2d pos = new();
    public int resourceTypeId;
    public int type;
    public long resource;
    public long extraResource;
}
