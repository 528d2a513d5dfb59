namespace Client;

/// <summary>The proxy of the guide that leads a new player.</summary>
public interface IGuide
{
    static IGuide? Current => AppFacade.GetInstance().RetrieveProxy("GuideProxy") as IGuide;

    bool IsCompleteAllGuide { get; }

    /// <summary>The guide is running, and its windows outlast a reconnect.</summary>
    bool IsGuideing { get; }

    /// <summary>While the guide tells its story, it chooses the light.</summary>
    bool IsLightingGuideControl { get; }
}
