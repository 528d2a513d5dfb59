namespace Client.Tests;

/// <summary>A guide whose state a test sets.</summary>
public sealed class TestGuide() : GameProxy("GuideProxy"), IGuide
{
    public bool IsCompleteAllGuide { get; set; }

    public bool IsGuideing { get; set; }

    public bool IsLightingGuideControl { get; set; }
}
