/*
 * Places a talent's card beside its node by handing the shared pop-up helper the card, the parent
 * that bounds it and its four side arrows.
 */
namespace Client;

/// <summary>A card that stands beside a talent's node.</summary>
public partial class TalentCardSubView
{
    private const int NodeRadius = 80;

    public void PlaceBeside(SceneObject node) => UIHelper.SelfAdaptPopViewPos(
        node, m_root_RectTransform.ParentRect!, m_root_RectTransform, m_img_arrowSideL_PolygonImage.Object,
        m_img_arrowSideR_PolygonImage.Object, m_img_arrowSideTop_PolygonImage.Object, m_img_arrowSideButtom_PolygonImage.Object, NodeRadius,
        isHorizen: true);
}
