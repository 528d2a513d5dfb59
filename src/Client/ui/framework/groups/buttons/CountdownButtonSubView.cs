namespace Client;

/// <summary>A two-line button whose first line can count down.</summary>
public partial class CountdownButtonSubView
{
    public void SetText(string? text) => m_lbl_line1_LanguageText.text = text;
}
