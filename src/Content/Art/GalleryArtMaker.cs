/*
 * Draws each SVG file of the gallery folder at double density and packs the bitmaps into one
 * atlas, with the file's name as the sprite's name.
 */
using System.Xml.Linq;
using Svg.Skia;

namespace Content;

/// <summary>Packs the drawings of the widget gallery into its atlas. "data-border" on a drawing gives its nine-slice margin.</summary>
internal sealed class GalleryArtMaker : IMaker
{
    private const string Sources = "assets/gallery/art";
    private const int Density = 2;

    public string Name => "gallery";

    public IEnumerable<string> Inputs => [Sources, "src/Content/Art/GalleryArtMaker.cs", .. AtlasWriter.Inputs];

    public void Make(Workspace workspace, string output)
    {
        var atlas = new AtlasWriter(Name);
        foreach (var file in workspace.Files(Sources, "*.svg"))
        {
            using var svg = new SKSvg();
            var picture = svg.Load(file) ?? throw new InvalidDataException($"{file} is no drawing.");
            // The file is read a second time as XML to get the attribute. Without it the border is
            // 0; text that is no whole number throws.
            var border = (int?)XElement.Load(file).Attribute("data-border") ?? 0;
            var bitmap = Pictures.Draw(picture.CullRect.Width, picture.CullRect.Height, Density, canvas => canvas.DrawPicture(picture));
            var sprite = new DrawnSprite(Path.GetFileNameWithoutExtension(file), bitmap);
            // The margin is written in the drawing's units but counts in the bitmap's pixels, so 6
            // becomes 12.
            atlas.Add("gallery", sprite with { Border = new SliceBorder(border * Density), Density = Density });
        }

        atlas.Write(output);
    }
}
