using Engine.UI;

namespace Client;

/// <summary>
/// A widget that is pinned to a point of the map, grows and shrinks with the zoom, and fades. It belongs under the HUD layer.
/// </summary>
public sealed class TerrainUIItem : Component
{
    /// <summary>Chooses the label's curves in <see cref="UIZoomCurve"/>.</summary>
    public enum TerrainUIType
    {
        Null, CastleTitle, CastleFight, Troop, NPCTitle, RssTitle, RssStatus, PassTitle, PassFight, FortressTitle, FortressFight,
        AsBuildingName, AsBuildingFight, AsBuildingHP, Village, Scout, Cave, CastleTitle2, CastleTitle3, CastleTitle4, CastleTitle5,
        AsFlagName, AsFlagFight, AsFlagHP, NpcCastle, TroopDefeat, Vein, Rune, MapMarker, HolylandLevel, BuildPro,
    }

    public enum FadeType
    {
        AllFadeIn = 1,
        AllFadeOut,
        DirectIn,
        DirectOut,
    }

    public TerrainUIType UIType;

    /// <summary>Its owner places it in every frame; the manager only fades it.</summary>
    public bool IsTroop;

    /// <summary>It stands in the scene, not on the canvas.</summary>
    public bool is3D;

    /// <summary>How much larger it is at the bottom of the screen, and smaller at the top, in the widest view.</summary>
    public float DepthScale = 0.2f;

    /// <summary>Of a fade, and of a glide into or out of a fight, in seconds.</summary>
    public float SmoothTime = 0.2f;
    public bool AllFadeIn, AllFadeOut;
    public float WorldX, WorldY, WorldZ;

    /// <summary>The distance from its place that it glides to, to keep off others; in canvas units.</summary>
    public Vector2 Aside;

    /// <summary>A child, with its pivot at the left end.</summary>
    public RectTransform? FightLine;
    public bool InBattle;

    /// <summary>How far the glide has come, and the change from the last radius to the present one; 1 at rest.</summary>
    public float CurSmoothRate = 1, RadiusSmoothRate = 1;
    public float TroopRadius, LastTroopRadius;

    private const float WidestFov = 30, AsidePerSecond = 9, LineWidth = 8;

    private Vector3 m_fightDirection, m_previousFightOffset;

    public int Id { get; internal set; }

    public Vector2 AsideNow { get; private set; }

    public CanvasGroup canvasGroup { get; private set; } = null!;

    /// <summary>The zoom at which its owner last placed it.</summary>
    public float CameraHeight { get; private set; }

    /// <summary>0 until it has been scaled.</summary>
    public float CurScale { get; private set; }

    public float ConfigScale { get; internal set; }

    public float ConfigScale3D { get; internal set; }

    /// <summary>The length of the line, in canvas units.</summary>
    public float CurLineDis { get; private set; }

    /// <summary>A label that waits for its next use is left alone.</summary>
    public bool InPool
    {
        get;
        set
        {
            field = value;
            if (value)
                TerrainUIItemManager.Current?.RemoveItem(this);
            Register();
        }
    }

