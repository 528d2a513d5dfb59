namespace Client;

/// <summary>A rank of a barracks with its soldiers and a button to dismiss them, whose listener gets its index.</summary>
public partial class UI_Item_ArmyInBuildingDesc_SubView
{
    private int m_index;

    public void SetIndex(int index) => m_index = index;

    public void SetHead(string icon) => ClientUtils.LoadSprite(m_img_icon_PolygonImage, icon);

    public void SetNum(string num) => m_lbl_count_LanguageText.text = num;

    public void SetGray(bool isGray)
    {
        if (isGray)
            m_img_icon_MakeChildrenGray.Gray();
        else
            m_img_icon_MakeChildrenGray.Normal();
    }

    public void SetDissMissBtnShow(bool isShown) => m_btn_des_GameButton.SetVisible(isShown);

    public void AddDissMissListener(Action<int> call) => m_btn_des_GameButton.OnClick(() => call(m_index));
}
