using Engine.UI;
using static Client.EnumMainModule;

namespace Client;

/// <summary>Finds the place at the screen's edge that lies towards a point and is free of controls.</summary>
internal static class ScreenEdge
{
    public static readonly Vector2 Centre = new(0.5f);

    /// <summary>What a mark keeps clear around its middle, in canvas units.</summary>
    private const float Margin = 56;

    private const float BesidePlate = 390;

    /// <summary>In shares of the screen.</summary>
    private const float Tolerance = 0.001f;

    /// <summary>Where tips stand over the map, counted from the upper edge.</summary>
    private const float TipWidth = 620, TipTop = 64, TipBottom = 98;

    /// <summary>The room that each module of the main screen takes, counted from its corner as it is laid out from left to right.</summary>
    private static readonly (EnumMainModule Module, Corner Corner, float Width, float From, float To)[] s_controls =
    [
        (PlayerPowerInfo, Corner.UpperLeft, BesidePlate, 0, 170),
        (Position, Corner.UpperLeft, 670, 0, 62),
        (HotTask, Corner.UpperLeft, 404, 188, 262),
        (HotTask, Corner.UpperLeft, 72, 188, 304),
        (LodMenu, Corner.UpperLeft, 206, 130, 560),
        (PlayerResources, Corner.UpperRight, 720, 0, 62),
        (Events, Corner.UpperRight, 310, 0, 194),
        (Map, Corner.UpperRight, 204, 0, 204),
        (Queue, Corner.UpperRight, 110, 204, 242),
        (SearchOrBuild, Corner.LowerLeft, 120, 0, 236),
        (CityOrWorld, Corner.LowerLeft, 130, 0, 136),
        (Chat, Corner.LowerLeft, 666, 0, 126),
        (Features, Corner.LowerRight, 552, 0, 118),
        (Mail, Corner.LowerRight, 110, 0, 212),
        (Help, Corner.LowerRight, 210, 0, 212),
        (Server, Corner.LowerRight, 110, 0, 118),
    ];

    /// <summary>What the mark that is being placed has to leave free.</summary>
    private static readonly List<MapUIRect> s_taken = [];

    private static readonly List<Rect> s_names = [];

    private enum Corner
    {
        UpperLeft,
        UpperRight,
        LowerLeft,
        LowerRight,
    }

    private static RectTransform Layer => CoreUtils.uiManager.GetUILayer(UILayer.FullViewLayer);

    private static int Out => Proxy<TroopProxy>().GetAllTroopCount() + Proxy<ScoutProxy>().GetAllActiveScounts().Count;

    /// <summary>The column of those who can be sent, and the plate beside it that tells of the chosen one.</summary>
    private static RectTransform[] Choosers => (UI.s_createMainTroops, UI.s_scoutSelectMenu) switch
    {
        ({ IsOpen: true, uiObj: not null, View: UI_Pop_ArmySelectView marches }, _) =>
        [
            marches.m_bg, marches.m_pl_Go_Animator.Object.Rect()!, marches.m_pl_NewArmy_Animator.Object.Rect()!,
            marches.m_UI_Pop_BuildUpGo.m_root_RectTransform,
        ],
        (_, { IsOpen: true, uiObj: not null, View: UI_Pop_ScoutSelectView scouts }) => [scouts.m_bg, scouts.m_pl_Tip],
        _ => [],
    };

    /// <summary>The rectangles of the main screen's controls, on a canvas of that size.</summary>
    public static void AddControls(List<Rect> found, Rect canvas)
    {
        if (FindMediator<MainInterfaceMediator>()?.m_moduleState is not { } shown)
            return;

        foreach (var (module, corner, width, from, to) in s_controls)
        {
            if (!shown.GetValueOrDefault(module) || module is HotTask or Queue)
                continue;

            var (isLeft, isLow) = (corner is Corner.UpperLeft or Corner.LowerLeft != LanguageUtils.IsArabic(),
                corner is Corner.LowerLeft or Corner.LowerRight);

            // The coordinates stand beside the lord's plate, which is not there from afar.
            var inset = module == Position ? BesidePlate : 0;
            found.Add(new Rect(isLeft ? canvas.X + inset : canvas.XMax - width, isLow ? canvas.Y + from : canvas.YMax - to,
                width - inset, to - from));
        }
    }

    /// <param name="point">Beyond the screen, in shares of it, as the result is.</param>
    public static Vector2 PlaceTowards(Vector2 point)
    {
        var size = Layer.Rect.Size;
        var frame = new MapUIRect(Margin / size.X, Margin / size.Y, 1 - (Margin / size.X), 1 - (Margin / size.Y));
        var rim = Clip(frame, point);
        var (place, choosers) = (rim, Choosers);
        if (choosers is [var column, .. var plates])
        {
            if (Around(column, size) is var box && Contains(box, place))
                place = Clip(box, place);
            foreach (var plate in plates.Where(plate => plate.Object.ActiveInHierarchy))
                place = Beside(Around(plate, size), place);
        }

        s_taken.Clear();
        AddTaken(size, choosers.Length > 0);

        // Towards the centre the mark would stand in the middle of what the player looks at.
        var isAtSide = rim.X <= frame.x1 + Tolerance || rim.X >= frame.x2 - Tolerance;
        if (choosers.Length == 0 && isAtSide && AlongSide(rim) is { } beside)
            return beside;

        foreach (var rect in s_taken)
            place = Clip(rect, place);
        var besideNames = isAtSide ? place : BesideNames(place, size);
        return s_taken.Exists(rect => Contains(rect, besideNames)) ? place : besideNames;
    }

