namespace Engine;

/// <summary>Finds sprites: "atlas[sprite]" in an atlas, a bare name as a whole texture. Atlases stay loaded once they are used.</summary>
internal static class SpriteSource
{
    private static readonly Dictionary<string, SpriteAtlas> s_atlases = [];
    private static readonly Dictionary<string, Sprite> s_tiles = [];

    public static IReadOnlyCollection<string> Missing => s_tiles.Keys;

    /// <summary>Has the page of a sprite decoded on a worker.</summary>
    public static Task Prepare(string name) => InAtlas(name) is var (atlas, sprite) ? atlas.Prepare(sprite) : Task.CompletedTask;

    /// <summary>The page of the sprite is in use already.</summary>
    public static bool IsDrawn(string name) => InAtlas(name) is var (atlas, sprite) && atlas.IsDrawn(sprite);

    public static Sprite Find(string name)
    {
        if (InAtlas(name) is var (atlas, sprite))
            return atlas.Find(sprite)!;
        if (TextureFile(name) != null)
            return new Sprite(Assets.Require<Texture>(name));
        if (s_tiles.TryGetValue(name, out var tile))
            return tile;

        Log.Warning($"There is no sprite \"{name}\".");
        return s_tiles[name] = MissingTile.Draw(name);
    }

    public static string? TextureFile(string name) => Assets.FindFile($"textures/{name}.png") ?? Assets.FindFile($"textures/{name}.jpg");

    /// <summary>The shipped content never changes, so its atlases are not read again after a restart.</summary>
    public static void Clear()
    {
        var shipped = Path.Combine(AppFolders.Content, "atlases");
        foreach (var (folder, atlas) in s_atlases.Where(entry => Path.GetDirectoryName(entry.Key) != shipped).ToList())
        {
            atlas.Dispose();
            s_atlases.Remove(folder);
        }

        s_tiles.Clear();
    }

    private static (SpriteAtlas Atlas, string Sprite)? InAtlas(string name)
    {
        if (name.Split('[', 2) is not [{ Length: > 0 } atlasName, [.. var sprite, ']']])
            return null;

        foreach (var folder in Assets.Files.Places($"atlases/{atlasName}"))
        {
            if (!s_atlases.TryGetValue(folder, out var atlas) && Directory.Exists(folder))
                atlas = s_atlases[folder] = SpriteAtlas.Load(folder);
            if (atlas?.Contains(sprite) == true)
                return (atlas, sprite);
        }

        return null;
    }
}
