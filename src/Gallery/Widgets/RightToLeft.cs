/*
 * Turns a finished widget tree round in two passes: first the rectangles, then the settings inside
 * components that have a left and a right of their own. Inactive objects are included, so that
 * parts shown later are mirrored too.
 */
using Engine.UI;

namespace Gallery;

/// <summary>Mirrors a whole tree of widgets for right-to-left reading.</summary>
internal static class RightToLeft
{
    public static void Mirror(SceneObject root)
    {
        root.GetAllInChildren<RectTransform>(includeInactive: true).ForEach(rect => rect.Mirror());
        foreach (var component in root.GetAllInChildren<UIComponent>(includeInactive: true))
        {
            switch (component)
            {
                case Text label:
                    label.Alignment = label.Alignment.Mirrored();
                    break;
                // The direction is matched in the pattern, so a control gets one swap only, and
                // vertical ones fall through untouched.
                case TrackControl { Direction: TrackDirection.LeftToRight } control:
                    control.Direction = TrackDirection.RightToLeft;
                    break;
                case TrackControl { Direction: TrackDirection.RightToLeft } control:
                    control.Direction = TrackDirection.LeftToRight;
                    break;
                case LayoutGroup group:
                    Mirror(group);
                    break;
            }
        }
    }

    private static void Mirror(LayoutGroup group)
    {
        group.ChildAlignment = group.ChildAlignment.Mirrored();
        // X and Z trade places, so padding of 10 and 4 becomes 4 and 10; Y and W stay.
        group.Padding = group.Padding with { X = group.Padding.Z, Z = group.Padding.X };
        (group as HorizontalLayoutGroup)?.Reverse = true;
        (group as GridLayoutGroup)?.StartCorner = GridCorner.UpperRight;
    }
}
