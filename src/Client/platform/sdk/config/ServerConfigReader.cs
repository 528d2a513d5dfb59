using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using static Client.TessivServerConfig;

namespace Client;

/// <summary>Reads the document "server_config", each part by itself: what is void is logged and counts as missing, and the rest holds.</summary>
internal static class ServerConfigReader
{
    private delegate void VoidPart(Type record, string name, string value);

    /// <summary>Null if the text is no JSON at all.</summary>
    public static TessivServerConfig? Read(string? text)
    {
        if (SdkJson.Read<TessivServerConfig>(text) is { } sound)
            return sound;

        List<(Type Record, string Name)> voids = [];
        try
        {
            var config = JsonSerializer.Deserialize<TessivServerConfig>(text ?? "", ByParts(OnVoid));
            if (config != null)
                SwitchOff(config, voids);
            return config;
        }
        catch (JsonException fault)
        {
            var (line, problem) = JsonFault.Of(text ?? "", fault);
            Log.Warning($"The server configuration cannot be read (line {line}): {problem}");
            return null;
        }

        void OnVoid(Type record, string name, string value)
        {
            Log.Warning($"The server configuration's \"{name}\" is void: {value}");
            voids.Add((record, name));
        }
    }

    /// <summary>What is left of a part must not mean more than the whole.</summary>
    private static void SwitchOff(TessivServerConfig config, List<(Type Record, string Name)> voids)
    {
        // A maintenance without its end or its kingdoms would keep everybody out.
        if (voids.Exists(part => part.Record == typeof(IsMaintain) || part.Record == typeof(SingleServerMaintain)
            || part.Name == nameof(Update.singleServerMaintain)))
            config.update.isMaintain = new IsMaintain();
        if (voids.Exists(part => part.Name is nameof(LoginBox.startTime) or nameof(LoginBox.endTime)))
            config.loginBox.showLoginPop = 0;

        // Without any login server the players would begin anew on their own machines.
        if (voids.Exists(part => part.Name == nameof(TessivServerConfig.LoginServer)))
            config.LoginServer = [new LoginServerItem()];
    }

    private static JsonSerializerOptions ByParts(VoidPart onVoid) => new(SdkJson.Options)
    {
        TypeInfoResolver = SdkJson.Options.TypeInfoResolver!.WithAddedModifier(type =>
        {
            foreach (var property in type.Properties)
            {
                property.CustomConverter = (JsonConverter)Activator.CreateInstance(
                    typeof(Part<>).MakeGenericType(property.PropertyType), type.Type, property.Name, onVoid)!;
            }
        }),
    };

    private sealed class Part<T>(Type record, string name, VoidPart onVoid) : JsonConverter<T>
    {
        public override T? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var start = reader;
            try
            {
                return JsonSerializer.Deserialize<T>(ref reader, options);
            }
            catch (JsonException)
            {
                reader = start;
                onVoid(record, name, JsonElement.ParseValue(ref reader).GetRawText());
                return default;
            }
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
