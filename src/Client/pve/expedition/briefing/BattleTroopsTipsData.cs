namespace Client;

/// <summary>Opens the description of an enemy of the expedition.</summary>
public sealed class BattleTroopsTipsData
{
    /// <summary>What it points at, in pixels.</summary>
    public Vector3 ScreenPosition;

    /// <summary>The enemy's slot.</summary>
    public long EnemyTroopIndex;

    /// <summary>How far beside that point it stays.</summary>
    public Vector2 Offset;
}
