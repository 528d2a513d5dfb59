namespace Client;

/// <summary>What lies under a finger.</summary>
/// <param name="Id">The entity whose model it is; 0 for anything else.</param>
public readonly record struct MapHit(long Id, bool IsGround = false)
{
    public static readonly MapHit Ground = new(0, IsGround: true);

    /// <summary>Null if the map does not hold it.</summary>
    public LandObjDataBase? Target => TroopHelp.GetLandObjData(Id);

    /// <summary>Also a scout or a caravan.</summary>
    public bool IsMarch => Target?.Family == MapFamily.March;

    public static MapHit Of(RayHit hit) => new(MapIdentity.Of(hit)?.objectId ?? 0);
}
