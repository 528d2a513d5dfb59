namespace Client;

/// <summary>A payload that is due at a simulation tick. It is queued by a battle and is no command of the facade.</summary>
public sealed class TickCmd
{
    public long Tick;
    public object? Param;
}
