namespace Client;

/// <summary>What the world camera's rules tell others. The component that has them sits on the main camera or above it.</summary>
public interface IWorldCameraMeasures
{
    /// <summary>The zoom measure that the levels of detail go by; larger is farther out.</summary>
    float ZoomMeasure { get; }

    float ViewDistance { get; }
}
