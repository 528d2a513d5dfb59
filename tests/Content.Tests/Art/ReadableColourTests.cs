/*
 * Measures the contrast of text colours against the plates they stand on. The colours come from
 * the palette in the styles and from colour tags in the texts; the plates' colours are averaged
 * from built sprites, so the output must exist. IsReadable compares the luminance of both, and
 * each test joins the colours that fail, so that a failure lists them all.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;

namespace Content.Tests;

/// <summary>Small texts need a contrast of some 4.5 against what they stand on.</summary>
public sealed partial class ReadableColourTests
{
    private const double Least = 4.4;

    private static readonly Workspace s_workspace = Workspace.Find();
    /// <summary>
    /// Tan and Slate below are computed from these sprites when the class is initialised, so this
    /// field has to stay above them.
    /// </summary>
    private static readonly BuiltSprites s_sprites = new(s_workspace.Output);

    [GeneratedRegex("<color=(#[0-9a-fA-F]{6})>")]
    private static partial Regex ColourTag { get; }

    // The darkest of the light plates, and the lightest of the dark ones.
    private static SKColor Tan { get; } = MiddleOf("ui_common[inset]");

    private static SKColor Slate { get; } = MiddleOf("ui_common[panel_dark]");

    [Fact]
    public void The_colours_of_texts_can_be_read_on_their_plates()
    {
        var styles = XElement.Parse(File.ReadAllText(Path.Combine(s_workspace.Root, "assets/ui/styles.xml")));
        var palette = styles.Elements("palette").Attributes().ToDictionary(colour => colour.Name.LocalName, colour => colour.Value);

        string[] onTan = ["ink", "hint", "accent", "good", "bad", "link"];
        string[] onSlate = ["cream", "mist", "gold", "good_light", "bad_light", "link_light"];
        var faint = onTan.Where(name => !IsReadable(palette[name], Tan)).Concat(onSlate.Where(name => !IsReadable(palette[name], Slate)));
        Assert.Equal("", string.Join(' ', faint));
    }

    [Fact]
    public void Colours_within_texts_can_be_read_on_a_light_plate_or_on_a_dark_one()
    {
        var texts = Directory.GetFiles(Path.Combine(s_workspace.Root, "assets/texts"), "*.txt", SearchOption.AllDirectories);
        var colours = texts.SelectMany(file => ColourTag.Matches(File.ReadAllText(file))).Select(tag => tag.Groups[1].Value).Distinct().ToList();

        Assert.NotEmpty(colours);
        // A text does not tell which plate it will stand on, so a colour passes if one of the two
        // suits it.
        Assert.Equal("", string.Join(' ', colours.Where(colour => !IsReadable(colour, Tan) && !IsReadable(colour, Slate))));
    }

    private static bool IsReadable(string text, SKColor plate)
    {
        var (one, other) = (Luminance(SKColor.Parse(text)), Luminance(plate));
        // The lighter luminance goes on top, so the order of text and plate does not matter. White
        // on black gives 1.05 / 0.05 = 21, and equal colours give 1.
        return (Math.Max(one, other) + 0.05) / (Math.Min(one, other) + 0.05) >= Least;
    }

    private static double Luminance(SKColor colour)
    {
        return (0.2126 * Linear(colour.Red)) + (0.7152 * Linear(colour.Green)) + (0.0722 * Linear(colour.Blue));

        // Undoes the sRGB curve, which is straight for dark values: 3294.6 is 255 × 12.92.
        static double Linear(byte value) => value <= 10 ? value / 3294.6 : Math.Pow(((value / 255.0) + 0.055) / 1.055, 2.4);
    }

    private static SKColor MiddleOf(string plate)
    {
        const int Size = 200, Margin = 60;
        using var picture = Pictures.Draw(Size, Size, 1, canvas => s_sprites[plate].Stretch(canvas, SKRect.Create(Size, Size)));
        // Keeps columns and rows 61 to 139, away from the plate's border, so that only its inner
        // surface is averaged.
        var middle = picture.Pixels.Where((_, i) => i % Size is > Margin and < Size - Margin && i / Size is > Margin and < Size - Margin).ToList();
        return new SKColor((byte)middle.Average(pixel => pixel.Red), (byte)middle.Average(pixel => pixel.Green), (byte)middle.Average(pixel => pixel.Blue));
    }
}
