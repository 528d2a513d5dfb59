using Engine.Typography;
using Engine.UI;

namespace Engine.Tests;

public class TextLayoutTests : EngineTest
{
    private static TextSettings Box(float width = 1000, float height = 1000) => new() { Extents = new Vector2(width, height) };

    [Theory]
    [InlineData("one two three", "one two", "one two |three")]
    [InlineData("one   two", "one ", "one   |two")]
    [InlineData("well-known words", "well-know", "well-|known |words")]
    [InlineData("pay -5 now", "pay -", "pay |-5 |now")]
    [InlineData("aaaaaaa", "aaa", "aaa|aaa|a")]
    [InlineData("a b\u00A0c", "a b ", "a |b\u00A0c")]
    [InlineData("a\n\nb\n", "aaa", "a\n|\n|b\n|")]
    [InlineData("你好世界和平", "你好世界", "你好世界|和平")]
    [InlineData("你好世界。和平", "你好世界", "你好世|界。和平")]
    [InlineData("你好世「界」", "你好世界", "你好世|「界」")]
    [InlineData("ab\u2001\u2001", "ab\u2001", "ab\u2001|\u2001")]
    [InlineData("one <i>two</i> three", "one two", "one <i>two</i> |three")]
    [InlineData("e\u0301e\u0301", "i", "e\u0301|e\u0301")]
    public void BreaksLines(string text, string widthOf, string lines)
    {
        var layout = Lay(text, Box(TextMeasure.Width(widthOf, Box())));

        Assert.Equal(lines, string.Join('|', LinesOf(layout)));
    }

    /// <summary>
    /// Five ideographs fit, so plain breaking would leave the sixth alone; the centred text moves
    /// one more down and splits four and two. A full stop does not count as company, hence four and
    /// three in the second case. Words in other scripts may still stand alone.
    /// </summary>
    [Theory]
    [InlineData("你好世界和平", "你好世界|和平")]
    [InlineData("你好世界和平。", "你好世界|和平。")]
    [InlineData("你好世", "你好世")]
    [InlineData("one two three a", "one two three |a")]
    public void ACentredTextLeavesNoIdeographAlone(string text, string lines)
    {
        var width = TextMeasure.Width(text.StartsWith('你') ? "你好世界和" : "one two three", Box());

        Assert.Equal(lines, string.Join('|', LinesOf(Lay(text, Box(width) with { Alignment = Alignment.MiddleCenter }))));
    }

    [Fact]
    public void NoBreakSpacesCanStandForOrdinaryOnes()
    {
        var settings = Box(TextMeasure.Width("one-two thr", Box())) with { WrapAtNoBreakSpaces = true };

        Assert.Equal(["one-two\u00A0", "three"], LinesOf(Lay("one-two\u00A0three", settings)));
    }

    /// <summary>
    /// The odd font size gives fractional widths, so a rounding difference between measuring and
    /// laying out would push the last word onto a second line.
    /// </summary>
    [Theory]
    [InlineData("The quick brown fox, AVATAR office")]
    [InlineData("مرحبا بالعالم 123 abc")]
    [InlineData("<size=33>王国</size>の勇者 용사")]
    public void ATextFitsItsOwnPreferredSize(string text)
    {
        var settings = Box() with { FontSize = 17.3f };
        var width = TextMeasure.Width(text, settings);

        var layout = Lay(text, settings with { Extents = new Vector2(width, 100) });

        Assert.Equal(1, layout.Lines.Length);
        Assert.Equal(new Vector2(width, TextMeasure.Height(text, settings, width)), layout.Size);
        // One unit less must force a break, which shows that the preferred width has no slack.
        Assert.True(TextMeasure.Height(text, settings, width - 1) > layout.Size.Y);
    }

