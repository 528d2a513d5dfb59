namespace Client;

/// <summary>Names a talent and says what it does at its level.</summary>
public partial class TalentTextSubView
{
    private const int LevelText = 730117;

    public void Show(TalentPopData data)
    {
        var (talent, row) = (data.Talent, data.Talent.RowAt(data.Talent.Level) ?? data.Talent.Row);
        m_lbl_skillname_LanguageText.Set(row.nameID);
        m_lbl_skilllv_LanguageText.Set(LevelText, talent.Level, talent.MaxLevel);
        m_lbl_mes_LanguageText.Set(row.descID);
        gameObject.SetActive(true);
        PlaceBeside(data.skillObj);
    }
}
