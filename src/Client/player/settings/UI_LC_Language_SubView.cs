/*
 * Passes each call on to its two cells, so that a list can treat a pair as one row. The ids must
 * be set before Selected, which each cell compares with its own.
 */
using Engine.UI;

namespace Client;

/// <summary>A row of two languages, of the game or of an alliance.</summary>
public partial class UI_LC_Language_SubView
{
    /// <summary>
    /// Built at first use, since a field initializer could not read the instance's cells.
    /// </summary>
    private List<UI_Item_LanguageSelect_SubView> Cells => field ??= [m_UI_Item_LanguageSelect1, m_UI_Item_LanguageSelect2];

    public void BindGroup(ToggleGroup toggleGroup) => Cells.ForEach(cell => cell.BindGroup(toggleGroup));

    public void AddValueChange(Action<int> action) => Cells.ForEach(cell => cell.AddValueChange(action));

    public void Selected(int id) => Cells.ForEach(cell => cell.Selected(id));

    public void SetLanguageId(int left, int right)
    {
        m_UI_Item_LanguageSelect1.SetLanguage(left);
        m_UI_Item_LanguageSelect2.SetLanguage(right);
    }

    public void SetLanguageAllianceId(int left, int right)
    {
        m_UI_Item_LanguageSelect1.SetLanguageAlliance(left);
        m_UI_Item_LanguageSelect2.SetLanguageAlliance(right);
    }
}
