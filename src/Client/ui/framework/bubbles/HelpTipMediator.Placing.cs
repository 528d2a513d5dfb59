/*
 * Puts the tip's bubble beside its target and shows the one arrow that fits. Place turns the pixel
 * border into canvas units, resolves autoFilter to a real side, and flips the bubble at most once
 * if it leaves its area. Background.Size has to be final before that, since both the distance and
 * the overflow test read it.
 */
using Engine.UI;
using static Client.HelpTipData;

namespace Client;

// Every placement starts from the target, so placing again never moves a bubble whose target is still.
public sealed partial class HelpTipMediator
{
    private static readonly Style[] s_sides = [Style.arrowDown, Style.arrowUp, Style.arrowRight, Style.arrowLeft];

    /// <summary>The side for a target that nobody has chosen one for. It always faces the middle of the screen.</summary>
    private static Style CalcPopupPos(Vector2 target, Rect area)
    {
        // For an area of 1920 by 1080 and a target at (200, 300), 9.6 > 3.6 chooses the horizontal
        // branch, and the bubble goes to the left. A zero coordinate gives infinity, not an
        // exception.
        if (area.Width / target.X > area.Height / target.Y)
            return target.X >= 0 ? Style.arrowRight : Style.arrowLeft;

        return target.Y >= 0 ? Style.arrowUp : Style.arrowDown;
    }

    private void Place(HelpTipData data, Style style)
    {
        var border = data.m_border;
        var area = Rect.FromCorners(BubbleSpace.OfScreenPoint(new(border.X, border.Z)), BubbleSpace.OfScreenPoint(new(border.Y, border.W)));
        PutOnSide(data, style == Style.autoFilter ? CalcPopupPos(data.position, area) : style, area);
        if (FilterInCanvasByMirror(data.AutoFilter, area) is { } otherSide)
            PutOnSide(data, otherSide, area);
    }

    private void PutOnSide(HelpTipData data, Style style, Rect area)
    {
        foreach (var side in s_sides)
            ArrowOf(side).Object.SetActive(side == style);

        var arrow = ArrowOf(style);
        var away = style switch
        {
            Style.arrowDown => Vector2.UnitY,
            Style.arrowUp => -Vector2.UnitY,
            Style.arrowRight => -Vector2.UnitX,
            _ => Vector2.UnitX,
        };
        var edge = away.X == 0 ? Axis.Horizontal : Axis.Vertical;
        // KeepInside shifts the arrow from where it stands, so without this reset the shifts would
        // add up from one placement to the next.
        arrow.AnchoredPosition = arrow.AnchoredPosition.WithElement((int)edge, 0);
        view.m_pl_pos.AnchoredPosition = data.position + (away * (new Vector2(data.offset) + (Background.Size / 2) + arrow.Size));
        BubbleSpace.KeepInside(view.m_pl_pos, Background.Size, arrow, area, edge);
    }

    /// <summary>The side to flip to, if the bubble leaves its area along that axis.</summary>
    private Style? FilterInCanvasByMirror(FilterType filter, Rect area)
    {
        const float Rounding = 0.01f;
        // The reach is a hundredth short, so a bubble that just touches the border does not flip
        // through rounding. If it sticks out at both ends, the lower one decides.
        var reach = (Background.Size / 2) - new Vector2(Rounding);
        var (min, max) = (view.m_pl_pos.AnchoredPosition - reach, view.m_pl_pos.AnchoredPosition + reach);
        return filter switch
        {
            FilterType.Horizontal when min.X < area.X => Style.arrowLeft,
            FilterType.Horizontal when max.X > area.XMax => Style.arrowRight,
            FilterType.Vertical when min.Y < area.Y => Style.arrowDown,
            FilterType.Vertical when max.Y > area.YMax => Style.arrowUp,
            _ => null,
        };
    }

    private RectTransform ArrowOf(Style style) => (style switch
    {
        Style.arrowDown => view.m_img_arrowSideButtom_PolygonImage,
        Style.arrowUp => view.m_img_arrowSideTop_PolygonImage,
        Style.arrowRight => view.m_img_arrowSideR_PolygonImage,
        _ => view.m_img_arrowSideL_PolygonImage,
    }).RectTransform;
}
