/*
 * Checks how LinkImageText turns markup into plain text plus child Images: underlines for links,
 * frames for marks and pictures for emoji. The constructor puts a 100 by 100 label on the canvas
 * that the base class has made, and gathers tapped links in _tapped. Show sets the text and steps
 * the client, after which ImagesOf lists what is drawn; frames can take longer, so their test
 * waits for them.
 */
using Engine.UI;
using Tables;

namespace Client.Tests;

public class LinkImageTextTests : TextControlTest
{
    private readonly LinkImageText _label;
    private readonly List<string> _tapped = [];

    public LinkImageTextTests()
    {
        _label = Add(new LinkImageText { m_supportEmoji = true, m_supportMark = true });
        _label.onHrefClick.AddListener(_tapped.Add);
    }

    /// <summary>
    /// Link and mark tags vanish, while a colour tag stays in the text. A link with a space in its
    /// target is not recognised, so both its tags remain.
    /// </summary>
    [Theory]
    [InlineData("a b", "a\u00A0b")]
    [InlineData("<href=x><color=red>a</color></href>b", "<color=red>a</color>b")]
    [InlineData("<href=x y>a</href>", "<href=x\u00A0y>a</href>")]
    [InlineData("<mark=red><href=x>a</href>\nb</mark0>" + Grin, "a\nb\u2001")]
    public void MarkupIsTakenOutBeforeMeasuring(string text, string shown)
    {
        _label.text = text;

        Assert.Equal(shown, _label.Layout.Text);
        Assert.Equal(Add(new Text { text = shown }).PreferredWidth, _label.PreferredWidth);
    }

    [Fact]
    public void AWrappedLinkIsUnderlinedAndTappedOnBothLines()
    {
        // Five ideographs of 20 fit on a line, so the link breaks after 五: 四五 spans 10 to 50
        // (centre 30, width 40) and 六 spans -50 to -30. The first two clicks land on those pieces,
        // the last two on 七 and 三 beside them, hence two taps.
        Show("<mark=red>一</mark0>\n一<b>二</b>三<href=pos:1,2><color=#00ff00>四五六</color></href>七");

        Assert.Equal([("line1", 30, 40), ("line2", -40, 20)], ImagesOf(_label).Select(Describe));
        Assert.All(ImagesOf(_label), line => Assert.Equal(Color.Green, line.Color));
        foreach (var point in new Vector2[] { new(20, 12), new(-40, -12), new(-20, -12), new(0, 12) })
        {
            InputFeed.Click(Screen.Size / 2 + point);
            Step(3);
        }

        Assert.Equal(["pos:1,2", "pos:1,2"], _tapped);
        Show("<href=a>一</href>");
        Assert.Equal([("line1", -40, 20)], ImagesOf(_label).Select(Describe));
        Show("一");
        Assert.Empty(ImagesOf(_label));
    }

    [Fact]
    public void WhatIsCutOffGetsNoUnderlineFrameOrPicture()
    {
        _label.Truncate = true;
        _label.RectTransform.Height = 25;

        Show("一\n<href=a>二</href><mark=red>三</mark#ff0000>" + Grin);

        Assert.Equal(0, _label.Object.ChildCount);
    }

    [Fact]
    public void MarksColourExactlyTheirCharacters()
    {
        Show("<1>\n<mark=red>a</mark0><mark=#0000ff>bc</mark>d");

        // The newline has no quad, and <1> is no tag but three visible characters. Skipping two
        // quads leaves those of >, a, b, c and d.
        Color32[] expected = [.. new[] { Color.White, Color.Red, Color.Blue, Color.Blue, Color.White }.Select(color => (Color32)color)];
        Assert.Equal(expected, _label.Mesh.Vertices.ToArray().Chunk(4).Select(quad => quad[0].Color).Skip(2));
        Assert.Equal(0, _label.Object.ChildCount);
    }

    [Fact]
    public void AFramedMarkHasAFrameOnEachLine()
    {
        Show("一二三四<mark=red>五六七</mark#00ff00>");
        StepUntil(() => ImagesOf(_label).Length == 2, "the frames", seconds: 5);

        Assert.Equal([("Image", 40, 20), ("Image", -30, 40)], ImagesOf(_label).Select(Describe));
        Assert.All(ImagesOf(_label), frame => Assert.Equal((Color.Green, 22f), (frame.Color, frame.RectTransform.Height)));
    }

    [Fact]
    public void AnEmojiIsShownInTheFrameOfItsTextAndALateFrameIsDropped()
    {
        // This mark's frame is still pending when the next text replaces it. The 30 steps further
        // down give it time to arrive and show that it does not take over the emoji's Image.
        Show("<mark=red>一</mark#00ff00>");
        Show("一\n<href=a></href><i>二</i>" + Grin);

        var image = Assert.Single(ImagesOf(_label));
        Assert.Equal((new Vector3(-17, 12.5f, 0), new Vector2(20)), (image.Object.LocalPosition, image.RectTransform.Size));
        Step(30);
        Assert.Equal((GrinSprite, Color.White), (image.Sprite, image.Color));

        _label.Enabled = false;
        Assert.Empty(ImagesOf(_label));
        _label.Enabled = true;
        Step();
        Assert.Single(ImagesOf(_label));
    }

    [Fact]
    public void ACopyOwnsThePicturesCopiedWithIt()
    {
        Show(Grin + Grin);

        var copy = _label.Object.Copy(Root).Get<LinkImageText>()!;
        copy.text = Grin;
        Step();

        Assert.Equal((2, 1), (ImagesOf(_label).Length, ImagesOf(copy).Length));
    }

    [Fact]
    public void ALabelTakesTheTextOfItsIdOnce()
    {
        const int Greetings = 2950001;
        LanguageUtils.SetLanguage((int)SystemLanguage.English);
        var template = SceneObject.CreateDormant("Label");
        template.Add(new LanguageText { text = "sample", languageId = Greetings });
        var label = template.Copy(Root).Get<LanguageText>()!;
        Assert.Equal(("Greetings!", -1), (label.text, label.languageId));

        var waiting = Add(new LanguageText());
        Step();
        // The first label has used up its id, now -1, so the switch to German leaves it in
        // English. This one gets its id just before the switch and ends up with the German text.
        waiting.languageId = Greetings;
        LanguageUtils.SetLanguage((int)SystemLanguage.German);

        Assert.Equal(("Greetings!", "Seid gegrüßt!"), (label.text, waiting.text));
    }

    private static (string Name, float X, float Width) Describe(Image image) =>
        (image.Object.Name, image.Object.LocalPosition.X, image.RectTransform.Width);

    private void Show(string text)
    {
        _label.text = text;
        Step();
    }
}
