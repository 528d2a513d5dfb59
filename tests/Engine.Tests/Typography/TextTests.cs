/*
 * Checks Text labels inside a running canvas: measuring, mesh rebuilds, the shared glyph atlas and
 * a debug panel drawn above the scene. The labels come from AddLabel, and Step runs the frames in
 * which layout, meshes and glyph pictures catch up with changes. Some tests compare the counters
 * in UIStats, or allocated bytes, before and after a stretch of frames to show that settled labels
 * do no work.
 */
using Engine.Typography;
using Engine.UI;

namespace Engine.Tests;

public class TextTests : EngineTest
{
    private readonly Canvas _canvas;

    public TextTests() => _canvas = Canvas.CreateOnScreen("Canvas");

    [Fact]
    public void MeasuresAtOnceEvenWhileHidden()
    {
        var label = AddLabel("");
        label.Object.SetActive(false);
        label.RectTransform.Width = 45;

        label.text = "王国王国王";

        // No frame has run and the label is inactive, so the sizes must be computed on request.
        // The width ignores wrapping, 5 * 20 = 100, while the height uses the width of 45, where
        // two ideographs fit on a line: three lines of 25.
        Assert.Equal((100, 75), (label.PreferredWidth, label.PreferredHeight));
    }

    [Fact]
    public void AFitterFollowsTheText()
    {
        var label = AddLabel("王");
        label.Object.Add<ContentSizeFitter>().HorizontalFit = SizeFit.Preferred;
        Step();

        label.text = "王国";
        label.FontSize = 30;
        Step();

        // Two glyphs at size 30 make 60 units, and each has a quad of four vertices.
        Assert.Equal(60, label.RectTransform.Width);
        Assert.Equal(8, label.Mesh.VertexCount);
    }

    [Fact]
    public void AnUnchangedLabelCostsNothing()
    {
        var label = AddLabel("Hello");
        // The first frames build the mesh and settle the layout, so the counters read next contain
        // none of that work.
        Step(3);
        var (rebuilds, bytes) = (UIStats.MeshRebuilds, GC.GetAllocatedBytesForCurrentThread());

        label.text = "Hello";
        Step(3);

        Assert.Equal((rebuilds, bytes), (UIStats.MeshRebuilds, GC.GetAllocatedBytesForCurrentThread()));
    }

    [Fact]
    public void ALargerScreenGetsFinerGlyphsInTheSamePlaces()
    {
        var label = AddLabel("Hello");
        Step();
        var (texels, width) = (TexelsOfFirstGlyph(label), label.PreferredWidth);

        Screen.Resize(2880, 1620, density: 1.5f);
        Step();

        // The glyphs must gain at least the density in detail, while the measured width stays the
        // same so that the layout does not shift.
        Assert.InRange(TexelsOfFirstGlyph(label) / texels, 1.5f, 3);
        Assert.Equal(width, label.PreferredWidth);
    }

    [Fact]
    public void LabelsSurviveAFullAtlas()
    {
        var label = AddLabel("Hello");
        Step();
        var first = label.MainTexture;

        var flood = AddLabel("");
        flood.FontSize = 190;
        // Large ideographs not drawn before fill the atlas, 30 in each round, until the label gets
        // another texture. The cap of 40 rounds ends the loop if that never happens, and the
        // assertion after it then fails.
        for (var batch = 0; label.MainTexture == first && batch < 40; batch++)
        {
            flood.text = string.Concat(Enumerable.Range(0x4E00 + batch * 30, 30).Select(code => (char)code));
            Step();
        }

        Assert.NotSame(first, label.MainTexture);
        Assert.All([label, flood], text => Assert.Same(GlyphAtlas.Texture, text.MainTexture));
        // Vertices 3 and 1 are opposite corners of the quad of "H". A point 16% across and halfway
        // up falls on its left stem, so an opaque texel there proves that the glyph was drawn
        // again in the new atlas and that the label's coordinates follow it.
        var stem = Vector2.Lerp(label.Mesh.Vertices[3].Uv, label.Mesh.Vertices[1].Uv, new Vector2(0.16f, 0.5f)) * GlyphAtlas.Texture.Size;
        Assert.True(GlyphAtlas.Texture.GetPixel((int)stem.X, (int)stem.Y).A > 200);
    }