    /// <summary>The turn of a line from one point to the other, in degrees from -90 to 270.</summary>
    public static float GetAngle(Vector2 from, Vector2 to)
    {
        var angle = from == to ? 90 : float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X));
        return to.Y < from.Y && to.X <= from.X ? angle + 360 : angle;
    }

    /// <summary>Call it before each use, and then name the kind.</summary>
    public void InitData()
    {
        (CameraHeight, CurScale, TroopRadius, LastTroopRadius) = (0, 0, 0, 0);
        m_fightDirection = m_previousFightOffset = Vector3.Zero;
        Aside = AsideNow = Vector2.Zero;
        Register();
    }

    public void SetUIType(TerrainUIType type) => UIType = type;

    public void SetIs3D(bool flag)
    {
        is3D = flag;
        Object.LocalAngles = new Vector3(flag ? 45 : 0, 0, 0);
        if (flag)
            Object.LocalScale = new Vector3(0.01f, 0.01f, 1);
    }

    /// <summary>The direct ones leave a running fade running.</summary>
    public void SetUIFadeShow(FadeType fade)
    {
        Register();
        if (fade is FadeType.AllFadeIn or FadeType.AllFadeOut)
            (AllFadeIn, AllFadeOut) = (fade == FadeType.AllFadeIn, fade == FadeType.AllFadeOut);
        else if (fade == FadeType.DirectIn)
            SetAlpha(1);
        else if (fade == FadeType.DirectOut)
            canvasGroup.Alpha = 0;
    }

    public void SetAlpha(float alpha)
    {
        if (!InPool)
            canvasGroup.Alpha = alpha;
    }

    /// <summary>Names its point of the scene. One that its owner places goes there at once, any other at the end of the frame.</summary>
    public void SetPosition(float x, float y, float z)
    {
        (WorldX, WorldY, WorldZ) = (x, y, z);
        Register();
        if (IsTroop && UIZoomCurve.Current is { } curves)
            PlaceAtRest(curves);
    }

    public void SetPosition3D(float x, float y, float z)
    {
        (WorldX, WorldY, WorldZ) = (x, y, z);
        if (UIZoomCurve.Current is { } curves)
            Pin(Look(curves), GetOffset());
    }

    /// <summary>Places and scales it now.</summary>
    public void UpdateItem(float zoom)
    {
        if (UIZoomCurve.Current is not { } curves || InBattle)
            return;

        var view = Look(curves, zoom);
        if (IsTroop && !is3D)
            PlaceAtRest(curves);
        else
            Pin(view, GetOffset());
    }

    public float GetOffset() => UIZoomCurve.At(UIZoomCurve.Current?.OffsetOf(UIType), CameraHeight);

    public Vector2 WorldToUIPos(float x, float y, float z, float offset) =>
        new HudProjection(CameraHeight).ToCanvas(Raised(new Vector3(x, y, z), offset));

    /// <summary>A smooth rate of 0 starts the glide.</summary>
    public void SetUIStatus(bool inBattle, float smoothRate) => (InBattle, CurSmoothRate) = (inBattle, smoothRate);

    public void SetTroopRadius(float radius, bool playAnimation) =>
        (LastTroopRadius, TroopRadius, RadiusSmoothRate) = (TroopRadius, radius, playAnimation ? 0 : 1);

    public float GetNormalRadiusOffset() => ByRadius(UIZoomCurve.Current?.TroopRadiusCure);

    public float GetFightRadiusOffset() => ByRadius(UIZoomCurve.Current?.TroopFightRadiusCure);

    /// <summary>Call it in every frame of a fight.</summary>
    /// <param name="dir">Towards the enemy, of length 1.</param>
    /// <param name="world">The troop's or building's point.</param>
    /// <param name="stanceOffset">More distance, for formations that stand on each other.</param>
    /// <returns>Its place on the canvas; zero for a label without a line.</returns>
    public Vector2 SetBattlePos(Vector3 dir, Vector3 world, float stanceOffset = 0)
    {
        if (FightLine == null || UIZoomCurve.Current is not { } curves)
            return Vector2.Zero;

        Register();
        var view = Look(curves);
        var (lineStart, reach, lift) = (0f, 0f, 0f);
        if (curves.FightEndOf(UIType) is { } end)
        {
            lineStart = GetOffset();
            reach = end.Evaluate(CameraHeight) - lineStart;
        }
        else if (UIType == TerrainUIType.Troop)
        {
            reach = UIZoomCurve.At(curves.TroopFightLineCurve, CameraHeight) + GetFightRadiusOffset() + stanceOffset;
            if (CurSmoothRate == 1 && m_fightDirection != Vector3.Zero && Coarse(m_fightDirection) != Coarse(dir))
                (CurSmoothRate, m_previousFightOffset) = (0, -reach * m_fightDirection);
            if (m_previousFightOffset == Vector3.Zero)
                lift = (1 - CurSmoothRate) * GetOffset();
        }

        var point = world + ((1 - CurSmoothRate) * m_previousFightOffset) - ((lineStart + (reach * CurSmoothRate)) * dir);
        var place = view.ToCanvas(Raised(point, lift));
        Put(view, place);
        if (dir != Vector3.Zero)
        {
            var anchor = view.ToCanvas(Raised(world, lineStart));
            (m_fightDirection, CurLineDis) = (dir, Vector2.Distance(place, anchor));
            FightLine.Object.LocalAngles = new Vector3(0, 0, GetAngle(place, anchor));
            DrawLine(CurLineDis);
        }

        return place;
    }

    internal void Pin(in HudProjection view, float offset)
    {
        var point = Raised(new Vector3(WorldX, WorldY, WorldZ), offset);
        if (is3D)
        {
            Object.Position = point;
            SetScale(ConfigScale3D);
        }
        else
        {
            Put(view, view.ToCanvas(point));
        }
    }

    internal void Advance(float seconds)
    {
        var step = seconds / SmoothTime;
        (CurSmoothRate, RadiusSmoothRate) = (MathF.Min(CurSmoothRate + step, 1), MathF.Min(RadiusSmoothRate + step, 1));
        if (AsideNow != Aside)
        {
            AsideNow = Vector2.Distance(AsideNow, Aside) < 0.5f
                ? Aside : Vector2.Lerp(AsideNow, Aside, MathF.Min(seconds * AsidePerSecond, 1));
        }

        if (!AllFadeIn && !AllFadeOut)
            return;

        var alpha = Mathf.Clamp01(canvasGroup.Alpha + (AllFadeIn ? step : -step));
        (AllFadeIn, AllFadeOut) = (AllFadeIn && alpha < 1, AllFadeOut && alpha > 0);
        SetAlpha(alpha);
    }

    protected override void OnCreate()
    {
        canvasGroup = Object.GetOrAdd<CanvasGroup>();
        canvasGroup.Alpha = 1;
        InPool = false;
    }

    protected override void OnDestroy() => TerrainUIItemManager.Current?.RemoveItem(this);

    /// <summary>The camera looks down at 45°, so this is straight up on the screen.</summary>
    private static Vector3 Raised(Vector3 point, float offset) => point + new Vector3(0, offset, offset);

    /// <summary>A direction that trembles by less than a hundredth does not start the glide again.</summary>
    private static Vector3 Coarse(Vector3 direction) => Vector3.Round(direction * 100, MidpointRounding.ToPositiveInfinity);

    private void Register()
    {
        if (!InPool)
            TerrainUIItemManager.Current?.AddItem(this);
    }

    private HudProjection Look(UIZoomCurve curves, float? zoom = null)
    {
        CameraHeight = zoom ?? Common.GetLodDistance();
        ConfigScale = UIZoomCurve.At(curves.AllUIScaleCurve, CameraHeight);
        ConfigScale3D = UIZoomCurve.At(curves.AllUIScaleCurve3D, CameraHeight);
        return new HudProjection(CameraHeight);
    }

    /// <summary>What is low on the screen is nearer, and so larger.</summary>
    private void Put(in HudProjection view, Vector2 place)
    {
        Object.Rect()!.AnchoredPosition = place + AsideNow;
        SetScale(MathF.Max(ConfigScale - (DepthScale * view.FieldOfView / WidestFov * view.HeightOf(place)), 0));
    }

    private void SetScale(float scale)
    {
        if (scale != CurScale || scale == 0)
            Object.LocalScale = new Vector3(scale, scale, 1);
        CurScale = scale;
    }

    private float ByRadius(Curve? curve) =>
        Mathf.Lerp(UIZoomCurve.At(curve, LastTroopRadius), UIZoomCurve.At(curve, TroopRadius), RadiusSmoothRate);

    /// <summary>The line is scaled with its label, but has to end on its object.</summary>
    private void DrawLine(float length) => FightLine?.SizeDelta = new Vector2(CurScale > 0 ? length / CurScale : 0, LineWidth);

    /// <summary>Over its object, or on the way back there from a fight.</summary>
    private void PlaceAtRest(UIZoomCurve curves)
    {
        var view = Look(curves);
        var (point, offset, left) = (new Vector3(WorldX, WorldY, WorldZ), GetOffset(), 1 - CurSmoothRate);
        if (curves.FightEndOf(UIType) is { } end)
        {
            offset = Mathf.Lerp(offset, end.Evaluate(CameraHeight), left);
        }
        else if (UIType == TerrainUIType.Troop)
        {
            point -= left * UIZoomCurve.At(curves.TroopFightLineCurve, CameraHeight) * m_fightDirection;
            offset = (offset + GetNormalRadiusOffset()) * CurSmoothRate;
        }

        Put(view, view.ToCanvas(Raised(point, offset)));
        DrawLine(left * CurLineDis);
        m_previousFightOffset = Vector3.Zero;
    }
}
