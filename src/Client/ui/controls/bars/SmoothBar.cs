namespace Client;

/// <summary>Moves the bar beside it to a new value at a steady speed, without telling the bar's listeners.</summary>
public class SmoothBar : Component
{
    /// <summary>Seconds for one unit of the bar's value.</summary>
    public float maxSmoothTime = 1;

    private bool m_bPlay;
    private bool m_bAdd = true;
    private double m_targetValue;

    private GameSlider slider => Get<GameSlider>() ?? throw new InvalidOperationException($"{this} needs a GameSlider beside it.");

    /// <summary>Without <paramref name="smooth"/> the bar jumps there and tells its listeners.</summary>
    public void SetValue(double value, bool smooth = true)
    {
        m_bPlay = smooth;
        if (!smooth)
        {
            slider.Value = value;
            return;
        }

        m_bAdd = value > slider.Value;
        m_targetValue = value;
        slider.PlaySliderSound();
    }

    public void Reset() => SetValue(0, smooth: false);

    protected override void OnUpdate()
    {
        if (!m_bPlay)
            return;

        var bar = slider;
        var step = Time.Delta / maxSmoothTime;
        var value = m_bAdd ? Math.Min(bar.Value + step, m_targetValue) : Math.Max(bar.Value - step, m_targetValue);
        m_bPlay = value != m_targetValue && value >= bar.MinValue && value <= bar.MaxValue;
        bar.SetValueWithoutNotify(value);
    }
}
