using Engine.UI;

namespace Client;

/// <summary>A head with a state. Marches, scouts and caravans share its pool, so each sets all of it.</summary>
public partial class UI_Tip_WorldObjectLodArmyView
{
    /// <summary>An alliance's building has a label of its own below the higher one.</summary>
    private const float Height = 35, HeightOverBuilding = 95;

    public void ShowPlainHead(string icon)
    {
        m_UI_Model_CaptainHead.SetDefRare();
        m_UI_Model_CaptainHead.SetIcon(icon);
        m_UI_Model_CaptainHead.SetEffect(rare: 0, id: 0);
    }

    public void ShowState(string icon, bool isOverBuilding = false)
    {
        ClientUtils.LoadSprite(m_img_state_PolygonImage, icon);
        var frame = m_img_head_PolygonImage.Object.Rect()!;
        frame.AnchoredPosition = frame.AnchoredPosition with { Y = isOverBuilding ? HeightOverBuilding : Height };
    }
}
