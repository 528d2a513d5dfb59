/*
 * Drives toggles and sliders by pointer and by code, and checks their values, tints and change
 * reports. Listeners append to a list, which shows the order of the reports as well as any that
 * should not have come. Taps use the same coordinates as the places given to Plate.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class ControlTests : UITest
{
    [Fact]
    public void GroupReportsOffBeforeOnAndOnlyCodeEmptiesIt()
    {
        var group = Root.Add<ToggleGroup>();
        var reports = new List<string>();
        var toggles = Enumerable.Range(0, 2).Select(i => Plate(Root, i * 100, 0, 100, 100).Add(new Toggle { Group = group })).ToList();
        // Set before the listeners are added, so it is not among the reports.
        toggles[0].IsOn = true;
        foreach (var (index, toggle) in toggles.Index())
            toggle.ValueChanged.AddListener(on => reports.Add($"{index} {on}"));
        Tap(150, 50);
        // The toggle is on already: a tap cannot turn it off in its group, and setting it again
        // reports nothing.
        Tap(150, 50);
        toggles[1].IsOn = true;
        Assert.Equal(["0 False", "1 True"], reports);

        toggles[0].SetIsOnWithoutNotify(true);
        Assert.Equal((2, false), (reports.Count, toggles[1].IsOn));
        toggles[0].IsOn = false;
        Assert.Null(group.ActiveToggle);
    }

    [Fact]
    public void OpacityGroupDisablesTheControlsBelowIt()
    {
        var group = Box(Root, 0, 0, 100, 100).Object.Add<CanvasGroup>();
        var toggle = Plate(group.Object, 0, 0, 100, 100).Add<Toggle>();
        group.Interactable = false;
        Tap(50, 50);
        Assert.Equal((false, toggle.DisabledTint), (toggle.IsOn, toggle.Get<Image>()!.Tint));

        // Leaving the group must lift the disabled tint at once, without a frame in between.
        toggle.Object.SetParent(Root);
        Assert.NotEqual(toggle.DisabledTint, toggle.Get<Image>()!.Tint);
    }

    /// <summary>
    /// At (20, 70) on a 100 by 100 track a horizontal slider reads x and a vertical one y. Reversed
    /// directions count from the far end, so 20 becomes 80.
    /// </summary>
    [Theory]
    [InlineData(TrackDirection.LeftToRight, 20, 20, 50)]
    [InlineData(TrackDirection.RightToLeft, 80, 20, 50)]
    [InlineData(TrackDirection.BottomToTop, 70, 50, 70)]
    [InlineData(TrackDirection.TopToBottom, 30, 50, 70)]
    public void SliderFollowsThePointer(TrackDirection direction, double value, float endX, float endY)
    {
        var track = Plate(Root, 0, 0, 100, 100);
        var slider = track.Add(new Slider { Direction = direction, MaxValue = 100, WholeNumbers = true, Fill = Box(track, 0, 0, 0, 0) });
        Press(50, 50);
        MoveTo(20, 70);

        Assert.Equal(value, slider.Value);
        AssertNear(new Vector2(endX, endY), Canvas.Camera!.WorldToScreenPoint(slider.FillEndPosition).AsVector2());
    }

    [Fact]
    public void SliderReportsOnlyRealChangesAndKeepsLargeNumbersExact()
    {
        var slider = Root.Add(new Slider { MaxValue = 1e12 });
        var reports = new List<double>();
        slider.ValueChanged.AddListener(reports.Add);
        // A float could not hold this number, as floats of this size are 8192 apart.
        slider.Value = 123_456_789_012;
        slider.Value = 123_456_789_012;
        slider.MaxValue = 10;
        // The lower maximum has already brought the value to 10, and 50 is clamped to 10, so
        // neither step is reported.
        slider.Value = 50;
        Assert.Equal([123_456_789_012], reports);
        Assert.Equal(10, slider.Value);

        slider.MaxValue = 0;
        // An empty range must give zero and not the result of zero divided by zero.
        Assert.Equal(0, slider.NormalizedValue);
    }
}
