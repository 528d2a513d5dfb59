/*
 * Fills in a place's icon, name and description from a task's row, and its button leads to the
 * jump target that the row names.
 */
namespace Client;

/// <summary>A place where an event's goods are found.</summary>
public partial class UI_Item_EventType3Item_SubView
{
    public void Refresh(int taskId)
    {
        var task = Data.Get<ActivityTaskDefine>(taskId);
        ClientUtils.LoadSprite(m_img_icon_PolygonImage, task.show_icon);
        m_lbl_name_LanguageText.Set(task.title);
        m_lbl_desc_LanguageText.Set(task.desc);
        m_btn_go.m_btn_languageButton_GameButton.OnClick(() => Proxy<ActivityProxy>().GoJump(task.jump_type));
    }
}
