namespace Client;

/// <summary>The values of <see cref="ActivityScheduleData.ActivityType"/>.</summary>
public static class ActivityKind
{
    public const int Tasks = 2;
    public const int Exchange = 3;
    public const int Drop = 4;
    public const int Score = 5;
}

/// <summary>The values of <see cref="ActivityScheduleData.ActivityType2"/>.</summary>
public static class ActivityPhase
{
    /// <summary>The bag has changed since the player last looked at the exchanges.</summary>
    public const int ExchangeUnseen = 0;

    public const int Running = 3;
    public const int FollowUp = 4;
    public const int ExchangeSeen = 5;
}

/// <summary>What <see cref="ActivityScheduleData.GetReceiveStatus"/> answers.</summary>
public static class ActivityTaskStatus
{
    public const int Received = 1;
    public const int Unfinished = 2;
    public const int Claimable = 3;
}
