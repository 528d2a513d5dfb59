/*
 * Starts the trailing bar level with the main one, then closes part of the gap in each late
 * update, copying the main bar's limits first so both values are on one scale.
 */
namespace Client;

/// <summary>Lets a second bar trail behind a main bar.</summary>
public class SliderSlowAction : Component
{
    public GameSlider? MainSlider;
    public GameSlider? DeuptySlider;

    /// <summary>The share of the gap that would be closed in a second.</summary>
    public float Speed = 1;

    private const double LimitTolerance = 0.01;

    protected override void OnStart()
    {
        if (MainSlider.IsMissing() || DeuptySlider.IsMissing())
            return;

        MatchLimits(MainSlider, DeuptySlider);
        DeuptySlider.Value = MainSlider.Value;
    }

    protected override void OnLateUpdate()
    {
        if (MainSlider.IsMissing() || DeuptySlider.IsMissing())
            return;

        MatchLimits(MainSlider, DeuptySlider);
        var (leading, trailing) = (MainSlider.Value, DeuptySlider.Value);
        // Lerp alone would only approach the target, so a gap under 1 snaps; bars from 0 to 1 thus
        // hardly trail. From 50 towards 100, at Speed 1 and 0.02 seconds, it reaches 51. The cap
        // at 1 stops a long frame overshooting.
        DeuptySlider.Value = Math.Abs(leading - trailing) < 1 ? leading : double.Lerp(trailing, leading, Math.Min(1, Speed * Time.Delta));
    }

    private static void MatchLimits(GameSlider main, GameSlider trailing)
    {
        if (Math.Abs(main.MaxValue - trailing.MaxValue) > LimitTolerance || Math.Abs(main.MinValue - trailing.MinValue) > LimitTolerance)
            (trailing.MinValue, trailing.MaxValue) = (main.MinValue, main.MaxValue);
    }
}
