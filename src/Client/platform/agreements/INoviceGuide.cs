namespace Client;

/// <summary>The proxy "GuideProxy", as far as the agreements know it.</summary>
public interface INoviceGuide
{
    bool IsCompleteAllGuide { get; }
}
