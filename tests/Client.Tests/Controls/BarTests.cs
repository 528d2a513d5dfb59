/*
 * Checks the bars of the controls sample: a number field coupled to a slider, a bar that glides to
 * its value and one that trails another. The constructor couples field and slider through one
 * control, whose callback collects the reported numbers in a list. Start sets limits and number
 * and then empties that list, so a test sees the reports of its own action alone.
 */
namespace Client.Tests;

public class BarTests : ControlTest
{
    private readonly List<int> _reported = [];
    private readonly InputSliderControl _control = new();
    private readonly SceneObject _sample;

    public BarTests()
    {
        _sample = OpenSample();
        _control.Init(Field, Slider, (number, _) => _reported.Add(number));
    }

    private GameInput Field => _sample.Find("ipt_count")!.Get<GameInput>()!;

    private GameSlider Slider => _sample.Find("sd_count")!.Get<GameSlider>()!;

    /// <summary>
    /// Text that is no number falls back to the minimum of 5, not to the earlier 50. The slider
    /// stands at number / maximum, so 7 gives 0.07 although the range begins at 5.
    /// </summary>
    [Theory]
    [InlineData("007", 7)]
    [InlineData("150", 100)]
    [InlineData("abc", 5)]
    [InlineData("", 5)]
    [InlineData("-3", 5)]
    public void A_typed_number_is_corrected_and_reported_once(string typed, int expected)
    {
        Start(5, 100, 50);
        Field.text = typed;
        Field.onEndEdit.Invoke(typed);
        Assert.Equal(($"{expected}", expected / 100.0), (Field.text, Slider.Value));
        Assert.Equal([expected], _reported);
    }

    /// <summary>
    /// While typing, the reports are held within the limits but the text is left alone: 1 reports
    /// 5, 12 reports 12 and 120 reports 100. Leaving the field rewrites the text.
    /// </summary>
    [Fact]
    public void A_number_counts_while_it_is_typed_and_is_put_right_when_the_field_is_left()
    {
        Start(5, 100, 50);
        Field.Select();
        Step(2);
        foreach (var digit in "120")
        {
            InputFeed.Type($"{digit}");
            Step();
        }

        Assert.Equal([5, 12, 100], _reported);
        Assert.Equal(("120", 1), (Field.text, Slider.Value));

        Field.DeactivateInputField();
        Assert.Equal(("100", 100), (Field.text, _reported[^1]));
    }

    /// <summary>
    /// A position above zero gives at least 1 unless the maximum is 0, as with 49 * 0.001. In
    /// doubles 100 * 0.29 falls just short of 29, so cutting off the fraction would give 28.
    /// </summary>
    [Theory]
    [InlineData(1000, 0.0005, 1)]
    [InlineData(1000, 0, 0)]
    [InlineData(100, 0.29, 29)]
    [InlineData(49, 0.001, 1)]
    [InlineData(0, 0.5, 0)]
    public void A_slider_position_gives_its_whole_number(int max, double position, int expected)
    {
        Start(0, max, max);
        Slider.Value = position;
        Assert.Equal($"{expected}", Field.text);
        Assert.Equal([expected], _reported);
    }

    [Fact]
    public void A_smooth_bar_moves_steadily_turns_round_and_stops_on_its_target()
    {
        var smooth = _sample.Find("pb_smooth")!.Get<SmoothBar>()!;
        var bar = smooth.Get<GameSlider>()!;
        bar.ValueChanged.AddListener(_ => Assert.Fail("The movement is silent."));
        smooth.SetValue(0.9);
        Clock.Run(0.5);
        Assert.Equal(0.5, bar.Value, 0.02);
        smooth.SetValue(0.2);
        Clock.Run(1);
        Assert.Equal(0.2, bar.Value);
    }

    /// <summary>
    /// One step closes the share speed * time of the gap: 20 + 60 * 2 * 0.02 = 22.4. Such steps
    /// shrink with the gap, yet the end value is compared exactly, so the last remainder must be
    /// closed too.
    /// </summary>
    [Fact]
    public void A_trailing_bar_takes_the_limits_and_closes_the_gap()
    {
        var trailing = Widget("trailing").Add<GameSlider>();
        (Slider.MaxValue, Slider.Value) = (100, 20);
        trailing.Object.Add(new SliderSlowAction { MainSlider = Slider, DeuptySlider = trailing, Speed = 2 });
        Step();
        Slider.Value = 80;
        Clock.Step(0.02);
        Assert.Equal(22.4, trailing.Value, 0.001);
        Clock.Run(3);
        Assert.Equal(80, trailing.Value);
    }

    private void Start(int min, int max, int number)
    {
        _control.UpdateMinMax(min, max);
        _control.SetInputVal(number);
        _reported.Clear();
    }
}
