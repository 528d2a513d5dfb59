namespace Client;

/// <summary>What all systems of one battle know.</summary>
public sealed class TDSharedData
{
    public float SeekRange { get; } = TDUtils.SeekRange;

    /// <summary>Where the player's units go while they see nobody.</summary>
    public Vector2 RightPos { get; } = TDUtils.RightPos;

    /// <summary>Where the enemy's do.</summary>
    public Vector2 LeftPos { get; } = TDUtils.LeftPos;

    public long Tick => TickFrameManager.Instance?.TickValue ?? 0;

    public TDBattleProxy tdBattleProxy => field ??= Proxy<TDBattleProxy>();
}
