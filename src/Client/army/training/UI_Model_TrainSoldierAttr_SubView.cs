namespace Client;

/// <summary>One value of a soldier. Its listener gets the row of its explanation, and where to show that.</summary>
public partial class UI_Model_TrainSoldierAttr_SubView
{
    private int m_tipId;

    public void SetTipId(int tipId) => m_tipId = tipId;

    public void SetDesc(string name) => m_lbl_desc_LanguageText.text = name;

    public void SetNum(string value) => m_lbl_num_LanguageText.text = value;

    public void AddBtnListener(Action<int, SceneObject> call) =>
        m_btn_anim_GameButton.OnClick(() => call(m_tipId, m_btn_anim_GameButton.Object));
}
