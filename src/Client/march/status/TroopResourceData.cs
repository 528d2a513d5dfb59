namespace Client;

/// <summary>What a march has gathered at one place.</summary>
public sealed class TroopResourceData
{
    /// <summary>A row of <see cref="ResourceGatherTypeDefine"/>.</summary>
    public int collectId;
    public Vector3 pos;
    public long collectTime;
    public long collectCount;
}
