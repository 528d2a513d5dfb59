namespace Client;

/// <summary>What a march has gathered at one place.</summary>
public sealed class TroopResourceData
{
    /// <summary>
    /// A row of <see cref="ResourceGatherTypeDefine"/>, or of <see cref="AllianceBuildingTypeDefine"/> for a resource centre.
    /// </summary>
    public int collectId;
    public Protomsg.EntityType entityType;
    public Vector3 pos;
    public long collectTime;
    public long collectCount;
}
