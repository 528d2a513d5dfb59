using System.Text.RegularExpressions;

namespace Content;

/// <summary>Makes what the local server publishes: the notice pages as written, and their pictures from kit recipes.</summary>
internal sealed partial class WebMaker : IMaker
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
        var pictures = KitRecipe.Group(RecipeLine.Read(workspace, Recipes));
        foreach (var page in workspace.Files(Pages))
        {
            SourceFile.VerifyJson(page);
            VerifyPictures(page, pictures.ConvertAll(picture => picture.Head.Name));
            VerifyIds(page);
            FileCopy.To(Path.Combine(output, "web", "notices", Path.GetFileName(page)), page);
        }

        var composer = new KitComposer(workspace, RecipeLine.Read(workspace, Library));
        var folder = Directory.CreateDirectory(Path.Combine(output, "web", "pictures")).FullName;
        Work.Each(
            Work.Of(pictures, composer.Compose),
            draw =>
            {
                var picture = draw();
                Pictures.Save(picture.Bitmap, Path.Combine(folder, $"{picture.Name}.png"));
            });
    }

    private static void VerifyPictures(string page, List<string> known)
    {
        foreach (var (index, line) in SourceFile.ReadLines(page).Index())
        {
            if (Picture().Match(line) is { Success: true } picture && !known.Contains(picture.Groups["name"].Value))
                throw new ContentException(page, index + 1, $"'{picture.Groups["name"].Value}' is none of the pictures {string.Join(", ", known)}");
        }
    }

    /// <summary>The game remembers by its id which notice has been read.</summary>
    private static void VerifyIds(string page)
    {
        var known = new HashSet<string>();
        foreach (var (index, line) in SourceFile.ReadLines(page).Index())
        {
            if (Id().Match(line) is { Success: true } id && !known.Add(id.Groups["name"].Value))
                throw new ContentException(page, index + 1, $"there is a notice with the id {id.Groups["name"].Value} already");
        }
    }

    [GeneratedRegex(@"""id"": *""?(?<name>\w+)")]
    private static partial Regex Id();

    [GeneratedRegex(@"\{site\}/pictures/(?<name>[^""]*)\.png")]
    private static partial Regex Picture();
}
