/*
 * The index of the present light lives in Preferences, shared by both methods, so it outlasts a
 * run. NextPreset blends from the saved preset to the one after it and saves the new index.
 * ApplyFile reads the same index to choose a light from LightFile, but leaves it as it is.
 */
namespace Client;

/// <summary>Steps through the scene's four lights, and tries others from a file.</summary>
internal static class LightTests
{
    private const string IndexKey = "lightindex";
    private const float BlendSeconds = 5;
    private const int Dusk = 2;

    public static void NextPreset()
    {
        var count = BuildingLightingColor.Instance?.m_org_ambient_color.Length ?? 0;
        if (count == 0)
        {
            Log.Warning("The scene has no lights to step through.");
            return;
        }

        // A saved index beyond the scene's lights is pulled to the nearest end. With four lights,
        // 3 leads to 0, and night is set just for the step from 2 to 3.
        var from = Math.Clamp(Preferences.GetInt(IndexKey), 0, count - 1);
        var to = (from + 1) % count;
        Preferences.SetInt(IndexKey, to);
        DayNightManager.Instance!.SetIsNight(from == Dusk);
        DayNightManager.Instance.UpdateLighting(
            BuildingLightingColor.Instance!.SettingAt(from), BuildingLightingColor.Instance.SettingAt(to), BlendSeconds, 0);
    }

    /// <summary>Applies the line of the file that belongs to the present light.</summary>
    public static void ApplyFile()
    {
        try
        {
            var (lights, index) = (LightFile.Load(), Preferences.GetInt(IndexKey));
            // An index without a light in the file falls back to the first, which exists because
            // Load throws rather than return an empty list.
            var light = lights[index >= 0 && index < lights.Count ? index : 0];
            DayNightManager.Instance!.UpdateLighting(light, light, BlendSeconds, BlendSeconds);
        }
        catch (FormatException fault)
        {
            Log.Warning(fault.Message);
        }
    }
}
