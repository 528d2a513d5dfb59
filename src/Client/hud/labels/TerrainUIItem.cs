using Engine.UI;

namespace Client;

/// <summary>
/// A widget that is pinned to a point of the map, grows and shrinks with the zoom, and fades. It belongs under the HUD layer.
/// </summary>
public sealed partial class TerrainUIItem : Component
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

    private const float WidestFov = 30, AsidePerSecond = 9;

    public int Id { get; internal set; }

    public Vector2 AsideNow { get; private set; }

    public CanvasGroup canvasGroup { get; private set; } = null!;

    /// <summary>The zoom at which its owner last placed it.</summary>
    public float CameraHeight { get; private set; }

    /// <summary>0 until it has been scaled.</summary>
    public float CurScale { get; private set; }

    public float ConfigScale { get; internal set; }

    public float ConfigScale3D { get; internal set; }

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
            AsideNow = Vector2.Distance(AsideNow, Aside) < 0.5f ? Aside : Vector2.Lerp(AsideNow, Aside, MathF.Min(seconds * AsidePerSecond, 1));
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
}
