using System.Text.RegularExpressions;
using SkiaSharp;
using Svg.Skia;

namespace Content;

/// <summary>
/// Draws the pictures inside texts: those that the chat emoji table names (<c>emoji[CODE]</c>), and the frame of a mention.
/// </summary>
internal sealed partial class EmojiMaker : IMaker
{
    private const string Table = "assets/tables/ChatEmoji.csv";
    private const string Package = "@twemoji/svg";
    private const float Size = 32;
    private const float Density = 2;

    public string Name => "emoji";

    public IEnumerable<string> Inputs => [Table, "src/Content/Emoji", $"node_modules/{Package}/package.json", .. AtlasWriter.Inputs];

    [GeneratedRegex(@"\bemoji\[(?<code>[0-9a-f-]+)\]")]
    private static partial Regex SpriteName { get; }

    public void Make(Workspace workspace, string output)
    {
        var table = Path.Combine(workspace.Root, Table);
        var package = workspace.Package(Package);
        var sprites = File.ReadLines(table).Select((row, index) => (Match: SpriteName.Match(row), Line: index + 1));
        var writer = new AtlasWriter(Name);
        foreach (var (match, line) in sprites.Where(sprite => sprite.Match.Success).DistinctBy(sprite => sprite.Match.Value))
        {
            var code = match.Groups["code"].Value;
            var source = package == null ? null : Path.Combine(package, $"{code}.svg");
            if (source != null && !File.Exists(source))
                throw new ContentException(table, line, $"There is no emoji {code}.");

            var picture = Pictures.Draw(Size, Size, Density, canvas => Draw(canvas, source));
            writer.Add("emoji", new DrawnSprite(code, picture) { Density = Density });
        }

        writer.Add("ui_frame", MentionFrame());
        writer.Write(output);
    }

    /// <summary>White, to be tinted, and faint inside, since it lies over the name.</summary>
    private static DrawnSprite MentionFrame()
    {
        var picture = Pictures.Draw(12, 12, Density, canvas =>
        {
            using var plate = Paints.Box(0.5f, 0.5f, 11, 11, radius: 3);
            canvas.Fill(plate, SKColors.White.WithAlpha(40));
            canvas.Stroke(plate, SKColors.White.WithAlpha(110), width: 1);
        });
        return new DrawnSprite("pl_com_005_4x", picture) { Density = Density, Border = new SliceBorder(10) };
    }

    /// <summary>Without the package every emoji is a plain disc.</summary>
    private static void Draw(SKCanvas canvas, string? source)
    {
        // A clear rim keeps the atlas from smearing the picture's edge outwards.
        canvas.Translate(0.5f, 0.5f);
        const float size = Size - 1;
        using var svg = new SKSvg();
        if (source != null && svg.Load(source) is { } picture)
        {
            canvas.Scale(size / picture.CullRect.Width);
            canvas.DrawPicture(picture);
            return;
        }

        using var paint = new SKPaint { Color = SKColors.Gold, IsAntialias = true };
        canvas.DrawCircle(size / 2, size / 2, size / 2, paint);
    }
}
