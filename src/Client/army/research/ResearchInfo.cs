namespace Client;

/// <summary>The two trees of research.</summary>
public static class EResearchType
{
    public const int economy = 1, military = 2;
}

/// <summary>The level that the player has in a type of technology.</summary>
public sealed record ResearchInfo(int Id, int Level);

/// <summary>The one research that can run. Times are the server's seconds.</summary>
public sealed class ResearchQueueInfo
{
    /// <summary>0 while the academy is idle.</summary>
    public int technologyType;

    public long StartTime;

    /// <summary>0 once the research is done and waits to be collected.</summary>
    public long EndTime;

    /// <summary>The end before any speed-up.</summary>
    public long FirstEndTime;
}
