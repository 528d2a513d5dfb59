namespace Content;

/// <summary>Draws the sprites of one folder of layered recipes. A section's name is the atlas of its sprites.</summary>
internal abstract class LayeredSpriteMaker(string name) : IMaker
{
    private const string Library = "assets/art/kit/parts";

    /// <summary>Icons are often shown at a quarter of their size, where filtering reaches four pixels.</summary>
    private const int Padding = 4;

    /// <summary>The pixels of the smallest picture that counts as a window's frame.</summary>
    private const int LeastFrame = 400_000;

    public string Name => name;

    public virtual IEnumerable<string> Inputs =>
        [.. AtlasWriter.Inputs, "src/Content/Art/Kit", "src/Content/Art/Icons", IconPackage.Manifest, Library, Folder];

    private string Folder => $"assets/art/{name}";

    public void Make(Workspace workspace, string output)
    {
        var composer = ComposerOf(workspace, RecipeLine.Read(workspace, Library));
        var sprites = KitRecipe.Group(RecipeLine.Read(workspace, Folder).Where(line => line.Section is not ("colours" or "parts" or "models")));
        var names = new HashSet<(string, string)>();
        foreach (var head in sprites.Select(sprite => sprite.Head))
        {
            if (head.Section.Length == 0)
                throw head.Error("a sprite needs an [atlas] above it");
            if (head.List("alias").Prepend(head.Name).FirstOrDefault(sprite => !names.Add((head.Section, sprite))) is { } twice)
                throw head.Error($"{head.Section}[{twice}] exists already");
        }

        // Stretched sprites need all their pixels even where the others come at half their size, so they have pages of their own; and the
        // frames of windows, as large as all the rest together, are only read for a window.
        AtlasWriter plain = new(name) { Padding = Padding }, stretched = new($"{name}-stretched") { Padding = Padding };
        var frames = new AtlasWriter($"{name}-frames") { Padding = Padding };
        Work.Each(Work.Of(sprites, sprite => (sprite.Head.Section, Draw: composer.Compose(sprite))), sprite =>
        {
            var drawn = sprite.Draw();
            var atlas = drawn.Border == default ? plain : drawn.Bitmap.Width * drawn.Bitmap.Height < LeastFrame ? stretched : frames;
            atlas.Add(sprite.Section, drawn);
        });
        foreach (var atlas in (AtlasWriter[])[plain, stretched, frames])
            atlas.Write(output);
    }

    protected virtual KitComposer ComposerOf(Workspace workspace, List<RecipeLine> library) => new(workspace, library);
}
