/*
 * Checks how widgets adapt to the reading direction, the shape of the screen and the insets of a
 * notch. A test sets the language or screen size, adds the component to a plain widget and steps
 * the clock where the component works by frame. Expected sizes are in canvas units: the canvas
 * keeps at least 1440 by 810 and grows along the longer side. The notch offset is static, so the
 * tests that set it put it back to 0.
 */
using Engine.UI;
using Tables;
using static Client.BangLayoutCompment.BangLayoutStyle;

namespace Client.Tests;

public class AdaptationTests : ControlTest
{
    [Theory]
    [InlineData(SystemLanguage.English, 72, Alignment.MiddleLeft, ListView.ListViewLayoutType.LeftToRight)]
    [InlineData(SystemLanguage.Arabic, -72, Alignment.MiddleRight, ListView.ListViewLayoutType.RightToLeft)]
    public void Templates_and_their_copies_are_mirrored_once_for_Arabic(
        SystemLanguage language, float x, Alignment alignment, ListView.ListViewLayoutType layout)
    {
        // The language must be set before the template is instantiated. The copy is checked as
        // well because a second mirroring would turn -72 back into 72.
        LanguageUtils.SetLanguage((int)language);
        var row = Assets.Instantiate("UI_ControlsSampleRow", Root);
        Assert.All([row, row.Copy(Root)], copy =>
        {
            var label = copy.Find("lbl_name")!.Get<Text>()!;
            Assert.Equal((x, alignment), (label.RectTransform.AnchoredPosition.X, label.Alignment));
        });
        Assert.Equal(layout, OpenSample().Find("sv_cards")!.Get<ListView>()!.layoutType);
    }

    /// <summary>
    /// The background keeps 16:9 and covers the canvas. A screen of 2400 by 1080 gives a canvas of
    /// 1800 by 810, so the width decides and the height becomes 1800 * 9 / 16 = 1012.5, expected as
    /// 1012.
    /// </summary>
    [Theory]
    [InlineData(2400, 1080, 1800, 1012)]
    [InlineData(1024, 768, 1920, 1080)]
    [InlineData(1920, 1080, 1440, 810)]
    public void A_background_is_stretched_over_the_screen(int screenWidth, int screenHeight, float width, float height)
    {
        Screen.Resize(screenWidth, screenHeight);
        Assert.Equal(new Vector2(width, height), Widget("back").Add<NbUIStrench>().Object.Rect()!.Size);
    }

    /// <summary>
    /// A square texture has to cover the longer side, so its size follows the canvas width: 1440
    /// first, then 1620.
    /// </summary>
    [Fact]
    public void A_picture_follows_the_screen_in_its_own_proportions()
    {
        var picture = Widget("back").Add(new RawImage { Texture = new Texture(4, 4) });
        picture.Object.Add<UIResAdapta>();
        Step();
        Assert.Equal(new Vector2(1440), picture.RectTransform.Size);
        Screen.Resize(1620, 810);
        Step(2);
        Assert.Equal(new Vector2(1620), picture.RectTransform.Size);
    }

    [Fact]
    public void A_margin_panel_fills_the_strip_that_a_notch_frees()
    {
        var margin = Widget("margin", SceneObject.CreateDormant("templates"));
        Widget("Left", margin, width: 0);
        var styles = (int)(BangLayoutStyle_Left | BangLayoutStyle_LeftImage);
        var notch = Widget("panel").Add(new BangLayoutCompment { BangLayout = styles, marginTemplate = margin });
        BangLayoutCompment.HorizonOffset = 50;
        notch.EnableBang();
        // The second call must reuse the strip made by the first, hence one child below.
        notch.EnableBang();
        BangLayoutCompment.HorizonOffset = 0;

        Assert.Equal((1, 50), (notch.Object.ChildCount, notch.Object.Find("BangMargin/Left")!.Rect()!.Width));
    }

    /// <summary>
    /// 2340 / 1080 is 2.167, wider than 1334 / 750 = 1.779, so the object grows. 1280 / 720 is
    /// 1.778, just below, and leaves it at 1.
    /// </summary>
    [Theory]
    [InlineData(2340, 1080, 1.34f)]
    [InlineData(1280, 720, 1f)]
    public void An_object_grows_on_screens_wider_than_its_own(int width, int height, float scale)
    {
        Screen.Resize(width, height);
        var stage = Widget("stage").Add(new ObjScreenScale { ReferenceResolution = new Vector2(1334, 750) });
        Step();
        Assert.Equal(scale, stage.Object.LocalScale.X, 0.001f);
    }

    /// <summary>
    /// The larger of the two ratios wins: 1440 / 720 = 2 against 810 / 270 = 3 gives 3, and later
    /// 2880 / 720 = 4 beats 3. The position is minus half the scaled size, for example -720 * 3 / 2
    /// = -1080.
    /// </summary>
    [Fact]
    public void A_skeleton_covers_the_screen_whatever_its_shape()
    {
        var figure = Widget("figure");
        figure.Add(new SkeletonGraphic { Data = SkeletonData.Parse("figure", """{ "size": [720, 270] }""", _ => null) });
        figure.Add<UISpineResAdapta>();
        Step();
        Assert.Equal((3, new Vector2(-1080, -405)), (figure.LocalScale.X, figure.Rect()!.AnchoredPosition));

        Screen.Resize(2880, 810);
        Step();
        Assert.Equal((4, new Vector2(-1440, -540)), (figure.LocalScale.X, figure.Rect()!.AnchoredPosition));
    }

    [Fact]
    public void New_notch_insets_take_the_place_of_the_old()
    {
        var panel = Widget("panel").Rect()!;
        panel.Stretch();
        var back = Widget("back", panel.Object).Add<NbUIStrench>().Object.Rect()!;
        var notch = panel.Object.Add(new BangLayoutCompment { BangLayout = (int)BangLayoutStyle_Left });
        BangLayoutCompment.HorizonOffset = 50;
        notch.isBang = true;
        notch.EnableBang();
        Step(2);
        // An inset of 50 on the left moves the panel's centre by 25, which the background takes
        // back to stay centred on the screen.
        Assert.Equal((50, 0, -25), (panel.OffsetMin.X, panel.OffsetMax.X, back.AnchoredPosition.X));

        BangLayoutCompment.HorizonOffset = 0;
        Step();
        Assert.Equal((0, 0), (panel.OffsetMin.X, back.AnchoredPosition.X));
    }
}