    /// <summary>
    /// With the pivot in the middle, the box runs from -100 to 100 and from -50 to 50. The text is
    /// 40 by 25, so at the lower right it starts at 100 - 40 = 60 and its top lies at -50 + 25 =
    /// -25.
    /// </summary>
    [Theory]
    [InlineData(Alignment.UpperLeft, -100, 50)]
    [InlineData(Alignment.MiddleCenter, -20, 12.5)]
    [InlineData(Alignment.LowerRight, 60, -25)]
    public void AlignsAboutThePivot(Alignment alignment, float left, float top)
    {
        var layout = Lay("王国", Box(200, 100) with { Alignment = alignment, Pivot = new Vector2(0.5f) });

        Assert.Equal((left, top), (layout.Characters[0].Left, layout.Lines[0].Top));
        // Characters has an entry past the last character, which holds the caret place at the end
        // of the text.
        Assert.Equal(left + 40, layout.Characters[2].CursorX);
    }

    [Fact]
    public void LineSpacingLiesBetweenLinesOnly()
    {
        var settings = Box() with { LineSpacing = 2 };

        // The second line starts 50 below the first instead of 25, and nothing is added after the
        // last: 50 + 25 = 75.
        Assert.Equal(75, TextMeasure.Height("a\nb", settings, 100));
        Assert.Equal(new[] { (1000f, 975f), (950f, 925f) }, Lay("a\nb", settings).Lines.ToArray().Select(line => (line.Top, line.Bottom)));
    }

    /// <summary>
    /// A height of 60 holds two lines of 25, four characters with their line breaks. A height of 5
    /// holds none, yet the first line stays.
    /// </summary>
    [Theory]
    [InlineData(60, 4)]
    [InlineData(5, 2)]
    public void TruncatingKeepsWholeLinesAndAlwaysTheFirst(float height, int visible)
    {
        Assert.Equal(visible, Lay("a\nb\nc", Box(100, height) with { Truncate = true }).VisibleCount);
        Assert.Equal(5, Lay("a\nb\nc", Box(100, height)).VisibleCount);
    }

    /// <summary>
    /// FontSize is the upper bound, so the first case stays at 20 although there is room. In a
    /// width of 60, four ideographs fit at 15. In 40 by 48 they take two lines, and 19 is the
    /// largest size with 2 * 19 * 1.25 = 47.5 within the height. The last fits at no size and stops
    /// at the minimum of 8.
    /// </summary>
    [Theory]
    [InlineData("王国王国", 100, 30, 20)]
    [InlineData("王国王国", 60, 30, 15)]
    [InlineData("王国王国", 40, 48, 19)]
    [InlineData("王国王国", 5, 5, 8)]
    public void BestFitTakesTheLargestSizeThatFits(string text, float width, float height, float size) =>
        Assert.Equal(size, Lay(text, Box(width, height) with { MinFontSize = 8 }).FontSize);

    [Fact]
    public void BestFitShrinksRatherThanCutAWord()
    {
        var layout = Lay("Bogenschützenlager", Box(140, 200) with { MinFontSize = 8 });

        // The height would allow a broken word at full size, so a single line proves that the size
        // gave way, and the range below that it shrank no more than needed.
        Assert.Equal(1, layout.Lines.Length);
        Assert.InRange(layout.Size.X, 130, 140);
    }

    /// <summary>
    /// The second string lists the characters as they stand on the screen from left to right. An
    /// editor may itself reorder these literals, so compare them by code unit and not by eye.
    /// </summary>
    [Theory]
    [InlineData("ab אבג cd", "ab גבא cd")]
    [InlineData("אב 123 גד", "דג 123 בא")]
    [InlineData("אב cd ef!", "!cd ef בא")]
    [InlineData("אב 1,250.5% ג", "ג 1,250.5% בא")]
    [InlineData("اب 12/30", "12/30 با")]
    [InlineData("اب +5%، -3 دج ×2", "×2 جد -3 ،+5% با")]
    [InlineData("א-5", "5-א")]
    [InlineData("\u200F+5% +2%", "+2% +5%\u200F")]
    [InlineData("אב cd (ef)", "cd (ef) בא")]
    [InlineData("ab (אב) 1", "ab (בא) 1")]
    [InlineData("12:30", "12:30")]
    public void OrdersMixedDirections(string text, string leftToRight)
    {
        var places = Lay(text, Box()).Characters.ToArray();

        // Sorting the characters by their left edge turns the layout back into the order in which
        // they are seen.
        Assert.Equal(leftToRight, string.Concat(Enumerable.Range(0, text.Length).OrderBy(i => places[i].Left).Select(i => text[i])));
    }

