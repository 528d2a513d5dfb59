using System.Globalization;
using System.Text;

namespace Client;

/// <summary>Steps through the scene's four lights, and tries others from a file.</summary>
internal static class LightTests
{
    private const string FileName = "LightSetting.txt", IndexKey = "lightindex";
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
        var file = CoreUtils.assetService.LoadFile(Path.Combine(AppFolders.Content, FileName), readHotfix: true);
        var lights = file == null ? [] : Parse(Encoding.UTF8.GetString(file));
        if (lights.Count == 0)
        {
            Log.Warning($"{FileName} is missing or holds no light.");
            return;
        }

        var index = Preferences.GetInt(IndexKey);
        var light = lights[index >= 0 && index < lights.Count ? index : 0];
        DayNightManager.Instance!.UpdateLighting(light, light, BlendSeconds, BlendSeconds);
    }

    /// <summary>A line is the ambient colour, the sun's colour and its intensity: "0.5 0.5 0.5,1 1 1,0.4". Others are passed over.</summary>
    internal static List<LightSetting> Parse(string text) =>
    [
        .. from line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
           let fields = line.Split(',', StringSplitOptions.RemoveEmptyEntries)
           where fields.Length > 2
           let numbers = fields[..2].Append(fields[^1]).Select(Numbers).ToArray()
           where numbers is [[_, _, _], [_, _, _], [_]]
           select new LightSetting(ColorOf(numbers[0]), ColorOf(numbers[1]), numbers[2][0]),
    ];

    private static float[] Numbers(string field) =>
    [
        .. field.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(word => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : float.NaN)
            .Where(float.IsFinite),
    ];

    private static Color ColorOf(float[] parts) => new(parts[0], parts[1], parts[2]);
}
