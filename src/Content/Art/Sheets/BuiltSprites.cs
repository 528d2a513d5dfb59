using SkiaSharp;

namespace Content;

/// <summary>The sprites of all atlases in a content folder. Pages are decoded when they are first drawn.</summary>
public sealed class BuiltSprites
{
    private readonly Dictionary<string, BuiltSprite> _byName = [];

    public BuiltSprites(string content)
    {
        var root = Path.Combine(content, "atlases");
        var files = Directory.Exists(root) ? Directory.GetFiles(root, "*.json", SearchOption.AllDirectories) : [];
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            var folder = Path.GetDirectoryName(file)!;
            var maker = Path.GetFileNameWithoutExtension(file);
            var index = AtlasIndex.Load(file);
            var pages = index.Pages.ConvertAll(page => new Lazy<SKImage>(() => Decode(Path.Combine(folder, page))));
            foreach (var (name, entry) in index.Sprites)
                _byName[$"{Path.GetFileName(folder)}[{name}]"] = new(name, maker, entry, pages[entry.Page]);
        }
    }

    /// <summary>The sprites, grouped by the name of their atlas.</summary>
    public ILookup<string, BuiltSprite> Atlases => _byName.ToLookup(pair => pair.Key[..pair.Key.IndexOf('[')], pair => pair.Value);

    /// <summary>The sprite <c>atlas[sprite]</c>, which must exist.</summary>
    public BuiltSprite this[string name] => _byName[name];

    public BuiltSprite? Find(string name) => _byName.GetValueOrDefault(name);

    private static SKImage Decode(string path)
    {
        using var encoded = SKImage.FromEncodedData(path);
        return encoded.ToRasterImage(true);
    }
}
