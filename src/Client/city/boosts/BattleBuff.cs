namespace Client;

/// <summary>A strength of war fever, with the castle levels that have it.</summary>
public sealed class BattleBuff
{
    public int minLevel;
    public int maxLevel;

    /// <summary>A row of <see cref="NormalStatusDefine"/>.</summary>
    public int buffId;
}
