namespace Engine;

/// <summary>What a <see cref="Routine"/> yields to wait longer than a frame. It holds no state, so one can be yielded many times.</summary>
public sealed record Wait(double Duration, bool RealTime, Func<bool>? Condition)
{
    public static Wait Seconds(double seconds) => new(seconds, false, null);

    public static Wait RealSeconds(double seconds) => new(seconds, true, null);

    /// <summary>The condition is first asked in the next frame.</summary>
    public static Wait Until(Func<bool> condition) => new(0, false, condition);
}
