using System.Text.Json.Serialization;

namespace Client;

/// <summary>What every start reads, as the compiler knows it: looking for these properties would delay the first picture.</summary>
[JsonSourceGenerationOptions(GenerationMode = JsonSourceGenerationMode.Metadata, IncludeFields = true)]
[JsonSerializable(typeof(TessivServerConfig))]
internal sealed partial class SdkTypes : JsonSerializerContext;
