/*
 * Draws an event's figure with its shadow, and its prop, from the event's row. Both are hidden
 * first, and Place shows and positions each one that the row names.
 */
using Engine.UI;

namespace Client;

/// <summary>The figure and the thing that stand for an event, as its row names and places them.</summary>
public partial class UI_Item_ActivitySpineImg_SubView
{
    public void DrawActivitySpineOrImg(long activityId)
    {
        var row = Data.Find<ActivityDefine>((int)activityId);
        // A number is a hero's id and leads to that hero's model; other text is the skeleton's own
        // name. An unknown hero gives null, and no figure is drawn.
        var skeleton = int.TryParse(row?.foreground, out var hero) ? Data.Find<HeroDefine>(hero)?.heroModel : row?.foreground;
        m_pl_womanSpine_SkeletonGraphic.SetVisible(false);
        m_img_shadow_PolygonImage.SetVisible(false);
        if (!string.IsNullOrEmpty(skeleton))
        {
            ClientUtils.LoadSkeleton(m_pl_womanSpine_SkeletonGraphic, skeleton, () =>
            {
                Place(m_img_shadow_PolygonImage, row!.position);
                Place(m_pl_womanSpine_SkeletonGraphic, row.position);
            });
        }

        m_img_prop_PolygonImage.SetVisible(false);
        if (string.IsNullOrEmpty(row?.foreground_item))
            return;

        ClientUtils.LoadSprite(m_img_prop_PolygonImage, row.foreground_item);
        Place(m_img_prop_PolygonImage, row.position);
    }

    /// <summary>Without a place it stays where the template puts it.</summary>
    private static void Place(Component widget, List<int> place)
    {
        if (widget.IsMissing())
            return;

        widget.SetVisible(true);
        // Fewer than three numbers leave the widget visible but unmoved. With 10, -20, 80 it
        // stands 10 and -20 from its parent's centre at 0.8 of its size.
        if (place is not [var x, var y, var percent, ..])
            return;

        var rect = widget.Object.Rect()!;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
        rect.AnchoredPosition = new Vector2(x, y);
        widget.Object.LocalScale = new Vector3(percent / 100f);
    }
}
