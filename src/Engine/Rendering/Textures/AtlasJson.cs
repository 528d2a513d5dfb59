using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>How an atlas's index is read. Made by the compiler: looking for the properties at run time delays the first picture.</summary>
[JsonSourceGenerationOptions(JsonSerializerDefaults.Web, GenerationMode = JsonSourceGenerationMode.Metadata)]
[JsonSerializable(typeof(SpriteAtlas.Index))]
internal sealed partial class AtlasJson : JsonSerializerContext;
