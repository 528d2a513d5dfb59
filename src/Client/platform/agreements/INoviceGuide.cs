namespace Client;

/// <summary>The proxy "GuideProxy", as far as the agreements and the login know it.</summary>
public interface INoviceGuide
{
    bool IsCompleteAllGuide { get; }

    /// <summary>The guide is running, and its windows outlast a reconnect.</summary>
    bool IsGuideing => false;
}