    [Fact]
    public void ArabicJoinsAcrossTagsAndWrapsInReadingOrder()
    {
        var joined = TextMeasure.Width("سبب", Box());
        // The non-joiners keep the letters in their wider separate forms. Without this check, the
        // comparisons below could pass with no joining at all.
        Assert.True(joined < TextMeasure.Width("س\u200Cب\u200Cب", Box()) * 0.8f);
        Assert.Equal(joined, TextMeasure.Width("س<color=red>ب</color>ب", Box()));
        Assert.Equal(["سبب ", "سبب"], LinesOf(Lay("سبب سبب", Box(joined + 5))));
    }

    /// <summary>
    /// Callers can index quads by UTF-16 unit only if a ligature, a combining mark or half of a
    /// surrogate pair has its own quad, with ink and a real area.
    /// </summary>
    [Theory]
    [InlineData("office ffl")]
    [InlineData("السَّلام لا بيت")]
    [InlineData("a\u00A0\u2001e\u0301\U0001F600王한")]
    public void EveryUnitHasAQuadOfItsOwn(string text)
    {
        var quads = QuadsOf(text, Color.White);

        Assert.Equal(text.Length, quads.Count);
        Assert.All(quads, quad => Assert.True(quad.Max.X > quad.Min.X && quad.Max.Y > quad.Min.Y));
        Assert.Equal(text.Select(unit => !char.IsWhiteSpace(unit)), quads.Select(quad => quad.HasInk));
    }

    [Fact]
    public void TagsColourAndFadeAndLeaveEmptyQuads()
    {
        // A tag's alpha is multiplied by that of the base colour: 0x80 at half gives 64, while the
        // opaque blue gives 128. Closing the inner tag returns to the red around it. Characters of
        // tags and the line break keep their quads, but empty.
        const string Text = "a<color=#ff000080>b<color=blue>c</color>d</color>\ne";

        var quads = QuadsOf(Text, new Color(0, 1, 0, 0.5f));

        Assert.Equal("abcde", string.Concat(Text.Where((_, i) => !quads[i].IsEmpty)));
        Color32[] expected = [new(0, 255, 0, 128), new(255, 0, 0, 64), new(0, 0, 255, 128), new(255, 0, 0, 64), new(0, 255, 0, 128)];
        Assert.Equal(expected, quads.Where(quad => !quad.IsEmpty).Select(quad => quad.Color));
    }

    /// <summary>
    /// The quad tag takes size times width, so 20 + 30 * 2 = 80. Names ignore case, values may be
    /// quoted, a closing tag without a partner takes no room, and a negative or NaN size leaves the
    /// default of 20.
    /// </summary>
    [Theory]
    [InlineData("<size=40>王</size>王", 60)]
    [InlineData("<SIZE=\"10\"><material=1>王</material></b>", 10)]
    [InlineData("王<quad material=1 size=30 width=2/>", 80)]
    [InlineData("<size=-3>王</size><size=NaN>王", 40)]
    public void TagsSetSizes(string text, float width) => Assert.Equal(width, TextMeasure.Width(text, Box()));

    [Theory]
    [InlineData("a < b > c <br> <>", false)]
    [InlineData("<b>x</b><color=red><size=400>", true)]
    public void UnknownAndEscapedTagsAreShown(string text, bool escape)
    {
        // Measuring with rich text off gives the width of the bare characters, which tags that are
        // shown literally must match.
        var literal = TextMeasure.Width(text, Box() with { RichText = false });

        Assert.Equal(literal, TextMeasure.Width(escape ? RichText.Escape(text) : text, Box()), 0.01f);
    }

