using System.Globalization;

namespace Client;

/// <summary>A two-line button whose first line can count down.</summary>
public partial class CountdownButtonSubView
{
    private DateTime m_date;
    private Timer? m_timer;
    private long m_shownSeconds;
    private string? m_shownText;

    public void SetText(string? text) => m_lbl_line1_LanguageText.text = text;

    /// <summary>Counts down to a time on the server's clock, without whole days, and stays at 00:00:00.</summary>
    public void ShowEndTime(DateTime endTime)
    {
        m_lbl_line1_LanguageText.SetVisible(true);
        m_date = endTime;
        if (m_timer is not { IsDone: false })
            m_timer = Timer.Start(1, null, _ => ShowTimeLeft(), looped: true, owner: m_lbl_line1_LanguageText);
    }

    public void HideEndTime()
    {
        m_lbl_line1_LanguageText.SetVisible(false);
        m_timer?.Cancel();
    }

    private void ShowTimeLeft()
    {
        var seconds = Math.Max(0, (long)(m_date - ServerTimeModule.Instance.GetCurrServerDateTime()).TotalSeconds);
        if (m_shownText == null || seconds != m_shownSeconds)
            m_shownText = TimeSpan.FromSeconds(seconds).ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture);
        m_shownSeconds = seconds;
        SetText(m_shownText);
    }
}
