using System.Text.Json;
using System.Text.Json.Serialization;

namespace Content;

/// <summary>A sprite's entry in an atlas file; docs/content.md explains the fields.</summary>
public sealed record AtlasEntry(int Page, int[] Rect, float[]? Pivot = null, int[]? Border = null, float Density = 1);

/// <summary>One maker's share of an atlas, as it is stored.</summary>
public sealed record AtlasIndex(List<string> Pages, OrderedDictionary<string, AtlasEntry> Sprites)
{
    private static readonly JsonSerializerOptions s_options =
        new(JsonSerializerDefaults.Web) { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    public static AtlasIndex Load(string path) => JsonSerializer.Deserialize<AtlasIndex>(File.ReadAllBytes(path), s_options)!;

    public void Save(string path) => File.WriteAllBytes(path, JsonSerializer.SerializeToUtf8Bytes(this, s_options));
}
