using System.Globalization;
using System.Text;

namespace Client;

/// <summary>The lights that the developers' tool can try. A line is the ambient colour, the sun's colour and its intensity.</summary>
public static class LightFile
{
    private static string FilePath => Path.Combine(AppFolders.Content, "LightSetting.txt");

    /// <summary>For the content check: the first mistake in the shipped file; null if there is none.</summary>
    public static string? FindFault()
    {
        try
        {
            Parse(File.ReadAllText(FilePath));
            return null;
        }
        catch (FormatException fault)
        {
            return fault.Message;
        }
    }

    /// <exception cref="FormatException">The file is missing, or holds something else than lights.</exception>
    internal static List<LightSetting> Load() =>
        Parse(Encoding.UTF8.GetString(CoreUtils.assetService.LoadFile(FilePath, readHotfix: true) ?? []));

    private static List<LightSetting> Parse(string text)
    {
        var lights = new List<LightSetting>();
        foreach (var (index, line) in text.Split('\n').Select(line => line.Trim()).Index())
        {
            if (line.Length > 0)
                lights.Add(ReadLight(line) ?? throw Error(index + 1, $"\"{line}\" is no light"));
        }

        return lights.Count > 0 ? lights : throw Error(1, "there is no light");
    }

    private static FormatException Error(int line, string problem) =>
        new($"{AppFolders.SourceOf(FilePath)}({line}): {problem}: write a line like 0.5 0.5 0.5,1 1 1,0.4");

    /// <summary>All fields but the last are colours, of which two count.</summary>
    private static LightSetting? ReadLight(string line) =>
        line.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(Numbers).ToList() is [[_, _, _] ambient, [_, _, _] sun, .. var more, [var intensity]]
            && more.TrueForAll(colour => colour.Length == 3)
            ? new LightSetting(ColorOf(ambient), ColorOf(sun), intensity)
            : null;

    /// <summary>None if one of them is no number.</summary>
    private static float[] Numbers(string field)
    {
        var words = field.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new List<float>();
        foreach (var word in words)
        {
            if (float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number))
                numbers.Add(number);
        }

        return numbers.Count == words.Length ? [.. numbers] : [];
    }

    private static Color ColorOf(float[] parts) => new(parts[0], parts[1], parts[2]);
}
