using Engine.UI;

namespace Client;

/// <summary>Where the equipment window puts what opens beside a slot. Under Arabic it opens to the other side.</summary>
internal static class EquipPlacing
{
    private const float ListWidth = 838;

    /// <summary>By so much the cells of the last entry reach beyond it.</summary>
    private const float Overhang = 60;

    private static float Side => LanguageUtils.IsArabic() ? -1 : 1;

    /// <summary>The list begins on a slot at the side, whose place in it stays empty; it passes by those at the top and bottom.</summary>
    public static int EmptyCellsAt(EquipSubType position) => position is EquipSubType.Head or EquipSubType.shoes ? 0 : 1;

    public static void PlacePanel(RectTransform panel, RectTransform slot)
    {
        var screen = panel.ParentRect!;
        panel.Pivot = new Vector2(Side > 0 ? 1 : 0, 0.7f);
        panel.AnchoredPosition = MiddleOf(slot, screen);
        var (bounds, room) = (panel.BoundsIn(screen), screen.Rect);
        var lift = bounds.Min.Y < room.Min.Y ? room.Min.Y - bounds.Min.Y : Math.Min(0, room.Max.Y - bounds.Max.Y);
        panel.AnchoredPosition += new Vector2(0, lift);
    }

    public static void PlaceList(ListView list, RectTransform slot, EquipSubType position)
    {
        var shift = position switch
        {
            EquipSubType.Head => new Vector2(-10, -80),
            EquipSubType.shoes => new Vector2(-10, 80),
            _ => new Vector2(60, 0),
        };
        var area = list.Object.Rect()!;
        area.Pivot = new Vector2(Side > 0 ? 1 : 0, 0.5f);
        area.AnchoredPosition = MiddleOf(slot, area.ParentRect!) + (shift * new Vector2(Side, 1));
        area.Width = Math.Min(list.totalSize + Overhang, ListWidth);
        list.SetContainerSize(list.totalSize + Overhang);
        list.Get<ScrollRect>()!.Enabled = list.totalSize + Overhang > ListWidth;
        list.ForceRefresh();
    }

    private static Vector2 MiddleOf(RectTransform widget, RectTransform space) => widget.BoundsIn(space).Center;
}
