namespace Client;

/// <summary>A chest and the score that it asks for.</summary>
public partial class UI_Item_EventTribeKingBox_SubView
{
    public void Show(long goal, bool isOpened, bool canOpen)
    {
        m_lbl_target_LanguageText.text = ClientUtils.FormatComma(goal);
        if (!m_UI_Model_AnimationBox.IsOpenAni())
            m_UI_Model_AnimationBox.SetBox(isOpened, canOpen, m_btn_box_GameButton);
    }
}
