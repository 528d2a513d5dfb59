/*
 * Drives the scene's ambient light, sun and sprite tint. UpdateLighting records the two ends and
 * the timing of a blend; OnUpdate advances it, keeps the result in m_reached, mixes the flashes
 * over it and writes that to Lighting, from which UpdateSpriteColor then derives the tint and
 * camera background. Night is a separate state: SetIsNight passes it to the registered objects and
 * does not touch the blend.
 */
namespace Client;

/// <summary>The light at one time of day.</summary>
public readonly record struct LightSetting(Color Ambient, Color Direction, float Intensity)
{
    public static LightSetting Lerp(LightSetting from, LightSetting to, float share) => new(Color.Lerp(from.Ambient, to.Ambient, share),
        Color.Lerp(from.Direction, to.Direction, share), float.Lerp(from.Intensity, to.Intensity, share));
}

/// <summary>Lights the scene: blends from one setting to another, lays lightning over it, and tells night objects of the night.</summary>
public sealed class DayNightManager : MonoSingleton<DayNightManager>
{
    private static readonly ShaderProperty s_spriteColor = "_SpriteColor", s_buildingLightingColor = "_BuildingLightingColor";
    private static readonly LightSetting s_dark = new(Color.Black, Color.Black, 1);

    private readonly List<DayNightThunder> m_thunderList = [];
    private readonly HashSet<DayNightObject> m_nightObjects = [];
    /// <summary>
    /// m_reached holds the blend without lightning, so a blend that starts during a flash does not
    /// begin from the flash's colours.
    /// </summary>
    private LightSetting m_from = s_dark, m_to = s_dark, m_reached = s_dark, m_thunder = s_dark;
    private Color m_cameraFillBaseColor = new(0.5255f, 0.6314f, 0.3216f), m_spriteColor = Color.White;
    private float m_updateTimer, m_updateTime = 1;
    private bool m_isUpdatingLight;

    public bool isNight { get; private set; }

    /// <summary>Blends from one setting to the other in that many seconds, some of which have passed already.</summary>
    public void UpdateLighting(LightSetting from, LightSetting to, float update_time, float passed_time)
    {
        (m_from, m_to, m_updateTime, m_updateTimer, m_isUpdatingLight) = (from, to, update_time, passed_time, true);
        Apply(from);
    }

    /// <summary>Blends from the light that is shown now.</summary>
    public void BlendTo(LightSetting to, float seconds) => UpdateLighting(m_reached, to, seconds, 0);

    /// <summary>A flash towards these colours. Its intensity is only recorded: all flashes are equally bright.</summary>
    public void UpdateThunderLighting(Color ambient, Color direction, float intensity, float fade_in_time, float fade_out_time)
    {
        // The colours are shared: flashes already running take them on too, and AddThunder alone
        // reuses the last ones. The intensity in m_thunder stays at 1, towards which a flash draws
        // the sun's.
        m_thunder = m_thunder with { Ambient = ambient, Direction = direction };
        AddThunder(intensity, fade_in_time, fade_out_time);
    }

    public void AddThunder(float intensity, float fadein, float fadeout) => m_thunderList.Add(new(intensity, fadein, fadeout, 0));

    public void SetIsNight(bool is_night)
    {
        if (is_night == isNight)
            return;

        isNight = is_night;
        // The list is a copy, so objects may register or leave while the loop runs.
        foreach (var thing in m_nightObjects.Where(thing => thing.Exists()).ToList())
            thing.SetLightOn(is_night);
        Log.Info($"昼夜交替 是否夜间:{is_night}");
    }

    public void RegisterNightObject(DayNightObject thing) => m_nightObjects.Add(thing);

    public void UnRegisterNightObject(DayNightObject thing) => m_nightObjects.Remove(thing);

    /// <summary>What shows where no ground is drawn, by day.</summary>
    public void SetCameraFillBaseColor(Color color)
    {
        m_cameraFillBaseColor = color;
        Camera.Main?.Background = m_spriteColor * color;
    }

    public Color GetCameraFillBaseColor() => m_cameraFillBaseColor;

    /// <summary>
    /// Only the alpha changes here; UpdateSpriteColor in turn replaces the colour and keeps this
    /// alpha.
    /// </summary>
    public void SetfadeAlpha(float value) => ShaderGlobals.Values.SetColor(s_spriteColor, m_spriteColor = m_spriteColor.WithAlpha(value));

    public float GetfadeAlpha() => m_spriteColor.A;

    public void UpdateSpriteColor()
    {
        if (Lighting.Sun is not { } sun)
            return;

        m_spriteColor = (Lighting.Ambient + (sun.Color * sun.Intensity)).WithAlpha(m_spriteColor.A);
        ShaderGlobals.Values.SetColor(s_spriteColor, m_spriteColor);
        // Passing the same base colour again recomputes the background with the new tint.
        SetCameraFillBaseColor(m_cameraFillBaseColor);
    }

    protected override void OnUpdate()
    {
        // Without a sun, blends and flashes stand still and go on when there is one.
        if (Lighting.Sun == null || (!m_isUpdatingLight && m_thunderList.Count == 0))
            return;

        if (m_isUpdatingLight)
        {
            // With 3 seconds, a timer at 1.5 gives a share of 0.5, and at 3 the blend ends exactly
            // on m_to. A duration of 0 ends at once, before any division.
            m_isUpdatingLight = (m_updateTimer += Time.Delta) < m_updateTime;
            m_reached = m_isUpdatingLight ? LightSetting.Lerp(m_from, m_to, Math.Max(0, m_updateTimer / m_updateTime)) : m_to;
        }

        // In the frame that removes the last flash the share is 0, so this restores the plain
        // light before OnUpdate goes idle. UpdateSpriteColor must follow, as it reads back what is
        // applied here.
        Apply(LightSetting.Lerp(m_reached, m_thunder, AdvanceFlashes()));
        UpdateSpriteColor();
    }

    private static void Apply(LightSetting light)
    {
        Lighting.Ambient = light.Ambient;
        if (Lighting.Sun is not { } sun)
            return;

        (sun.Color, sun.Intensity) = (light.Direction, light.Intensity);
        ShaderGlobals.Values.SetColor(s_buildingLightingColor, light.Direction);
    }

    /// <summary>The share of the brightest flash.</summary>
    private float AdvanceFlashes()
    {
        var brightest = 0f;
        // Runs backwards because RemoveAt shifts the later entries down.
        for (var i = m_thunderList.Count - 1; i >= 0; i--)
        {
            // The entries are immutable values, so the advanced timer has to be written back to
            // the list. With fades of 0.2 and 0.8 seconds, the share is 0.5 at 0.1, 1 at 0.2, 0.5
            // again at 0.6, and the flash is removed at 1. Overlapping flashes are not added up:
            // the strongest wins, which keeps the share at 1 or less.
            var (_, fadeIn, fadeOut, time) = m_thunderList[i] = m_thunderList[i] with { Timer = m_thunderList[i].Timer + Time.Delta };
            if (time >= fadeIn + fadeOut)
                m_thunderList.RemoveAt(i);
            else
                brightest = Math.Max(brightest, time < fadeIn ? time / fadeIn : 1 - ((time - fadeIn) / fadeOut));
        }

        return brightest;
    }

    private readonly record struct DayNightThunder(float Intensity, float FadeIn, float FadeOut, float Timer);
}