    [Fact]
    public void TextsWithEndlesslyManyPicturesSlowNothingDown()
    {
        const string Marks = "\u064B\u064C\u064D\u064E\u064F\u0650\u0651\u0652\u0653\u0654\u0655";
        // The three marks are the base-11 digits of i, giving 11 * 11 * 11 = 1331 different
        // clusters over 4000 places. Together they ask for more glyph pictures than ordinary text
        // does.
        for (var line = 0; line < 20; line++)
            AddLabel(string.Concat(Enumerable.Range(line * 200, 200).Select(i => $"\uFDFD{Marks[i % 11]}{Marks[i / 11 % 11]}{Marks[i / 121 % 11]}")));
        // After a long run the labels must come to rest. If they kept pushing each other's
        // pictures out, the rebuild count would still rise in the next 200 frames.
        Step(600);
        var rebuilds = UIStats.MeshRebuilds;
        Step(200);
        Assert.Equal(rebuilds, UIStats.MeshRebuilds);

        var label = AddLabel("Žluťoučký");
        label.FontSize = 37;
        Step();
        Assert.Equal(9 * 4, label.Mesh.VertexCount);
    }

    [Fact]
    public void ADebugPanelKeepsItsClicksAndDeliversEachOnce()
    {
        var beneath = new SceneObject("Button", _canvas.Object) { Layer = Layers.UI };
        beneath.Add<Image>().RectTransform.Stretch();
        var clicksBeneath = 0;
        beneath.Add<Button>().Clicked.AddListener(() => clicksBeneath++);
        var panel = new SceneObject("Panel").Add<SamplePanel>();
        Step(2);

        // The clicks land in turn on the second tab, the count button, the middle of the slider
        // and the space beside the 200-wide column. Only the last may reach the button beneath;
        // 102 of 200 on a scale of 10 gives about 5.
        foreach (var point in new Vector2[] { new(1000, 790), new(50, 750), new(102, 715), new(700, 750) })
        {
            InputFeed.Click(point);
            Step(3);
        }

        Assert.Equal((1, 1, 1), (panel.Tab, panel.Clicks, clicksBeneath));
        Assert.Equal(5, panel.Value, 0.2f);

        panel.Object.Destroy();
        // The same point hit the count button before, so the click now reaching the button beneath
        // shows that a destroyed panel no longer holds back input.
        InputFeed.Click(new Vector2(50, 750));
        Step(3);
        Assert.Equal(2, clicksBeneath);
    }

    /// <summary>
    /// Texture coordinates run from 0 to 1, so their vertical span times the texture height gives
    /// the glyph's height in texels.
    /// </summary>
    private static float TexelsOfFirstGlyph(Text label) =>
        (label.Mesh.Vertices[0].Uv.Y - label.Mesh.Vertices[3].Uv.Y) * label.MainTexture!.Height;

    private Text AddLabel(string text) => new SceneObject("Label", _canvas.Object) { Layer = Layers.UI }.Add(new Text { text = text });

    private sealed class SamplePanel : DebugPanel
    {
        public int Tab { get; private set; }

        public int Clicks { get; private set; }

        public float Value { get; private set; }

        protected override void OnGui(DebugGui gui)
        {
            Tab = gui.Toolbar(Tab, ["a", "b"]);
            gui.BeginVertical(200);
            // Adding up, instead of storing a flag, makes a click that is delivered twice show as
            // 2.
            Clicks += gui.Button("count") ? 1 : 0;
            Value = gui.Slider(Value, 0, 10);
            gui.EndVertical();
        }
    }
}