    private static void AddTaken(Vector2 size, bool isChoosing)
    {
        // Of the main screen, only the coordinates stay beside those who can be sent.
        var shown = FindMediator<MainInterfaceMediator>()?.m_moduleState;
        foreach (var (module, corner, width, from, to) in s_controls)
        {
            if (shown?.GetValueOrDefault(module) == true && (isChoosing ? module == Position : module != Queue || Out > 0))
                s_taken.Add(Box(corner, width, from, module == Queue ? to + LengthOfMarches() : to, size));
        }

        s_taken.Add(TipLine(size));
        if (isChoosing || UI.s_mainInterface.View is not MainInterfaceView main)
            return;

        var simpleBattles = UI.s_Pop_WorldArmySimple is { IsActive: true, View: UI_Pop_WorldArmysimpleView simple }
            ? simple.m_ck_languagesimple_GameToggle.Object.Rect() : null;
        foreach (var button in (ReadOnlySpan<RectTransform?>)[main.m_btn_Assemble_PolygonImage.RectTransform, main.m_pl_warn, simpleBattles])
        {
            if (button?.Object.ActiveInHierarchy == true)
                s_taken.Add(Around(button, size));
        }
    }

    /// <summary>
    /// The next free place up or down the side, towards half the screen's height. Null if the controls reach far beyond that.
    /// </summary>
    private static Vector2? AlongSide(Vector2 place)
    {
        const float Beyond = 0.1f;
        var isLow = place.Y < 0.5f;
        for (var i = 0; i < s_taken.Count; i++)
        {
            if (!Contains(s_taken[i], place))
                continue;

            place.Y = isLow ? s_taken[i].y2 : s_taken[i].y1;
            i = -1;
        }

        var overshoot = isLow ? place.Y - 0.5f : 0.5f - place.Y;
        return overshoot > Beyond ? null : place;
    }

    private static Vector2 BesideNames(Vector2 place, Vector2 size)
    {
        s_names.Clear();
        Proxy<TinyHudProxy>().AddCityNames(s_names, Layer.Rect.Min + (place * size));
        FindMediator<TroopHUDMediator>()?.AddPortraits(s_names, withOrders: true);
        foreach (var name in s_names)
            place = AcrossFrom(Around(name, size), place);
        return place;
    }

    /// <summary>Between the player's block and the clock.</summary>
    private static MapUIRect TipLine(Vector2 size)
    {
        var (reach, low, high) = ((TipWidth / 2) + Margin, TipBottom + Margin, TipTop - Margin);
        return new MapUIRect(0.5f - (reach / size.X), 1 - (low / size.Y), 0.5f + (reach / size.X), 1 - (high / size.Y));
    }

    /// <summary>The column of marches ends below the last one.</summary>
    private static float LengthOfMarches() =>
        (UI.s_mainInterface.View as MainInterfaceView)?.m_sv_list_view_LengthLimit.LengthOf(Out) ?? 0;

    /// <summary>Above or below the rectangle, whichever is nearer and on the screen.</summary>
    private static Vector2 Beside(MapUIRect rect, Vector2 point)
    {
        if (!Contains(rect, point))
            return point;

        var isAbove = rect.y1 <= 0 || (rect.y2 < 1 && rect.y2 - point.Y < point.Y - rect.y1);
        return point with { Y = isAbove ? rect.y2 : rect.y1 };
    }

    /// <summary>Left or right of the rectangle, whichever is nearer and on the screen.</summary>
    private static Vector2 AcrossFrom(MapUIRect rect, Vector2 point)
    {
        if (!Contains(rect, point))
            return point;

        var isLeft = rect.x2 >= 1 || (rect.x1 > 0 && point.X - rect.x1 < rect.x2 - point.X);
        return point with { X = isLeft ? rect.x1 : rect.x2 };
    }

    private static bool Contains(MapUIRect rect, Vector2 point) =>
        point.X > rect.x1 && point.X < rect.x2 && point.Y > rect.y1 && point.Y < rect.y2;

    private static MapUIRect Around(RectTransform panel, Vector2 size)
    {
        return Around(panel.BoundsIn(Layer), size);
    }

    private static MapUIRect Around(Rect bounds, Vector2 size)
    {
        var (origin, margin) = (Layer.Rect.Min, new Vector2(Margin));
        var (low, high) = ((bounds.Min - origin - margin) / size, (bounds.Max - origin + margin) / size);
        return new MapUIRect(low.X, low.Y, high.X, high.Y);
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
