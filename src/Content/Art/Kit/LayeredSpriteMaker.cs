namespace Content;

/// <summary>Draws the sprites of one folder of layered recipes. A section's name is the atlas of its sprites.</summary>
internal abstract class LayeredSpriteMaker(string name) : IMaker
{
    private const string Library = "assets/art/kit/parts";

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

        // Icons are often shown at a quarter of their size, where filtering reaches four pixels.
        var atlases = new AtlasWriter(name) { Padding = 4 };
        Work.Each(sprites, sprite => atlases.Add(sprite.Head.Section, composer.Draw(sprite)));
        atlases.Write(output);
    }
    protected virtual KitComposer ComposerOf(Workspace workspace, List<RecipeLine> library) => new(workspace, library);
}
