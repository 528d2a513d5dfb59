namespace Client;

/// <summary>One rank of a barracks' soldiers: chosen or not, locked or not, with its count. Its listeners get its index.</summary>
public partial class UI_Model_ArmyTrainHead_SubView
{
    private int m_index;

    public void SetIndex(int index) => m_index = index;

    public void SetHead(string icon) => ClientUtils.LoadSprite(m_img_army_icon_PolygonImage, icon);

    public void SetNum(string num) => m_lbl_num_LanguageText.text = m_lbl_num_select_LanguageText.text = num;

    /// <summary>Its soldiers can be promoted.</summary>
    public void SetUp(bool canPromote) => m_img_up_PolygonImage.SetVisible(canPromote);

    public void SetGray(bool isGray)
    {
        if (isGray)
            m_img_army_icon_MakeChildrenGray.Gray();
        else
            m_img_army_icon_MakeChildrenGray.Normal();
    }

    public void SetSelectStatus(bool isSelected)
    {
        m_img_army_icon_select_PolygonImage.SetVisible(isSelected);
        m_lbl_num_select_LanguageText.SetVisible(isSelected);
        m_lbl_num_LanguageText.SetVisible(!isSelected);
    }

    public void AddClickListener(Action<int> call) => m_btn_event_GameButton.OnClick(() => call(m_index));

    public void AddCancelListener(Action<int> call) => m_btn_dismiss_GameButton.OnClick(() => call(m_index));
}
