/*
 * Packs sprites with AtlasWriter, reads the index and page images back from a temporary folder and
 * compares them with what was put in. Write does the packing and loading, and ReadPage decodes a
 * page from the test's main folder; Dispose deletes the folder with everything in it.
 */
using System.Numerics;
using SkiaSharp;

namespace Content.Tests;

public sealed class AtlasWriterTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("atlas").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Sprites_keep_their_own_pixels_and_padding_across_several_pages()
    {
        var sprites = ManySprites();
        var index = Write(_folder, sprites);

        // Without a second page the checks below would say nothing about sprites spread over
        // several.
        Assert.True(index.Pages.Count > 1);
        var pages = index.Pages.ConvertAll(ReadPage);
        Assert.All(pages, page => Assert.True(Math.Max(page.Width, page.Height) <= AtlasWriter.PageSize));
        foreach (var sprite in sprites)
        {
            var (page, rect) = (pages[index.Sprites[sprite.Name].Page], index.Sprites[sprite.Name].Rect);
            using var padded = new SKBitmap();
            Assert.True(page.ExtractSubset(padded, SKRectI.Create(rect[0] - 2, rect[1] - 2, rect[2] + 4, rect[3] + 4)));
            // ExtractSubset clips to the page, so a smaller size here means that the padding of 2
            // pixels ran over the edge.
            Assert.Equal(sprite.Bitmap.Info.Size + new SKSizeI(4, 4), padded.Info.Size);
            // One colour in the whole area proves that the padding repeats the sprite and that no
            // neighbour, each with its own red value, reaches into it.
            Assert.Equal(sprite.Bitmap.GetPixel(0, 0), Assert.Single(padded.Pixels.Distinct()));
        }
    }

    [Fact]
    public void The_order_of_adding_makes_no_difference()
    {
        var sprites = ManySprites();
        var forwards = Write(_folder, sprites);
        var backwards = Write(Path.Combine(_folder, "again"), Enumerable.Reverse(sprites));

        Assert.All(sprites, sprite => Assert.Equal(forwards.Sprites[sprite.Name].Rect, backwards.Sprites[sprite.Name].Rect));
    }

    [Fact]
    public void A_trimmed_sprite_is_drawn_on_the_same_spot()
    {
        var picture = Pictures.Draw(100, 80, 1, canvas => canvas.Fill(Paints.Box(60, 10, 20, 30), SKColors.Red));
        // The pivot is measured from the lower left: 0.25 of 100 is 25 and 80 - 0.125 of 80 is 70,
        // so drawing at (25, 70) puts the untrimmed picture at the origin.
        var index = Write(_folder, [new DrawnSprite("post", picture) { Trim = true, Pivot = new Vector2(0.25f, 0.125f) }]);

        var drawn = Pictures.Draw(100, 80, 1, canvas => new BuiltSprites(_folder)["things[post]"].Draw(canvas, 25, 70));
        // The visible 20 by 30 pixels keep a margin of one on each side.
        Assert.Equal([22, 32], index.Sprites["post"].Rect[2..]);
        Assert.Equal(SKRectI.Create(60, 10, 20, 30), Pictures.VisibleBounds(drawn));
    }

    [Fact]
    public void A_sliced_sprite_is_not_trimmed_and_pages_have_straight_alpha()
    {
        var picture = Pictures.Draw(40, 40, 1, canvas => canvas.Fill(Paints.Box(10, 10, 20, 20), SKColors.White.WithAlpha(64)));
        var index = Write(_folder, [new DrawnSprite("veil", picture) { Trim = true, Border = new(1, 2, 3, 4), Aliases = ["mist"] }]);

        var entry = index.Sprites["mist"];
        Assert.Equal([2, 2, 40, 40], entry.Rect);
        Assert.Equal([1, 2, 3, 4], entry.Border!);
        // Pixel (22, 22) is (20, 20) in the sprite, since the rect starts at 2, and lies inside
        // the veiled square.
        Assert.Equal(SKColors.White.WithAlpha(64), ReadPage(index.Pages[0]).GetPixel(22, 22));
    }

    [Fact]
    public void A_name_that_is_taken_and_a_sprite_larger_than_a_page_are_refused()
    {
        var dot = Pictures.Blank(1, 1);
        Assert.Throws<InvalidOperationException>(() => Write(_folder, [new("a", dot), new("b", dot) { Aliases = ["a"] }]));
        // With 2 pixels of padding on each side, a width of 2046 takes up 2050.
        Assert.Throws<InvalidOperationException>(() => Write(_folder, [new("wide", Pictures.Blank(2046, 1))]));
    }

    /// <summary>
    /// Widths run from 9 to 338 and heights from 9 to 337; number 10, for example, gives 49 by 50.
    /// </summary>
    private static List<DrawnSprite> ManySprites() =>
    [
        .. from number in Enumerable.Range(0, 160)
        let colour = new SKColor((byte)number, 80, 160)
        select new DrawnSprite($"s{number}", Pictures.Draw(9 + number * 37 % 330, 9 + number % 9 * 41, 1, canvas => canvas.Clear(colour))),
    ];

    private static AtlasIndex Write(string folder, IEnumerable<DrawnSprite> sprites)
    {
        var writer = new AtlasWriter("test");
        foreach (var sprite in sprites)
            writer.Add("things", sprite);
        writer.Write(folder);
        return AtlasIndex.Load(Path.Combine(folder, "atlases", "things", "test.json"));
    }

    private SKBitmap ReadPage(string name) => SKBitmap.Decode(Path.Combine(_folder, "atlases", "things", name));
}