    [Fact]
    public void ASelectionAcrossDirectionsIsTornInTwo()
    {
        var layout = Lay("abאבג", Box());
        var boxes = new List<Rect>();

        // The range covers a, b and the first Hebrew letter. That letter stands rightmost, with
        // the two unselected ones between it and the b, so two boxes are needed.
        layout.GetBoxes(0, 3, boxes);

        Assert.Equal([0, layout.Characters[2].Left], boxes.Select(box => box.X));
    }

    [Theory]
    [InlineData('\0', false)]
    [InlineData('\uD83D', false)]
    [InlineData('ß', true)]
    [InlineData('ع', true)]
    [InlineData('の', true)]
    [InlineData('한', true)]
    public void TheFontKnowsItsGlyphs(char character, bool has) => Assert.Equal(has, Font.Default.HasGlyph(character));

    [Fact]
    public void SystemFontsStandInForMissingFiles()
    {
        var settings = Box() with { Font = new Font("no such folder") };

        // Letters of such different widths show that a real proportional font was found, not one
        // box for all characters.
        Assert.True(TextMeasure.Width("WWW", settings) > 2 * TextMeasure.Width("iii", settings));
    }

    [Fact]
    public void KnownTextsAreMeasuredAndPlacedWithoutAllocating()
    {
        var layout = new TextLayout();
        var quads = new List<TextQuad>();
        // These calls fill the caches and grow the reused list. The measured call then uses a
        // width not seen before, so it must lay out the known text again without allocating.
        Work(130);
        Work(100);

        // The counter covers this thread alone, so tests running on others do not disturb it.
        var before = GC.GetAllocatedBytesForCurrentThread();
        Work(120);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Work(float width)
        {
            const string Text = "Some <b>words</b> مرحبا and more";
            TextMeasure.Height(Text, Box(), width);
            layout.Update(Text, Box(width));
            layout.GetQuads(quads, Color.White, 1);
        }
    }

    [Fact]
    public void AnyMixOfCharactersIsLaidOut()
    {
        // The mix includes halves of surrogate pairs, unclosed tags, control characters and lone
        // marks, so that random joins produce malformed text as well as valid pairs.
        string[] pieces =
        [
            "a", "fi", " ", "\n", "\r", "\t", "لا", "ب", "\u064E", "א", "1", "(", ")", "王", "。", "\uD83D", "\uDE00", "\u200D", "\u0301",
            "<b>", "</b>", "<size=9>", "</size>", "<quad>", "<", "\u2001", "\u00A0", "\0", "\u202E", "\uE030",
        ];
        var random = new Random(7);
        var quads = new List<TextQuad>();
        for (var round = 0; round < 2000; round++)
        {
            var text = string.Concat(random.GetItems(pieces, random.Next(12)));
            var layout = Lay(text, Box(random.Next(80)) with { WrapAtNoBreakSpaces = round % 2 == 0 });
            layout.GetQuads(quads, Color.White, 1);
            layout.GetBoxes(0, text.Length, []);

            // No character may get lost between lines, each unit has one quad, and no position may
            // be NaN or infinite. The list is reused across rounds, so GetQuads has to replace its
            // contents for the count to match.
            Assert.Equal(text, string.Concat(LinesOf(layout)));
            Assert.Equal(text.Length, quads.Count);
            Assert.All(quads, quad => Assert.True(float.IsFinite(quad.Min.X + quad.Max.Y)));
        }
    }

    private static TextLayout Lay(string text, TextSettings settings)
    {
        var layout = new TextLayout();
        layout.Update(text, settings);
        return layout;
    }

    private static List<TextQuad> QuadsOf(string text, Color color)
    {
        var quads = new List<TextQuad>();
        Lay(text, Box()).GetQuads(quads, color, 1);
        return quads;
    }

    private static string[] LinesOf(TextLayout layout)
    {
        // VisibleCount closes the last line, so pairing each start with the next gives the range
        // of each line. Truncated characters are left out.
        int[] starts = [.. layout.Lines.ToArray().Select(line => line.Start), layout.VisibleCount];
        return [.. starts.Zip(starts.Skip(1), (start, end) => layout.Text[start..end])];
    }
}
