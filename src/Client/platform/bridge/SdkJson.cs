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

    /// <summary>Reads a file of the content folder; null if it is missing or malformed.</summary>
    public static T? ReadResource<T>(string name) where T : class
    {
        var path = Path.Combine(AppFolders.Content, $"{name}.json");
        return File.Exists(path) ? Read<T>(File.ReadAllText(path)) : null;
    }

    /// <summary>For the content check: why a file of the content folder cannot be read, or has members that nobody reads; null if it is sound.</summary>
    public static string? FaultIn<T>(string name)
    {
        var path = Path.Combine(AppFolders.Content, $"{name}.json");
        var text = File.ReadAllText(path);
        try
        {
            JsonSerializer.Deserialize<T>(text, s_strict);
            return null;
        }
        catch (JsonException fault)
        {
            var (line, problem) = JsonFault.Of(text, fault);
            return $"{AppFolders.SourceOf(path)}({line}): {problem}";
        }
    }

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
