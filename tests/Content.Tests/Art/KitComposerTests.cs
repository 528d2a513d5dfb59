/*
 * Draws sprites from recipe text with KitComposer and checks pixels, slice borders and error
 * messages. Draw reads Library as parts.txt and the recipe as sprites.txt, so a message shows by
 * its file name whether a part or its use is at fault. Pictures come out at two pixels per unit,
 * which the sampled positions take into account. One test looks at the built icons of the
 * workspace instead.
 */
using SkiaSharp;

namespace Content.Tests;

public sealed class KitComposerTests
{
    private const string Library = """
        [colours]
        red #ff0000
        blue #0000ff
        [parts]
        dot size=10 c=red
          flat $c box=0,0,10,10
        ball
          paint #808080 oval=50,50,40 bevel=$bevel line=0 sweep=0
        loop
          loop
        """;

    [Theory]
    [InlineData("ball bevel=12", true)]
    [InlineData("ball bevel=12 scale=-1,1", true)]
    [InlineData("ball bevel=12 turn=180", true)]
    [InlineData("ball bevel=-12", false)]
    public void The_light_comes_from_the_upper_left_however_a_part_is_turned(string use, bool isRaised)
    {
        var picture = Draw($"sprite {use}").Bitmap;

        // In units these pixels are 25,25 and 75,75, some 35 from the ball's centre. That is
        // inside the radius of 40 and on the rim that a bevel of 12 shades.
        var difference = picture.GetPixel(50, 50).Green - picture.GetPixel(150, 150).Green;
        Assert.True(isRaised ? difference > 40 : difference < -40, $"The rims differ by {difference}.");
    }

    [Fact]
    public void Parts_are_placed_copied_and_given_values()
    {
        // The mirrored dot at 5 lands at 100 - 5 = 95, pixel 190. The step makes two dots, at 30
        // and 50, so pixel 140, which is unit 70, stays empty.
        var picture = Draw("sprite size=100,40\n  dot at=5,5 mirror=x\n  dot at=30,30 c=blue step=20,0,2").Bitmap;

        Assert.Equal([SKColors.Red, SKColors.Red], [picture.GetPixel(10, 10), picture.GetPixel(190, 10)]);
        Assert.Equal([SKColors.Blue, SKColors.Blue], [picture.GetPixel(60, 60), picture.GetPixel(100, 60)]);
        Assert.Equal(0, picture.GetPixel(140, 60).Alpha);
    }

    [Fact]
    public void Slices_are_written_from_the_top_and_stored_from_the_bottom_in_pixels()
    {
        var sprite = Draw("sprite dot size=80,40 zoom=1.5 slice=1,2,3,4");

        // Each unit becomes 2 × 1.5 = 3 pixels. The slice is written left, top, right, bottom, so
        // 1,2,3,4 turns into 3, 6, 9 and 12.
        Assert.Equal(new SKSizeI(240, 120), sprite.Bitmap.Info.Size);
        Assert.Equal(new SliceBorder(Left: 3, Bottom: 12, Right: 9, Top: 6), sprite.Border);
    }

    [Fact]
    public void Without_the_icon_package_the_plain_plate_remains()
    {
        var picture = Draw("sprite dot scale=1\n  metal blue icon=crown in=5,5,10").Bitmap;

        Assert.Equal(SKColors.Red, Assert.Single(picture.Pixels.Distinct()));
    }

    [Theory]
    [InlineData("sprite\n  velvet red oval=5,5,5", "sprites.txt(2)", "no material and no part")]
    [InlineData("sprite\n  flat mauve oval=5,5,5", "sprites.txt(2)", "'mauve' is no colour")]
    [InlineData("sprite\n  flat red oval=5,5", "sprites.txt(2)", "needs 3 to 4 numbers")]
    [InlineData("sprite\n  flat red oval=5,5,5 wihtin", "sprites.txt(2)", "'wihtin' does not belong")]
    [InlineData("sprite dot skale=0.9", "sprites.txt(1)", "'skale' is none of")]
    [InlineData("sprite dot size=0,0", "sprites.txt(1)", "0 × 0 pixels")]
    [InlineData("sprite dot\n  dot\n  dot c=oack", "sprites.txt(3)", "'oack' is no colour")]
    [InlineData("sprite dot scale=0,91", "sprites.txt(1)", "has a point")]
    [InlineData("sprite ball bevel=0,5", "sprites.txt(1)", "needs one number")]
    [InlineData("sprite\n  flat red oval=5,5,5 bevle=2", "sprites.txt(2)", "'bevle'")]
    [InlineData("sprite\n  flat red", "sprites.txt(2)", "a shape is needed")]
    [InlineData("sprite ball", "parts.txt(8)", "$bevel has no value")]
    [InlineData("sprite loop", "parts.txt(10)", "uses itself")]
    public void A_fault_names_its_file_and_line(string recipe, string place, string problem)
    {
        var error = Assert.Throws<ContentException>(() => Draw(recipe));

        Assert.StartsWith(place, error.Message);
        Assert.Contains(problem, error.Message);
    }

    [Fact]
    public void No_icon_of_the_game_is_cut_off_at_its_edge()
    {
        var sprites = new BuiltSprites(Workspace.Find().Output).Atlases.SelectMany(atlas => atlas);
        var icons = sprites.Where(sprite => sprite.Maker == "icons").ToList();

        Assert.NotEmpty(icons);
        // Joining the names makes a failure list all icons that touch the edge, not just the
        // first.
        Assert.Equal("", string.Join(' ', icons.Where(TouchesEdge).Select(icon => icon.Name)));
    }

    private static bool TouchesEdge(BuiltSprite sprite)
    {
        var (width, height) = (sprite.Entry.Rect[2], sprite.Entry.Rect[3]);
        using var picture = Pictures.Draw(width, height, 1, canvas => sprite.Stretch(canvas, SKRect.Create(width, height)));
        // The rim is the first and last row and both outer columns. With a width of 10, index 9
        // gives 10 % 10 = 0, the last column, and index 10 gives 1, the first.
        var rim = picture.Pixels.Where((_, i) => i < width || i >= width * (height - 1) || (i + 1) % width < 2);
        return rim.Any(pixel => pixel.Alpha > 240);
    }

    private static DrawnSprite Draw(string recipe)
    {
        // The folder is only named, not created, so the composer finds no icon package there.
        var withoutPackages = new Workspace(Path.Combine(Path.GetTempPath(), "no-checkout"));
        var composer = new KitComposer(withoutPackages, RecipeLine.Parse("parts.txt", Library));
        return composer.Draw(KitRecipe.Group(RecipeLine.Parse("sprites.txt", recipe))[0]);
    }
}
