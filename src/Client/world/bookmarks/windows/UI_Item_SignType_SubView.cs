namespace Client;

/// <summary>One kind of bookmark to choose.</summary>
public partial class UI_Item_SignType_SubView
{
    public void Init(MapMarkerTypeDefine kind) => ClientUtils.LoadSprite(m_img_type_PolygonImage, kind.iconImg);

    public void SetSelectState(bool isChosen) => m_img_choose_PolygonImage.SetVisible(isChosen);

    /// <summary>The alliance has set one of this kind already, which a new one would replace.</summary>
    public void SetUseState(bool isUsed) => m_lbl_use_LanguageText.SetVisible(isUsed);

    public void setClickCallback(Action chosen) => m_btn_type_GameButton.OnClick(chosen);
}
