using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Small values that outlive the program, under any key. A value of another kind than asked for reads as the default.</summary>
public static class Preferences
{
    /// <summary>A change is on disk so many seconds later, so that a crash loses no more.</summary>
    private const double SaveDelay = 5, DelayAfterFailure = 60;

    private static readonly Dictionary<string, object> s_values = [];
    private static string? s_path;
    private static volatile bool s_changed;
    private static volatile bool s_hasFailed;
    private static double s_saveAt;
    private static Task s_writing = Task.CompletedTask;

    static Preferences() => GameLoop.Add(FramePhase.End, SaveWhenDue);

    public static IReadOnlyCollection<string> Keys => s_values.Keys;

    public static bool Has(string key) => s_values.ContainsKey(key);

    public static int GetInt(string key, int fallback = 0) => Get(key, fallback);

    public static float GetFloat(string key, float fallback = 0) => Get(key, fallback);

    public static string GetString(string key, string fallback = "") => Get(key, fallback);

    public static void SetInt(string key, int value) => Set(key, value);

    public static void SetFloat(string key, float value) => Set(key, value);

    public static void SetString(string key, string? value) => Set(key, value ?? "");

    /// <summary>Stores the value, of whatever kind, under another key as well.</summary>
    public static void Copy(string key, string to) => Set(to, s_values[key]);

    public static void Delete(string key) => s_changed |= s_values.Remove(key);

    /// <summary>
    /// Writes what has changed. The loop does so by itself, soon after a change and when the program ends; a failure is logged and tried
    /// again.
    /// </summary>
    public static void Save()
    {
        s_writing.Wait();
        if (!s_changed || s_path == null)
            return;

        s_changed = false;
        Write(s_path, Serialize());
    }

    /// <summary>
    /// Forgets all values and reads those of a file; without one they live in memory only. A damaged file gives way to what it was at the
    /// last start.
    /// </summary>
    public static void Open(string? path)
    {
        s_writing.Wait();
        (s_path, s_changed, s_hasFailed, s_saveAt) = (path, false, false, double.PositiveInfinity);
        s_values.Clear();
        if (!File.Exists(path))
            return;
        try
        {
            var bytes = File.ReadAllBytes(path);
            Read(bytes);
            s_writing = WriteLater(path + ".copy", bytes);
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException or OverflowException)
        {
            File.Move(path, path + ".damaged", overwrite: true);
            Log.Error($"The preferences are damaged and were set aside: {error.Message}");
            s_values.Clear();
            if (!File.Exists(path + ".copy"))
                return;

            File.Move(path + ".copy", path);
            Open(path);
        }
    }

    /// <summary>Another thread waits for the disk.</summary>
    private static void SaveWhenDue()
    {
        if (!s_changed || s_path == null || !s_writing.IsCompleted)
            return;
        if (double.IsPositiveInfinity(s_saveAt))
            s_saveAt = Time.UnscaledNow + (s_hasFailed ? DelayAfterFailure : SaveDelay);
        if (Time.UnscaledNow < s_saveAt)
            return;

        s_saveAt = double.PositiveInfinity;
        s_changed = false;
        s_writing = WriteLater(s_path, Serialize());
    }

    private static Task WriteLater(string path, byte[] bytes) => Task.Run(() => Write(path, bytes));

    private static void Write(string path, byte[] bytes)
    {
        try
        {
            Files.Write(path, bytes);
            s_hasFailed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            s_changed = s_hasFailed = true;
            Log.Error($"The preferences could not be saved: {error.Message}");
        }
    }

    private static T Get<T>(string key, T fallback) => s_values.GetValueOrDefault(key) is T value ? value : fallback;

    private static void Set(string key, object value)
    {
        s_changed |= !value.Equals(s_values.GetValueOrDefault(key));
        s_values[key] = value;
    }

    // Each value is a text that begins with a letter for its kind, since JSON tells no whole number from a float and has no NaN.
    private static byte[] Serialize()
    {
        using var bytes = new MemoryStream();
        using (var json = new Utf8JsonWriter(bytes, new JsonWriterOptions { Indented = true }))
        {
            json.WriteStartObject();
            foreach (var (key, value) in s_values)
                json.WriteString(key, FormattableString.Invariant($"{value switch { int => 'i', float => 'f', _ => 's' }}:{value}"));
            json.WriteEndObject();
        }

        return bytes.ToArray();
    }

    private static void Read(byte[] bytes)
    {
        using var json = JsonDocument.Parse(bytes);
        foreach (var entry in json.RootElement.EnumerateObject())
        {
            s_values[entry.Name] = entry.Value.GetString() switch
            {
                ['i', ':', .. var number] => int.Parse(number, CultureInfo.InvariantCulture),
                ['f', ':', .. var number] => float.Parse(number, CultureInfo.InvariantCulture),
                ['s', ':', .. var text] => text,
                _ => throw new FormatException($"\"{entry.Name}\" has no kind."),
            };
        }
    }
}
