/*
 * Paints heroes from short recipes and checks the pieces, the portrait and the skeleton's JSON.
 * Paint appends a recipe to Library, whose last line opens the heroes section, so the recipe's
 * first line declares a hero. The tests then sample pixels, or look up bones, skins and animations
 * by name.
 */
using System.Text.Json.Nodes;
using SkiaSharp;

namespace Content.Tests;

public sealed class HeroTests
{
    private const string Library = """
        [rig]
        hero lift=0 idle=rest greet=wave skill=rest backdrop=#00f bust=0,0,100
          hand  parent=arm at=0,40 aim=0
          root
          head  parent=root at=0,-100
          token parent=head only-portrait
          arm   parent=root at=30,-60 turn=$lift flip
        [motions]
        rest length=2
          arm  sway=10
          head bob=0,3
        wave length=1 over=rest
          arm  rotation="0: 0, 1: 45"
        [parts]
        loop
          loop
        [heroes]

        """;

    [Fact]
    public void TheSkeletonPutsPiecesWhereTheyWerePainted()
    {
        // The recipe's lift=90 replaces the rig's lift=0 and reaches the arm through turn=$lift.
        var (hero, skeleton) = Paint("man lift=90\n  on hand\n  flat #f00 poly=\"0,-20 10,-20 10,0 0,0\"");

        // The arm is flipped, so it rises to the right; the hand keeps its aim and is mirrored.
        var bones = skeleton["bones"]!.AsArray()
            .ToDictionary(bone => (string)bone!["name"]!, bone => ((float)bone!["x"]!, (float)bone["y"]!));
        Assert.Equal((30f, 60f), bones["arm"]);
        Assert.Equal((40f, 0f), bones["hand"]);
        // Intersect keeps the order of the bones in the skeleton. The library lists the hand
        // before the arm and the root, so this shows that parents are written before their
        // children.
        Assert.Equal(["root", "arm", "hand"], bones.Keys.Intersect(["hand", "arm", "root"]));

        // The pivot is a fraction counted from the bottom, hence 1 - Y for a pixel row counted
        // from the top. The shape spans x from 0 to 10, yet red is expected at -5 and nothing at
        // the other side, because the arm's flip mirrors the hand.
        var sprite = hero.Pieces.Single().ToSprite();
        var (x, y) = (sprite.Pivot.X * sprite.Bitmap.Width, (1 - sprite.Pivot.Y) * sprite.Bitmap.Height);
        Assert.Equal(SKColors.Red, sprite.Bitmap.GetPixel((int)(x - 5 * sprite.Density), (int)(y - 17 * sprite.Density)));
        Assert.Equal(0, sprite.Bitmap.GetPixel((int)x + 3, (int)y - 3).Alpha);
    }

    [Fact]
    public void AMotionKeepsTheTracksThatItDoesNotReplaceAndWavesEndWhereTheyBegan()
    {
        // The wave replaces the arm's track and takes the head's from rest. That bob peaks at
        // 0.25, a quarter of the wave's length of 1, while in idle, of length 2, the sway peaks at
        // 0.5.
        var animations = Paint("man\n  on head\n  flat #f00 oval=0,0,9").Skeleton["animations"]!;

        Assert.Equal("0: 0, 1: 45", (string?)animations["greet"]!["bones"]!["arm"]!["rotation"]);
        Assert.Contains("0.25: 0 3,", (string?)animations["greet"]!["bones"]!["head"]!["position"]);
        Assert.Matches(@"^0: 0, .*0\.5: 10, .*1\.5: -10, .*2: -?0$", (string?)animations["idle"]!["bones"]!["arm"]!["rotation"]);
    }

    [Fact]
    public void APortraitIsRoundAndShowsTokensButNoOtherLooks()
    {
        var (hero, skeleton) = Paint("""
            man
              on head
              flat #f00 oval=0,0,10
              on head as=shut
              flat #fff oval=0,0,10
              on token
              flat #0f0 oval=25,0,8
            """);

        var portrait = hero.Portrait();

        // The token sits 25 units to the right of the head, which is 64 pixels here: 128 + 64 =
        // 192.
        Assert.Equal((SKColors.Red, SKColors.Lime), (portrait.GetPixel(128, 128), portrait.GetPixel(192, 128)));
        Assert.Equal(0, portrait.GetPixel(8, 8).Alpha);
        Assert.Equal(["head", "head_shut"], skeleton["skins"]!["default"]!.AsObject().Select(entry => entry.Key));
    }

    [Fact]
    public void SolidsAreLitFromTheUpperLeftEvenWhenTheyAreFlipped()
    {
        // The arm is flipped, so shading that was mirrored along with the shape would be brighter
        // on the wrong side.
        var picture = Paint("man\n  on arm\n  cloth #808080 oval=0,0,50").Hero.Pieces.Single().Picture;

        var (middle, reach) = (picture.Width / 2, picture.Width / 4);
        Assert.True(picture.GetPixel(middle - reach, middle - reach).Green > picture.GetPixel(middle + reach, middle + reach).Green + 40);
    }

    [Theory]
    [InlineData("man\n  cloth #f00 oval=0,0,9", "which bone")]
    [InlineData("man\n  on tail", "'tail' is no bone")]
    [InlineData("man\n  on head\n  cloth #f00", "a shape is needed")]
    [InlineData("man\n  on head\n  cloth #f00 shape=\"0,0 5 9,9\"", "'5' is no point")]
    [InlineData("man\n  loop", "uses itself")]
    [InlineData("man skill=dance\n  on head\n  flat #f00 oval=0,0,9", "'dance' is no motion")]
    public void SlipsAreNamed(string recipe, string problem) =>
        Assert.Contains(problem, Assert.Throws<ContentException>(() => Paint(recipe)).Message);

    private static (PaintedHero Hero, JsonObject Skeleton) Paint(string recipe)
    {
        var book = new HeroBook(RecipeLine.Parse("heroes.txt", Library + recipe));
        var hero = new PaintedHero(book, book.Heroes[0]);
        return (hero, new HeroSkeleton(book, hero.Rig, hero.Pieces).ToJson("man"));
    }
}
