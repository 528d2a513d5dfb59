using System.Text.Encodings.Web;
using System.Text.Json;

namespace Client;

/// <summary>JSON that lies on the disk or comes from another player, and so may be anything.</summary>
public static class StoredJson
{
    private static readonly JsonSerializerOptions s_options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>Compact, with the public fields, and with letters outside ASCII as they stand.</summary>
    public static string Write<T>(T value) => JsonSerializer.Serialize(value, s_options);

    /// <summary>Null for a text that is empty or of another shape. Unknown members are passed over.</summary>
    public static T? Read<T>(string json) where T : class
    {
        try
        {
            return json.Length == 0 ? null : JsonSerializer.Deserialize<T>(json, s_options);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
