namespace Client;

/// <summary>A count, slid or typed, over the row of what it costs.</summary>
public partial class UI_Model_TrainResCost_SubView
{
    private readonly InputSliderControl m_control = new();

    /// <summary>0 until one has been set.</summary>
    public int Count { get; private set; }

    public void Init(Action changed) =>
        m_control.Init(m_ipt_count_GameInput, m_sd_count_GameSlider, m_lbl_count_format_LanguageText, (count, _) =>
        {
            Count = count;
            changed();
        });

    public void SetInputVal(int count) => m_control.SetInputVal(count, isChange: true);

    public void SetSilderVal(double share) => m_control.SetSilderVal(share);

    public void UpdateMinMax(int least, int most) => m_control.UpdateMinMax(least, most);
}
