using System.Text.Json;

namespace Engine;

/// <summary>
/// The sprites of one atlas folder: every index file in it, and their pages, each opened when it is first needed. A damaged file is logged
/// and costs only its own sprites: those of a page are clear, and those of an index are missing.
/// </summary>
public sealed class SpriteAtlas : IDisposable
{
    // More halvings would mix neighbours across the gaps between them.
    private const int PageMipLevels = 2;

    private readonly Dictionary<string, (Lazy<Texture> Page, Entry Entry)> _entries = [];
    private readonly Dictionary<string, Sprite> _sprites = [];
    private readonly List<Lazy<Texture>> _pages = [];

    private SpriteAtlas(string name) => Name = name;

    public string Name { get; }

    public static SpriteAtlas Load(string folder)
    {
        var atlas = new SpriteAtlas(Path.GetFileName(Path.TrimEndingDirectorySeparator(folder)));
        foreach (var file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
        {
            try
            {
                atlas.AddIndex(file);
            }
            catch (Exception error) when (error is IOException or InvalidDataException or JsonException)
            {
                Log.Error($"\"{file}\" is damaged: {error.Message}");
            }
        }

        return atlas;
    }

    public bool Contains(string name) => _entries.ContainsKey(name);

    /// <summary>Has a worker decode the page of a sprite, so that its first drawing need not.</summary>
    public Task Prepare(string name) => _entries.TryGetValue(name, out var found) ? found.Page.Value.ReadAhead() : Task.CompletedTask;

    /// <summary>The page of the sprite has been drawn.</summary>
    internal bool IsDrawn(string name) => _entries.TryGetValue(name, out var found) && found.Page.Value.Copy != null;

    /// <summary>The sprite of that name, the same object each time, or null.</summary>
    public Sprite? Find(string name)
    {
        if (_sprites.TryGetValue(name, out var known))
            return known;
        if (!_entries.TryGetValue(name, out var found))
            return null;

        var (page, entry) = (found.Page.Value, found.Entry);
        var rect = new Rect(entry.Rect[0], page.Height - entry.Rect[1] - entry.Rect[3], entry.Rect[2], entry.Rect[3]);
        var pivot = entry.Pivot is null ? new Vector2(0.5f) : new Vector2(entry.Pivot);
        var border = entry.Border is null ? Vector4.Zero : new Vector4(entry.Border);
        return _sprites[name] = new Sprite(page, rect, pivot, border, entry.Density) { Name = name };
    }

    public void Dispose()
    {
        foreach (var page in _pages.Where(page => page.IsValueCreated))
            page.Value.Destroy();
    }

    private Texture LoadPage(string path, bool isStretched)
    {
        try
        {
            var page = Texture.Open(path);
            page.Source!.MayBeHalved = !isStretched;
            page.Name = Name;
            page.MipLevels = PageMipLevels;
            return page;
        }
        catch (Exception error) when (error is IOException or InvalidDataException)
        {
            Log.Error(error.Message);
            return new Texture(1, 1) { Name = Name };
        }
    }

    private void AddIndex(string file)
    {
        var index = JsonSerializer.Deserialize(File.ReadAllBytes(file), AtlasJson.Default.Index)
            ?? throw new InvalidDataException($"{file}: not an atlas index.");
        var first = _pages.Count;
        foreach (var (number, page) in index.Pages.Index())
        {
            var isStretched = index.Sprites.Values.Any(entry => entry.Page == number && entry.Border != null);
            _pages.Add(new Lazy<Texture>(() => LoadPage(Path.Combine(Path.GetDirectoryName(file)!, page), isStretched)));
        }

        foreach (var (name, entry) in index.Sprites)
            _entries[name] = (_pages[first + entry.Page], entry);
    }

    internal sealed record Index(string[] Pages, Dictionary<string, Entry> Sprites);

    internal sealed record Entry(int Page, float[] Rect, float[]? Pivot, float[]? Border, float Density = 1);
}
