using System.Text.Json;
using System.Text.Json.Serialization;

namespace Client;

/// <summary>The notice page as the operators' web service sends it.</summary>
public sealed class ServerNoticeBoardData
{
    private static readonly JsonSerializerOptions s_options = new(SdkJson.Options) { Converters = { new NumberAsText() } };

    public List<ServerNoticeBoardDataItem?> data { get; set; } = [];
    public string error { get; set; } = "";
    public int status { get; set; }

    /// <summary>Null for an empty text.</summary>
    /// <exception cref="JsonException">The text is no notice page.</exception>
    public static ServerNoticeBoardData? Parse(string text) =>
        string.IsNullOrWhiteSpace(text) ? null : JsonSerializer.Deserialize<ServerNoticeBoardData>(text, s_options);

    private sealed class NumberAsText : JsonConverter<string>
    {
        public override string? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Number ? JsonElement.ParseValue(ref reader).GetRawText() : reader.GetString();

        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }
}

/// <summary>One notice of the page. Every value is text, also where the service writes a number.</summary>
public sealed class ServerNoticeBoardDataItem
{
    public string id { get; set; } = "";
    public string title { get; set; } = "";
    public string content { get; set; } = "";
    public string image { get; set; } = "";
    public string type { get; set; } = "";

    /// <summary>Seconds since 1970, UTC.</summary>
    public string create_time { get; set; } = "";

    public string redirect_url { get; set; } = "";
    public string is_hot { get; set; } = "";
    public string is_new { get; set; } = "";
}
