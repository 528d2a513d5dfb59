/*
 * Checks how RecipeLine parses sections, defaults, quoted texts, colours and comments, and how it
 * words its faults. Both tests parse literal text, so the expected line numbers count the lines
 * within it.
 */
using SkiaSharp;

namespace Content.Tests;

public sealed class RecipeLineTests
{
    [Fact]
    public void A_section_gives_defaults_until_the_next_one()
    {
        var lines = RecipeLine.Parse(
            "a.txt", "[huts size=3 roof=#f008ff80]\r\nhut tall size=4 name=\"Old Mill\" // size=9\r\n\r\n[trees]\n  oak");

        Assert.Equal(["hut", "tall"], lines[0].Words);
        // The line's own size=4 wins over the section's 3, and the size=9 after the slashes is not
        // read. The roof comes from the section, with alpha as its last two digits.
        Assert.Equal(("huts", 4, "Old Mill"), (lines[0].Section, lines[0].Whole("size"), lines[0].Text("name")));
        Assert.Equal(new SKColor(0xF0, 0x08, 0xFF, 0x80), lines[0].Colour("roof"));
        Assert.Equal(("trees", true, false, 5), (lines[1].Section, lines[1].IsIndented, lines[1].Has("size"), lines[1].Place.Line));
    }

    [Theory]
    [InlineData("hut", "'size' is missing")]
    [InlineData("hut size=big", "big")]
    [InlineData("hut size=1 size=2", "set twice")]
    [InlineData("hut size=0,91", "'0,91' is no number")]
    [InlineData("[huts size=0,91]\nhut", "'0,91' is no number")]
    [InlineData("[huts rooof=#fff]\nhut size=1", "'rooof' is none of")]
    [InlineData("[huts", "a section ends with ]")]
    [InlineData("hut size=1 roof=red", "no colour")]
    [InlineData("hut size=1 rooof=#fff", "'rooof' is none of")]
    [InlineData("hut size=\"1", "not closed")]
    public void A_fault_names_its_file_and_line(string text, string problem)
    {
        var error = Assert.Throws<ContentException>(() =>
        {
            var line = RecipeLine.Parse("huts.txt", $"// Huts\n\n{text}")[0];
            line.Allow("size", "roof");
            line.Number("size");
            line.Colour("roof", SKColors.Red);
        });

        Assert.StartsWith("huts.txt(3): error", error.Message);
        Assert.Contains(problem, error.Message);
    }
}
