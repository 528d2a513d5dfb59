namespace Content;

/// <summary>Makes what the local server publishes: the notice pages as written, and their pictures from kit recipes.</summary>
internal sealed class WebMaker : IMaker
{
    private const string Pages = "assets/web/notices";
    private const string Recipes = "assets/web/pictures.txt";
    private const string Library = "assets/art/kit/parts";

    public string Name => "web";

    public IEnumerable<string> Inputs =>
    [
        .. AtlasWriter.Inputs, "src/Content/Web", "src/Content/Art/Kit", "src/Content/Art/Icons", IconPackage.Manifest,
        Library, Pages, Recipes,
    ];

    public void Make(Workspace workspace, string output)
    {
        foreach (var page in workspace.Files(Pages))
        {
            SourceFile.VerifyJson(page);
            FileCopy.To(Path.Combine(output, "web", "notices", Path.GetFileName(page)), page);
        }

        var composer = new KitComposer(workspace, RecipeLine.Read(workspace, Library));
        var folder = Directory.CreateDirectory(Path.Combine(output, "web", "pictures")).FullName;
        Work.Each(
            KitRecipe.Group(RecipeLine.Read(workspace, Recipes)),
            picture => Pictures.Save(composer.Draw(picture).Bitmap, Path.Combine(folder, $"{picture.Head.Name}.png")));
    }
}
