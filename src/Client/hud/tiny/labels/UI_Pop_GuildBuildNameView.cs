/*
 * Fills one plate for both alliance buildings and strongholds; callers pass the finished name, and
 * level 0 hides the level's background.
 */
namespace Client;

/// <summary>The name plate of what an alliance can hold.</summary>
public partial class UI_Pop_GuildBuildNameView
{
    private const int TaggedNameText = 300161;

    /// <param name="level">0 for none.</param>
    public void Show(OwnedLandObjData place, string name, int level)
    {
        m_img_levelbg_PolygonImage.SetVisible(level > 0);
        m_lbl_buildlevel_LanguageText.text = $"{level}";
        m_lbl_name_LanguageText.text = place.guildId == 0 ? name : Text(TaggedNameText, place.guildAbbName, name);
        // Guild id 0 means nobody holds the place, so there is no icon to read.
        if (place.guildId == 0)
            m_UI_Model_GuildFlag.setDefaultFlag("ui_common[pl_com_flag1]", "ui_common[pl_com_flag4]");
        else
            m_UI_Model_GuildFlag.setData((uint)place.guildIcon);
    }
}
