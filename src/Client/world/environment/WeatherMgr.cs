/*
 * Runs rain, storm and snow through three Precipitation objects, whose effects hang under this
 * object. A chain of timers rolls for rain or storm in UpdateRain, while OnLateUpdate keeps this
 * object before the camera, switches the snow by position and times the thunder. Near a grid line
 * snow ends the other two, and UpdateRain starts nothing while it snows. Until StartUpdateRain is
 * called, OnLateUpdate does nothing and no tick is pending.
 */
namespace Client;

/// <summary>Once started: rain and thunderstorms by chance, and snow along the world's edge, in front of the camera.</summary>
public sealed class WeatherMgr : MonoSingleton<WeatherMgr>
{
    public string m_rain_particle = "Rain_01", m_snow_particle = "snow_01", m_thunderstorm_particle = "thunderstorm_01";

    /// <summary>It snows within the range of the lines of this grid.</summary>
    public float m_snow_grid_width = 7200, m_snow_enable_range = 150;

    public float m_particle_pos_offset = 2;
    public Color m_thunder_ambient_color = Color.White, m_thunder_direction_Color = Color.White;
    public float m_thunder_in_time = 0.2f, m_thunder_out_time = 0.2f, m_thunder_intensity_min = 0.1f, m_thunder_intensity_max = 2;

    private const double FirstTickSeconds = 10, TickSeconds = 30;
    private const int OneIn = 5;

    private readonly Precipitation m_rain = new(isKept: false), m_storm = new(isKept: false), m_snow = new(isKept: true);
    private float m_sinceThunder, m_thunderInterval;
    private bool m_isStartUpdate, m_enableThunder;
    private Timer? m_tick;

    public bool IsRaining => m_rain.IsOn;

    public bool IsSnowing => m_snow.IsOn;

    public bool IsThunderstorm => m_storm.IsOn;

    /// <summary>With low graphics there is only the snow.</summary>
    public void StartUpdateRain(bool enable_thunder)
    {
        (m_isStartUpdate, m_enableThunder) = (true, enable_thunder);
        // Cancelling the pending tick first makes a repeated call restart the wait instead of
        // running two chains.
        m_tick?.Cancel();
        if (GraphicManager.GraphicLevel >= CoreUtils.GraphicLevel.MEDIUM)
            TickIn(FirstTickSeconds);
    }

    public void StartRain() => m_rain.Start(m_rain_particle, this);

    public void StopRain() => m_rain.Stop();

    public void StartSnowing() => m_snow.Start(m_snow_particle, this);

    public void StopSnowing() => m_snow.Stop();

    public void StartThunderstorm() => m_storm.Start(m_thunderstorm_particle, this);

    public void StopThunderstorm() => m_storm.Stop();

    public void UpdateRain()
    {
        // Four ticks in five stop rain, or else the storm. The fifth leaves weather that is on; if
        // there is none and thunder is enabled, it brings a storm on 1/5 of 1/5, or 4% of ticks,
        // and rain on 16%.
        if (Dice.Range(0, OneIn) != 0)
            (IsRaining ? m_rain : m_storm).Stop();
        else if (IsSnowing || IsRaining || IsThunderstorm)
            return;
        else if (m_enableThunder && Dice.Range(0, OneIn) == 0)
            StartThunderstorm();
        else
            StartRain();
    }

    public void PlayGroupThunder()
    {
        for (var left = Dice.Range(3, 6); left > 0; left--)
            Timer.Start(Dice.Range(0f, 2), PlayThunder, owner: this);
    }

    public void PlayThunder() => DayNightManager.Instance?.UpdateThunderLighting(m_thunder_ambient_color, m_thunder_direction_Color,
        Dice.Range(m_thunder_intensity_min, m_thunder_intensity_max), m_thunder_in_time, m_thunder_out_time);

    // Late, so that the camera has moved.
    protected override void OnLateUpdate()
    {
        if (!m_isStartUpdate || WorldMainCamera.Instance is not { } world)
            return;

        Follow(world.m_Camera, world.getCurrentCameraDist() / 2);
        UpdateSnow(world.viewCenter);
        UpdateThunderstorm();
    }

    private void TickIn(double seconds) => m_tick = Timer.Start(seconds, () =>
    {
        // The next tick is set before the roll, so m_tick holds the pending timer that
        // StartUpdateRain cancels.
        TickIn(TickSeconds);
        UpdateRain();
    }, owner: this);

    /// <summary>The effects lie beyond the near plane and are two of their units high on the screen, whatever the zoom.</summary>
    private void Follow(Camera camera, float depth)
    {
        var scale = camera.HalfView(depth).Y;
        (Object.Angles, Object.LocalScale) = (camera.Object.Angles, new Vector3(scale));
        // The effects hang m_particle_pos_offset units ahead, times the scale, so this object
        // stands back by that much: at depth 100 and scale 30 it is 40 from the camera and they
        // are 100.
        Object.Position = camera.Object.Position + (camera.Object.Forward * (depth - (m_particle_pos_offset * scale)));
    }

    private void UpdateSnow(Vector2 centre)
    {
        // One axis is enough. With width 7200 and range 150, 7100 and 14500 are near a line, as
        // they leave 7100 and 100, but 3600 is not.
        if (!IsNearEdge(centre.X % m_snow_grid_width) && !IsNearEdge(centre.Y % m_snow_grid_width))
        {
            StopSnowing();
            return;
        }

        StopRain();
        StopThunderstorm();
        StartSnowing();

        bool IsNearEdge(float within) => within <= m_snow_enable_range || within >= m_snow_grid_width - m_snow_enable_range;
    }

    private void UpdateThunderstorm()
    {
        if (!IsThunderstorm)
            return;

        // Zero means that no wait is drawn yet; each burst resets it, so the gaps vary.
        if (m_thunderInterval == 0)
            m_thunderInterval = Dice.Range(5f, 10);
        if ((m_sinceThunder += Time.Delta) <= m_thunderInterval)
            return;

        (m_sinceThunder, m_thunderInterval) = (0, 0);
        PlayGroupThunder();
    }
}
