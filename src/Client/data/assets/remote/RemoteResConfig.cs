using System.Text.Json;

namespace Client;

/// <summary>The list of the bundles that are not shipped but fetched from the update server.</summary>
public sealed class RemoteResConfig
{
    public const string RemoteResConfigFileName = "RemoteResource.byte";

    /// <summary>In the order in which they are fetched in the background.</summary>
    public List<string> RemoteAssetBundleList { get; init; } = [];

    /// <summary>For the name of an asset, the bundle that holds it.</summary>
    public Dictionary<string, string> RemoteAssetToAssetbundleMap { get; init; } = [];

    /// <summary>For a bundle, its SHA-256 digest in hexadecimal. One without an entry is never fetched.</summary>
    public Dictionary<string, string> RemoteAssetBundleDigestMap { get; init; } = [];

    /// <exception cref="JsonException">The text is no such list, or it names a file outside the bundles' folder.</exception>
    public static RemoteResConfig Parse(string json)
    {
        var config = JsonSerializer.Deserialize<RemoteResConfig>(json) ?? new RemoteResConfig();
        config = new RemoteResConfig
        {
            RemoteAssetBundleList = config.RemoteAssetBundleList ?? [],
            RemoteAssetToAssetbundleMap = config.RemoteAssetToAssetbundleMap ?? [],
            RemoteAssetBundleDigestMap = config.RemoteAssetBundleDigestMap ?? [],
        };

        foreach (var bundle in config.RemoteAssetBundleList.Concat(config.RemoteAssetToAssetbundleMap.Values))
        {
            if (!IsFileName(bundle))
                throw new JsonException($"\"{bundle}\" is no plain file name.");
        }

        return config;
    }

    internal static bool IsFileName(string? name) =>
        !string.IsNullOrWhiteSpace(name) && name != "." && !name.Contains("..") && !name.AsSpan().ContainsAny("/\\:\0");
}
