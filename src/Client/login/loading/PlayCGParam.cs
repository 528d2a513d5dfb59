namespace Client;

/// <summary>The data of the film's window.</summary>
public sealed class PlayCGParam
{
    /// <summary>Runs once, however the film ends.</summary>
    public Action? PlayEndCallback;

    public bool IsAllowSkip = true;
}
