namespace Client;

/// <summary>One skill of a soldier. Its listener gets its slot, and where to show the explanation.</summary>
public partial class UI_Model_TrainSoldierSkill_SubView
{
    public int index;

    public void SetSkillIcon(string icon) => ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);

    public void AddBtnListener(Action<int, SceneObject> call) =>
        m_btn_bottom_GameButton.OnClick(() => call(index, m_btn_bottom_GameButton.Object));
}
