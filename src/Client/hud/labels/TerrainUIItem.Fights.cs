using Engine.UI;

namespace Client;

// The labels that their owners place. In a fight one glides behind its troop or building, and a line joins the two.
public sealed partial class TerrainUIItem
{
    /// <summary>A child, with its pivot at the left end.</summary>
    public RectTransform? FightLine;
    public bool InBattle;

    /// <summary>How far the glide has come, and the change from the last radius to the present one; 1 at rest.</summary>
    public float CurSmoothRate = 1, RadiusSmoothRate = 1;
    public float TroopRadius, LastTroopRadius;

    private const float LineWidth = 8;

    private Vector3 m_fightDirection, m_previousFightOffset;

    /// <summary>The length of the line, in canvas units.</summary>
    public float CurLineDis { get; private set; }

    /// <summary>The turn of a line from one point to the other, in degrees from -90 to 270.</summary>
    public static float GetAngle(Vector2 from, Vector2 to)
    {
        var angle = from == to ? 90 : float.RadiansToDegrees(MathF.Atan2(to.Y - from.Y, to.X - from.X));
        return to.Y < from.Y && to.X <= from.X ? angle + 360 : angle;
    }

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

    /// <summary>A direction that trembles by less than a hundredth does not start the glide again.</summary>
    private static Vector3 Coarse(Vector3 direction) => Vector3.Round(direction * 100, MidpointRounding.ToPositiveInfinity);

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
