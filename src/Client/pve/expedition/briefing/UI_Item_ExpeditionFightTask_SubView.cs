namespace Client;

/// <summary>The three goals of a stage.</summary>
public partial class UI_Item_ExpeditionFightTask_SubView
{
    public void Show(ExpeditionDefine level)
    {
        if (level.starDesc is not [var first, var second, var third, ..])
            return;

        m_lbl_target1_LanguageText.Set(first);
        m_lbl_target2_LanguageText.Set(second, level.starCondition2[1]);
        m_lbl_target3_LanguageText.Set(third, level.starCondition3[1]);
    }

    /// <param name="level">The stage.</param>
    /// <param name="results">0 for each goal that was missed, which turns grey.</param>
    public void Show(ExpeditionDefine level, List<long> results)
    {
        Show(level);
        LanguageText[] goals = [m_lbl_target1_LanguageText, m_lbl_target2_LanguageText, m_lbl_target3_LanguageText];
        foreach (var (goal, result) in goals.Zip(results))
        {
            if (result == 0)
                goal.Color = Color.Gray;
        }
    }
}
