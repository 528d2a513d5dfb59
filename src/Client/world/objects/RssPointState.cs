namespace Client;

/// <summary>Who gathers at a resource point, as the local player sees it.</summary>
public enum RssPointState
{
    None,
    Uncollected,
    CollectedByMe,
    CollectedByally,
    CollectedNoByally,
}
