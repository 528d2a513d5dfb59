namespace Client;

/// <summary>A hero's experience, with the button that adds to it.</summary>
public partial class UI_Model_CaptainBar_SubView
{
    private const int FractionText = 300001;

    private long m_nMaxExp;

    /// <param name="exp">What the hero has.</param>
    /// <param name="maxExp">What the next level needs; 0 if there is none.</param>
    public void SetExp(long exp, long maxExp)
    {
        m_nMaxExp = maxExp;
        SetExp(exp);
    }

    public void SetExp(long exp)
    {
        m_pb_rogressBar_GameSlider.Value = m_nMaxExp != 0 ? (double)exp / m_nMaxExp : 1;
        m_lbl_value_LanguageText.Enabled = m_nMaxExp != 0;
        if (m_nMaxExp != 0)
            m_lbl_value_LanguageText.Set(FractionText, ClientUtils.FormatComma(exp), ClientUtils.FormatComma(m_nMaxExp));
    }

    public void ShowBtn(bool bShow) => m_btn_add_GameButton.SetVisible(bShow);

    public void AddClickEvent(Action call) => m_btn_add_GameButton.AddClickEvent(call);
}
