namespace Client;

/// <summary>The data of the film's window.</summary>
public sealed class PlayCGParam
{
    public Action? PlayEndCallback;
}
