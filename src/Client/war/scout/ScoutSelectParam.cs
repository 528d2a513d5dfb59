namespace Client;

/// <summary>Opens the pop-up that chooses a scout for a target.</summary>
public struct ScoutSelectParam
{
    /// <summary>In client units.</summary>
    public Vector2 pos;

    /// <summary>The target's entity.</summary>
    public long targetIndex;
}
