using Engine.UI;

namespace Client;

/// <summary>One language that can be chosen.</summary>
public partial class UI_Item_LanguageSelect_SubView
{
    /// <summary>As an id, hides the cell.</summary>
    public const int None = -1;

    private int m_id = None;
    private Action<int>? m_chosen;

    public void BindGroup(ToggleGroup toggleGroup)
    {
        m_ck_language_GameToggle.Group = null;
        m_ck_language_GameToggle.IsOn = false;
        m_ck_language_GameToggle.Group = toggleGroup;
    }

    /// <param name="action">Gets the id when the cell is chosen. It replaces the last one.</param>
    public void AddValueChange(Action<int> action) => m_chosen = action;

    public void SetLanguage(int id) => Show(id, Data.Find<LanguageSetDefine>(id)?.l_languageID);

    public void SetLanguageAlliance(int id) => Show(id, Data.Find<AllianceLanguageSetDefine>(id)?.l_languageID);

    public void Selected(int id) => m_ck_language_GameToggle.IsOn = id == m_id;

    protected override void BindEvent() => m_ck_language_GameToggle.ValueChanged.AddListener(isOn =>
    {
        m_click_bg2_PolygonImage.SetVisible(isOn);
        if (isOn)
            m_chosen?.Invoke(m_id);
    });

    private void Show(int id, int? nameText)
    {
        m_id = id;
        gameObject.SetActive(nameText != null);
        if (nameText != null)
            m_lbl_Language_LanguageText.Set(nameText.Value);
    }
}
