using Protomsg;

namespace Client;

/// <summary>A cave, which a scout explores.</summary>
public sealed class CaveLandObjData : VisitedLandObjData, ICaveData
{
    /// <summary>The local player's scout that is visiting it; 0 for none.</summary>
    public long VisitingScoutId;

    public override RssType objectType => RssType.Cave;

    /// <summary>The component has no fields.</summary>
    public void Set(CaveData data)
    {
    }
}
