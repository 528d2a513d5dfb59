using Engine.UI;

namespace Client;

/// <summary>A pin with the state of a mine or a building.</summary>
public partial class UI_Tip_ComBuildStateView
{
    public void Show(string icon, Vector2 offset)
    {
        m_pl_distance.Object.SetActive(false);
        m_img_bg_PolygonImage.Object.Rect()!.AnchoredPosition = offset;
        ClientUtils.LoadSprite(m_lbl_icon_PolygonImage, icon);
    }
}
