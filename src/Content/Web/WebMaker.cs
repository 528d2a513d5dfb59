/*
 * Checks the notice pages and copies them unchanged, then draws the pictures that they may link
 * to. The recipes are grouped first, because the names of their heads are the only ones that a
 * page may use. A page that fails a check throws and ends the run before the drawing starts.
 */
using System.Globalization;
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
        // The JSON is verified first, since the two checks after it only match patterns line by
        // line. A page is copied once it has passed all three.
        foreach (var page in workspace.Files(Pages))
        {
            SourceFile.VerifyJson(page);
            VerifyPictures(page, pictures.ConvertAll(picture => picture.Head.Name));
            VerifyNotices(page);
            FileCopy.To(Path.Combine(output, "web", "notices", Path.GetFileName(page)), page);
        }

        var composer = new KitComposer(workspace, RecipeLine.Read(workspace, Library));
        var folder = Directory.CreateDirectory(Path.Combine(output, "web", "pictures")).FullName;
        // The composing itself happens in draw(), inside the callback, and each picture goes to a
        // file under its own name.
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

    /// <summary>
    /// Ids need to be unique only within a page, as each call starts a new set. Values are compared
    /// as text, so the ids 7 and 07 differ.
    /// </summary>
    private static void VerifyNotices(string page)
    {
        var ids = new HashSet<string>();
        foreach (var (index, line) in SourceFile.ReadLines(page).Index())
        {
            // On a line without a field the match fails and both groups are empty, which fits no
            // case below and passes.
            var field = Field().Match(line).Groups;
            if (ProblemOf(field["name"].Value, field["value"].Value) is { } problem)
                throw new ContentException(page, index + 1, problem);
        }

        // The game remembers by its id which notice has been read, and shows none from one on that it cannot read.
        string? ProblemOf(string field, string value) => field switch
        {
            "id" when !ids.Add(value) => $"there is a notice with the id {value} already",
            "type" when value is not ("event" or "news" or "bulletin") => $"'{value}' is no kind of notice: event, news or bulletin",
            "create_time" when !uint.TryParse(value, CultureInfo.InvariantCulture, out _) => $"'{value}' is no time: write the seconds since 1970",
            "is_hot" or "is_new" when value is not ("0" or "1") => $"'{value}' is neither 0 nor 1",
            _ => null,
        };
    }

    /// <summary>
    /// Quotes around the value are optional and left out: "type": "news" gives type and news, and
    /// "is_hot": 1 gives is_hot and 1.
    /// </summary>
    [GeneratedRegex(@"""(?<name>\w+)"": *""?(?<value>[^"",]*)")]
    private static partial Regex Field();

    /// <summary>
    /// The name is what stands between the folder and .png, so {site}/pictures/spring.png needs a
    /// recipe whose head is named spring, in the same case.
    /// </summary>
    [GeneratedRegex(@"\{site\}/pictures/(?<name>[^""]*)\.png")]
    private static partial Regex Picture();
}
