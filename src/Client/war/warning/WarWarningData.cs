namespace Client;

public enum WarWarningType
{
    None,
    Scout,
    War,
    Reinforce,
    Transport,
}

/// <summary>A march, scout or caravan on its way to something of the player's. Times are server seconds, places client units.</summary>
public sealed class WarWarningData(int index, long targetEntityId, WarWarningType warningType)
{
    /// <summary>Later warnings have higher numbers, and none is used twice.</summary>
    public int Index { get; } = index;

    public long TargetEntityId { get; } = targetEntityId;

    public WarWarningType WarningType { get; } = warningType;

    /// <summary>The player ignores it.</summary>
    public bool IsShied { get; set; }

    /// <summary>When it was at <see cref="FromPos"/>.</summary>
    public long StartTime { get; set; }

    /// <summary>0 until <see cref="CalculateArrivalTime"/> has found it.</summary>
    public long ArrivalTime { get; set; }

    public float MoveSpeed { get; set; }

    public Vector2 FromPos { get; set; }

    public WarWarningScoutData? ScoutData { get; set; }

    /// <summary>Of an attack or a reinforcement.</summary>
    public WarWarningWarData? WarData { get; set; }

    public WarWarningTransportData? TransportData { get; set; }

    public string GuildShortName => WarData?.GuildShortName ?? TransportData?.GuildShortName ?? "";

    public string PlayerName => WarData?.PlayerName ?? TransportData?.PlayerName ?? ScoutData?.PlayerName ?? "";

    /// <summary>What the server names it by: its entity, or for a scout its player.</summary>
    public long? SourceId => WarData?.EntityId ?? TransportData?.EntityId ?? ScoutData?.PlayerId;

    /// <summary>In a straight line to where the target is now. Without a speed, an origin or the target, nothing changes.</summary>
    public void CalculateArrivalTime()
    {
        if (MoveSpeed != 0 && FromPos != Vector2.Zero && Proxy<LandObjNodeProxy>().TryGetLandObjDataById(TargetEntityId, out var target))
            ArrivalTime = StartTime + (long)MathF.Ceiling(Vector2.Distance(target.objectPos, FromPos) / MoveSpeed);
    }
}
