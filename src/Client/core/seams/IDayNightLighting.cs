namespace Client;

/// <summary>The light at one time of day.</summary>
public readonly record struct LightSetting(Color Ambient, Color Direction, float Intensity);

/// <summary>The component that lights the scene. The cycle of day and night runs without one too.</summary>
public interface IDayNightLighting
{
    /// <summary>Morning, day, evening and night.</summary>
    IReadOnlyList<LightSetting> Settings { get; }

    /// <summary>Blends from one setting to the other in that many seconds, some of which have passed already.</summary>
    void UpdateLighting(LightSetting from, LightSetting to, float updateTime, float passedTime);

    void SetIsNight(bool isNight);

    void SetCameraFillBaseColor(Color color);
}
