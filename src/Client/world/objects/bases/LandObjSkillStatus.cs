namespace Client;

/// <summary>A status that a skill has just put on an army.</summary>
public sealed class LandObjSkillStatus
{
    public ulong CasterEntityID;
    public int StatusID;

    /// <summary>In server seconds.</summary>
    public ulong StatusExpireTime;
    public uint Overlap;
    public uint CasterHeroID;
}
