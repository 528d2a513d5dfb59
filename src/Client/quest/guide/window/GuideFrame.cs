using Engine.UI;

namespace Client;

/// <summary>The hole in the guide's mask with all that goes with it: the hand, the tip and the highlight.</summary>
internal sealed class GuideFrame
{
    private const int CityWall = 6;
    private const int TipAbove = 1, TipBelow = 2, TipLeft = 3, TipRight = 4;
    private const int ArabicHand = 1;
    private const float TipGap = 20, TipPadding = 50, TipMargin = 16;

    /// <summary>The hand, which the tip keeps clear of when both are on one side.</summary>
    private const float HandRoom = 70;

    private static readonly Vector2 s_mapSize = new(100), s_wallSize = new(280, 180), s_wallOffset = new(40, 35);

    private GuideView m_view = null!;
    private GuideTargetParam m_target = null!;
    private GuideDefine m_step = null!;
    private int m_hand, m_tipSide;
    private SceneObject? m_effect;

    /// <summary>The middle of the hole, in the window's space.</summary>
    public Vector2 Centre { get; private set; }

    private RectTransform Hole => m_view.m_img_target_PolygonImage.RectTransform;

    private RectTransform Space => m_view.m_pl_content;

    public static EnumGuideTarget KindOf(GuideDefine step) => (EnumFindWay)step.findWay switch
    {
        EnumFindWay.Window or EnumFindWay.Building => (EnumGuideTarget)step.uiType,
        EnumFindWay.Hud => (EnumGuideTarget)step.guideNodeType,
        EnumFindWay.Map => EnumGuideTarget.Monster,
        _ => EnumGuideTarget.None,
    };

    public void Bind(GuideView view) => (m_view, m_effect) = (view, view.m_pl_content.Object.Find("UI_10009"));

    public void Show(GuideTargetParam target, GuideDefine step)
    {
        (m_target, m_step) = (target, step);
        (m_hand, m_tipSide) = LanguageUtils.IsArabic() ? (ArabicHand, TipAbove) : (step.guideArrowhead, step.guideTipsPos);
        PointingHand.Turn(m_view.m_pl_arrow, m_view.m_pl_arrow_rotation, m_hand);
        m_view.m_pl_tip.SetVisible(step.l_guideTipsID > 0);
        if (step.l_guideTipsID <= 0)
            return;

        var (text, plate) = (m_view.m_lbl_desc_LanguageText, m_view.m_img_tipbg_PolygonImage.RectTransform);
        text.Set(step.l_guideTipsID);
        plate.Size = plate.Size with { X = text.PreferredWidth + TipPadding };
    }

    /// <summary>Puts all of it where the target is now.</summary>
    public void Place()
    {
        if (KindOf(m_step) is EnumGuideTarget.Building or EnumGuideTarget.Monster)
            FrameWorldObject();
        else
            FrameWidget();

        Centre = Hole.AnchoredPosition;
        PointingHand.Place(m_view.m_pl_arrow, Hole, m_hand);
        if (m_step.l_guideTipsID > 0)
            PlaceTip();
        if (m_effect != null)
            PlaceHighlight(m_effect);
        m_view.m_img_mask_RectMask.ForceUpdatePos();
    }

    private void FrameWidget()
    {
        // Its bounds hold however its panel is scaled.
        var bounds = m_target.AreaTarget!.Rect()!.BoundsIn(Space);
        Hole.AnchoredPosition = bounds.Center;
        Hole.Size = m_target.ScaleStatus == GuideTargetParam.IsScaled ? bounds.Size * m_target.ScaleSize : bounds.Size;
    }

    private void FrameWorldObject()
    {
        var isWall = m_step.guideNodeType == CityWall;
        var point = UIHelper.LocalPointOf(m_target.AreaTarget!.Position, WorldMainCamera.Instance?.GetCamera(), Space);
        Hole.AnchoredPosition = isWall ? point + s_wallOffset : point;
        Hole.Size = isWall ? s_wallSize : s_mapSize;
    }

    private void PlaceTip()
    {
        var plate = m_view.m_img_tipbg_PolygonImage.RectTransform;
        var room = (Hole.Size + plate.Size) / 2 + new Vector2(TipGap + (IsHandOn(m_tipSide) ? HandRoom : 0));
        var place = Hole.AnchoredPosition + (m_tipSide switch
        {
            TipAbove => new Vector2(0, room.Y),
            TipBelow => new Vector2(0, -room.Y),
            TipLeft => new Vector2(-room.X, 0),
            TipRight => new Vector2(room.X, 0),
            _ => -Hole.AnchoredPosition,
        });

        // A long text stays on the screen, and its pointer stays with the target.
        var bounds = Space.Rect;
        var margin = plate.Size / 2 + new Vector2(TipMargin);
        var kept = Vector2.Clamp(place, bounds.Min + margin, Vector2.Max(bounds.Min + margin, bounds.Max - margin));
        m_view.m_pl_tip.AnchoredPosition = kept;

        var (half, slip) = (plate.Size / 2, place - kept);
        var (pointer, angle) = m_tipSide switch
        {
            TipBelow => (new Vector2(slip.X, half.Y), 180),
            TipLeft => (new Vector2(half.X, slip.Y), 90),
            TipRight => (new Vector2(-half.X, slip.Y), 270),
            _ => (new Vector2(slip.X, -half.Y), 0),
        };
        m_view.m_pl_tipArrow.AnchoredPosition = pointer;
        m_view.m_pl_tipArrow.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(angle));
    }

    private bool IsHandOn(int tipSide) => tipSide switch
    {
        TipAbove => m_hand is 5 or 6 or 7,
        TipBelow => m_hand is 1 or 2 or 3,
        TipLeft => m_hand is 3 or 4 or 5,
        _ => m_hand is 7 or 8 or 1,
    };

    private void PlaceHighlight(SceneObject effect) => effect.Rect()!.AnchoredPosition =
        m_target.EffectMountTarget.OrNull()?.Rect() is { } mount ? mount.BoundsIn(Space).Center : Hole.AnchoredPosition;
}
