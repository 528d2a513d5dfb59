namespace Client;

/// <summary>Something that must reach a level first, with the way to it.</summary>
public partial class UI_Item_BuildingUpLimit_SubView
{
    public void SetName(string name, string level = "")
    {
        m_lbl_languageText_LanguageText.text = name;
        m_lbl_level_LanguageText.SetVisible(true);
        if (level != "")
            m_lbl_level_LanguageText.text = level;
    }

    /// <summary>The template of a picture, in place of the last one.</summary>
    public void SetIcon(string asset) => BuildingPicture.Show(m_pl_TechIcon.Object, asset);

    public void AddClickEvent(Action? action) => m_UI_Model_StandardButton_Blue.AddClickEvent(action);
}
