namespace Client;

/// <summary>Finds the place at the screen's edge that lies towards a point and is free of controls. All is in shares of the screen.</summary>
/// <param name="size">Of the layer, in canvas units.</param>
/// <param name="isMirrored">The controls are laid out from right to left.</param>
internal readonly struct ScreenEdge(Vector2 size, bool isMirrored)
{
    public static readonly Vector2 Centre = new(0.5f);

    private const float Margin = 0.03f;

    private float MarginY => Margin * size.X / size.Y;

    private MapUIRect HudRect => new(Margin, MarginY, 1 - Margin, 1 - MarginY);

    private MapUIRect QuestRectFull => Box(isLeading: true, 215, FromTop(500), FromTop(137));

    private MapUIRect NameRect => Box(isLeading: true, 300, FromTop(124), FromTop(0));

    private MapUIRect NameWithCoordRect => Box(isLeading: true, 540, FromTop(80), FromTop(0));

    private MapUIRect LodMenu => Box(isLeading: true, 167, FromTop(450), FromTop(137));

    private MapUIRect ChatRect => Box(isLeading: true, 550, FromBottom(0), FromBottom(80));

    private MapUIRect SearchBtnRect => Box(isLeading: true, 100, FromBottom(0), FromBottom(240));

    private MapUIRect ResRect => Box(isLeading: false, 730, FromTop(52), FromTop(0));

    private MapUIRect TroopBarRect => Box(isLeading: false, 116, FromTop(467), FromTop(177));

    private MapUIRect MapRect => Box(isLeading: false, 220, FromTop(150), FromTop(0));

    private MapUIRect ActivityRect => Box(isLeading: false, 200, FromTop(178), FromTop(0));

    private MapUIRect RightBottomRect => Box(isLeading: false, 90, FromBottom(0), FromBottom(124));

    private MapUIRect MoreBtnRect => Box(isLeading: false, 576, FromBottom(0), FromBottom(124));

    private MapUIRect MailRect => Box(isLeading: false, 90, FromBottom(124), FromBottom(200));

    private MapUIRect CreateatmWinRect => Box(isLeading: false, 142, 0.5f - (384 / size.Y), 0.5f + (384 / size.Y));

    /// <summary>While the list of marches is open, it is the only control.</summary>
    public Vector2 GetCursorPosWin(Vector2 point) => Clip(HudRect, IsLeading(point) ? point : Clip(CreateatmWinRect, point));

    /// <param name="point">Beyond the screen.</param>
    /// <param name="level">Decides which controls there are.</param>
    /// <param name="showsCoordinates">Beside the player's name; null where there is no name.</param>
    /// <param name="hasTroopBar">Somebody is under way.</param>
    public Vector2 GetCursorPos(Vector2 point, MapViewLevel level, bool? showsCoordinates, bool hasTroopBar)
    {
        var (isCity, isFar) = (level < MapViewLevel.TacticsToStrategy_1, level >= MapViewLevel.Strategic);
        var place = point;
        if (IsLeading(point))
        {
            Avoid(showsCoordinates != null, showsCoordinates == true ? NameWithCoordRect : NameRect);
            Avoid(isCity, QuestRectFull);
            Avoid(isFar, LodMenu);
            Avoid(true, SearchBtnRect);
            return Clip(HudRect, Clip(ChatRect, place));
        }

        var isLow = point.Y < Centre.Y;
        Avoid(hasTroopBar, TroopBarRect);
        Avoid(isCity, isLow ? MoreBtnRect : ResRect);
        Avoid(isFar && isLow, RightBottomRect);
        place = isCity && !isLow ? Clip(ActivityRect, place) : place;
        return Clip(HudRect, Clip(isCity ? MailRect : MapRect, place));

        // Each of these looks from the point itself, so the last control that is in the way decides.
        void Avoid(bool isThere, MapUIRect control) => place = (isThere ? Cut(control, point) : null) ?? place;
    }

    /// <summary>The inner end of the stretch of the way to the centre that lies in the rectangle; null if that way passes by.</summary>
    private static Vector2? Cut(MapUIRect rect, Vector2 from) =>
        MathUtil.RectIntersectSegment(rect, from, Centre) is [var a, var b] ? MathUtil.FindClosestPoint(a.X, a.Y, b.X, b.Y) : null;

    private static Vector2 Clip(MapUIRect rect, Vector2 from) => Cut(rect, from) ?? from;

    private bool IsLeading(Vector2 point) => point.X < Centre.X != isMirrored;

    private float FromTop(float units) => 1 - MarginY - (units / size.Y);

    private float FromBottom(float units) => MarginY + (units / size.Y);

    private MapUIRect Box(bool isLeading, float width, float bottom, float top) => isLeading != isMirrored
        ? new(Margin, bottom, Margin + (width / size.X), top)
        : new(1 - Margin - (width / size.X), bottom, 1 - Margin, top);
}
