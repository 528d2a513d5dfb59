namespace Client;

/// <summary>One kind of thing to search for. The chosen one is framed and stands higher.</summary>
public partial class UI_Item_ResSearchBtn_SubView
{
    private const float Rise = 30;

    public void SetResSearchInfo(string name) => m_Txt_name_LanguageText.text = name;

    public void OnClick(Action action) => m_UI_Item_ResSearchBtn_GameButton.OnClick(action);

    public void SetChosen(bool isChosen)
    {
        if (m_img_select_PolygonImage.Object.Active == isChosen)
            return;

        m_img_select_PolygonImage.SetVisible(isChosen);
        gameObject.LocalPosition += new Vector3(0, isChosen ? Rise : -Rise, 0);
    }
}
