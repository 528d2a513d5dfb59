using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Client;

/// <summary>The platform's JSON: keys in any case, enums by name or number, numbers as text too. A null counts as a missing key.</summary>
public static class SdkJson
{
    internal static readonly JsonSerializerOptions Options = new()
    {
        PropertyNameCaseInsensitive = true,
        IncludeFields = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new JsonStringEnumConverter() },
        TypeInfoResolver = JsonTypeInfoResolver.Combine(SdkTypes.Default, new DefaultJsonTypeInfoResolver()).WithAddedModifier(SkipNulls),
    };

    private static readonly JsonSerializerOptions s_strict = new(Options) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    /// <summary>Null if the text is absent or no JSON of that shape.</summary>
    public static T? Read<T>(string? text) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text ?? "", Options);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>For whoever writes such a file: refuses what cannot be read, and members that nobody reads.</summary>
    /// <exception cref="JsonException">The text is not of that shape.</exception>
    public static void Verify<T>(string text) => JsonSerializer.Deserialize<T>(text, s_strict);

    public static string Write<T>(T record) => JsonSerializer.Serialize(record, Options);

    /// <summary>The object with one member.</summary>
    public static string WritePair(string key, string value) => Write(new Dictionary<string, string> { [key] = value });

    private static void SkipNulls(JsonTypeInfo type)
    {
        foreach (var property in type.Properties)
        {
            if (property.Set is not { } set)
                continue;
            property.Set = (record, value) =>
            {
                if (value != null)
                    set(record, value);
            };
        }
    }
}
