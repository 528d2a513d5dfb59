namespace Client;

/// <summary>A line of a player's record.</summary>
public partial class UI_Model_PowerItem_SubView
{
    /// <summary>A value that is not known yet is a dash.</summary>
    public void SetData(int langID, long? value)
    {
        m_lbl_name_LanguageText.Set(langID);
        m_lbl_value_LanguageText.text = value is { } known ? ClientUtils.FormatComma(known) : "–";
    }
}
