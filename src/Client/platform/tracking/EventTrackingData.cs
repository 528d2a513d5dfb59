namespace Client;

/// <summary>The body of "EventTracking": a milestone and its parameter.</summary>
public sealed class EventTrackingData(EnumEventTracking enumEventTracking, string value = "")
{
    public readonly EnumEventTracking enumEventTracking = enumEventTracking;
    public readonly string value = value;
}
