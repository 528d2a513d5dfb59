using System.Text.Json;

namespace Client;

/// <summary>Dictionaries to and from JSON text. The values may be records with public fields.</summary>
public static class JsonUtil
{
    internal static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    /// <summary>An empty dictionary gives the empty text.</summary>
    public static string SerializeDictionaryToJsonString<TKey, TValue>(Dictionary<TKey, TValue> dictionary) where TKey : notnull =>
        dictionary.Count == 0 ? "" : JsonSerializer.Serialize(dictionary, Options);

    /// <exception cref="JsonException">The text is malformed.</exception>
    public static Dictionary<TKey, TValue> DeserializeStringToDictionary<TKey, TValue>(string? json) where TKey : notnull =>
        string.IsNullOrEmpty(json) ? [] : JsonSerializer.Deserialize<Dictionary<TKey, TValue>>(json, Options) ?? [];
}
