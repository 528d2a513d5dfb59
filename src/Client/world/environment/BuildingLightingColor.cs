namespace Client;

/// <summary>The scene's light at dawn, by day, at dusk and by night, and the curve by which lamps flicker.</summary>
public sealed class BuildingLightingColor : MonoSingleton<BuildingLightingColor>
{
    /// <summary>One for each of the four times.</summary>
    public Color[] m_org_ambient_color = [], m_org_direction_color = [];

    public float[] m_org_direction_intensity = [];

    /// <summary>Over one period, from 0 to 1.</summary>
    public Curve m_lightFlashingSetting = Curve.Linear(0, 1, 1, 1);

    public float m_lightFlashingDuration = 1;

    private const int TimeSlots = 60;

    /// <summary>Time, value and twice the outgoing slope of each key.</summary>
    public Vector4[] GetLightFlashingKeyFrames()
    {
        var keys = m_lightFlashingSetting.Keys;
        return keys.Count < 2
            ? new Vector4[keys.Count]
            : [.. keys.Select((key, index) =>
            new Vector4(index == keys.Count - 1 ? 1 : key.Time, key.Value, key.OutTangent, key.OutTangent))];
    }

    /// <summary>For each sixtieth of the period, the key that begins its stretch of the curve.</summary>
    public float[] GetLightFlashingTime()
    {
        var (keys, slots, slot) = (GetLightFlashingKeyFrames(), new float[TimeSlots], 0);
        for (var key = 1; key < keys.Length; key++)
        {
            while (slot < Math.Min(TimeSlots, (int)(keys[key].X * TimeSlots)))
                slots[slot++] = key - 1;
        }

        return slots;
    }

    /// <param name="time">0 is dawn, 3 the night.</param>
    public LightSetting SettingAt(int time) => new(m_org_ambient_color[time], m_org_direction_color[time], m_org_direction_intensity[time]);

    protected override void Init()
    {
        if (m_lightFlashingSetting.Keys.Count < 2)
            Log.Error("lightFlashingSetting Error！！！");
        ShaderGlobals.Values.SetVectors("_lightFlashingKeyFrames", GetLightFlashingKeyFrames());
        ShaderGlobals.Values.SetFloats("_lightFlashingTime", GetLightFlashingTime());
        ShaderGlobals.Values.SetFloat("_lightFlashingKeyFramesAmount", m_lightFlashingSetting.Keys.Count);
        ShaderGlobals.Values.SetFloat("_LightTime", m_lightFlashingDuration);
    }
}
