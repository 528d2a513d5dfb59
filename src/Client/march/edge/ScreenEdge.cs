using static Client.EnumMainModule;

namespace Client;

/// <summary>Finds the place at the screen's edge that lies towards a point and is free of controls.</summary>
internal static class ScreenEdge
{
    public static readonly Vector2 Centre = new(0.5f);

    /// <summary>What a mark keeps clear around its middle, in canvas units.</summary>
    private const float Margin = 46;

    /// <summary>The columns of those who can be sent; beside the one of marches a plate tells of the chosen march.</summary>
    private const float ScoutColumn = 180, MarchColumn = 545;

    /// <summary>The room that each module of the main screen takes, counted from its corner as it is laid out from left to right.</summary>
    private static readonly (EnumMainModule Module, Corner Corner, float Width, float From, float To)[] s_controls =
    [
        (PlayerPowerInfo, Corner.UpperLeft, 390, 0, 170),
        (Position, Corner.UpperLeft, 670, 0, 62),
        (HotTask, Corner.UpperLeft, 404, 188, 438),
        (LodMenu, Corner.UpperLeft, 206, 130, 560),
        (PlayerResources, Corner.UpperRight, 720, 0, 62),
        (Events, Corner.UpperRight, 310, 0, 194),
        (Map, Corner.UpperRight, 204, 0, 204),
        (Queue, Corner.UpperRight, 110, 204, 594),
        (SearchOrBuild, Corner.LowerLeft, 120, 0, 236),
        (CityOrWorld, Corner.LowerLeft, 130, 0, 136),
        (Chat, Corner.LowerLeft, 666, 0, 126),
        (Features, Corner.LowerRight, 552, 0, 118),
        (Mail, Corner.LowerRight, 110, 0, 212),
        (Help, Corner.LowerRight, 210, 0, 212),
        (Server, Corner.LowerRight, 110, 0, 118),
    ];

    private enum Corner
    {
        UpperLeft,
        UpperRight,
        LowerLeft,
        LowerRight,
    }

    private static bool IsAnybodyOut => Proxy<TroopProxy>().GetAllTroopCount() > 0 || Proxy<ScoutProxy>().isHaveScoutMap();

    /// <param name="point">Beyond the screen, in shares of it, as the result is.</param>
    public static Vector2 PlaceTowards(Vector2 point)
    {
        var size = CoreUtils.uiManager.GetUILayer(UILayer.FullViewLayer).Rect.Size;
        var place = Clip(new MapUIRect(Margin / size.X, Margin / size.Y, 1 - (Margin / size.X), 1 - (Margin / size.Y)), point);
        var column = UI.s_createMainTroops.IsOpen ? MarchColumn : UI.s_scoutSelectMenu.IsOpen ? ScoutColumn : 0;
        if (column > 0)
            place = Clip(Box(Corner.UpperRight, column, 0, size.Y, size), place);

        // Of the main screen, only the coordinates stay beside such a column.
        var shown = FindMediator<MainInterfaceMediator>()?.m_moduleState;
        foreach (var (module, corner, width, from, to) in s_controls)
        {
            if (shown?.GetValueOrDefault(module) == true && (column == 0 ? module != Queue || IsAnybodyOut : module == Position))
                place = Clip(Box(corner, width, from, to, size), place);
        }

        return place;
    }

    /// <summary>
    /// The inner end of the stretch of the way to the centre that lies in the rectangle; the point if that way passes by.
    /// </summary>
    private static Vector2 Clip(MapUIRect rect, Vector2 from) =>
        MathUtil.RectIntersectSegment(rect, from, Centre) is [var a, var b] ? MathUtil.FindClosestPoint(a.X, a.Y, b.X, b.Y) : from;

    private static MapUIRect Box(Corner corner, float width, float from, float to, Vector2 size)
    {
        var (across, near, far) = ((width + Margin) / size.X, (from - Margin) / size.Y, (to + Margin) / size.Y);
        var (left, right) = corner is Corner.UpperLeft or Corner.LowerLeft != LanguageUtils.IsArabic() ? (0f, across) : (1 - across, 1f);
        return corner is Corner.LowerLeft or Corner.LowerRight ? new(left, near, right, far) : new(left, 1 - far, right, 1 - near);
    }
}
