using Engine.UI;

namespace Client;

/// <summary>The hole in the guide's mask with all that goes with it: the hand, the tip and the highlight.</summary>
internal sealed class GuideFrame
{
    /// <summary>By then the next step has found its target, if that is not far.</summary>
    public const float NextStepSeconds = 0.35f;

    public const float DuskSeconds = 0.25f;

    private const int CityWall = 6;
    private const int TipAbove = 1, TipBelow = 2, TipLeft = 3, TipRight = 4;
    private const float TipGap = 20, TipPadding = 50, TipMargin = 16;

    /// <summary>Where the hand comes from in Arabic: the lower right corner.</summary>
    private const int ArabicHand = 1;

    private static readonly Vector2 s_mapSize = new(100), s_wallSize = new(280, 180), s_wallOffset = new(40, 35);

    /// <summary>A target that only breathes has not moved.</summary>
    private const float Tremble = 12;

    /// <summary>The player's finger is so far behind a target that marches, and still on it.</summary>
    private const float FollowSeconds = 0.05f;

    private RectTransform m_space = null!, m_hole = null!, m_hand = null!, m_wrist = null!, m_tip = null!, m_plate = null!, m_pointer = null!;
    private LanguageText m_text = null!;
    private RectMask m_mask = null!;
    private Vector2 m_beforePosition;
    private GuideTargetParam m_target = null!;
    private GuideDefine m_step = null!;
    private int m_wantedHand, m_handSide, m_tipSide;
    private SceneObject m_effect = null!;
    private float m_darkness;

    /// <summary>The dark that the last step has left.</summary>
    private Image? m_dusk;

    /// <summary>Wider texts wrap.</summary>
    public float MaxTipWidth { get; init; } = float.MaxValue;

    /// <summary>Whether all else is dark.</summary>
    public bool IsDark { get; set; } = true;

    public static EnumGuideTarget KindOf(GuideDefine step) => (EnumFindWay)step.findWay switch
    {
        EnumFindWay.Window or EnumFindWay.Building => (EnumGuideTarget)step.uiType,
        EnumFindWay.Hud => (EnumGuideTarget)step.guideNodeType,
        EnumFindWay.Map => EnumGuideTarget.Monster,
        _ => EnumGuideTarget.None,
    };

    /// <param name="content">The windows of both guides have the same parts in it.</param>
    public void Bind(RectTransform content)
    {
        m_space = content;
        (m_hole, m_mask) = (Part("img_target"), Part("img_mask").Object.Get<RectMask>()!);
        (m_hand, m_wrist) = (Part("pl_arrow"), Part("pl_arrow/pl_arrow_rotation"));
        (m_tip, m_plate, m_pointer) = (Part("pl_tip"), Part("pl_tip/img_tipbg"), Part("pl_tip/img_tipbg/pl_tipArrow"));
        m_text = Part("pl_tip/img_tipbg/lbl_desc").Object.Get<LanguageText>()!;
        m_effect = content.Object.Find("UI_10009")!;
        m_darkness = m_mask.Color.A;
        m_mask.Color = m_mask.Color.WithAlpha(0);

        RectTransform Part(string path) => content.Object.Find(path)!.Rect()!;
    }

    /// <param name="target">What it shall be over.</param>
    /// <param name="step">How it points at that.</param>
    /// <param name="arguments">For the tip.</param>
    public void Show(GuideTargetParam target, GuideDefine step, params object[] arguments)
    {
        (m_target, m_step) = (target, step);
        m_space.SetVisible(true);
        Darken(IsDark ? m_darkness : 0);

        // The introduction of a feature rings only where its step says so.
        m_effect.SetActive(target.DefineData2 == null || target.EffectMountTarget.Exists());
        (m_wantedHand, m_tipSide) = LanguageUtils.IsArabic()
            ? (ArabicHand, step.guideTipsPos == TipRight ? TipLeft : TipAbove)
            : (step.guideArrowhead, step.guideTipsPos);
        PointingHand.Turn(m_hand, m_wrist, m_wantedHand);
        m_tip.SetVisible(step.l_guideTipsID > 0);
        if (step.l_guideTipsID <= 0)
            return;

        m_text.Set(step.l_guideTipsID, arguments);
        m_plate.Width = Math.Min(m_text.PreferredWidth + TipPadding, MaxTipWidth);
        if (m_text.Wrap)
            m_plate.Height = m_text.PreferredHeight + TipPadding;
    }

    /// <summary>All of it goes at once but for the dark, which waits for the next step: else the whole screen would flash light.</summary>
    public void Hide()
    {
        if (m_mask.Object.ActiveInHierarchy && m_mask.Color.A > 0)
            LeaveDusk(m_space.Object.Parent!);
        Tween.KillAll(m_mask);
        m_mask.Color = m_mask.Color.WithAlpha(0);
        m_space.SetVisible(false);
    }

    /// <summary>Puts all of it where the target is now. True if that is another place.</summary>
    public bool Place()
    {
        if (KindOf(m_step) is EnumGuideTarget.Building or EnumGuideTarget.Monster)
            FrameWorldObject();
        else
            FrameWidget();

        m_handSide = PointingHand.Place(m_hand, m_wrist, m_hole, m_wantedHand);
        if (m_step.l_guideTipsID > 0)
            PlaceTip();
        PlaceHighlight();
        m_mask.ForceUpdatePos();
        var hasMoved = Vector2.Distance(m_hole.AnchoredPosition, m_beforePosition) >= Tremble;
        var share = hasMoved ? 1 : Math.Min(Time.Delta / FollowSeconds, 1);
        m_beforePosition = Vector2.Lerp(m_beforePosition, m_hole.AnchoredPosition, share);
        return hasMoved;
    }

    private void Darken(float darkness)
    {
        Tween.KillAll(m_mask);
        if (m_dusk.OrNull() is { } dusk)
        {
            m_mask.Color = dusk.Color;
            dusk.Object.Destroy();
        }

        Tween.Fade(m_mask, darkness, DuskSeconds);
    }

    private void LeaveDusk(SceneObject window)
    {
        var sheet = new SceneObject("Dusk", window.Parent) { Layer = window.Layer, SiblingIndex = window.SiblingIndex };
        sheet.GetOrAdd<RectTransform>().Stretch();
        m_dusk = sheet.Add<Image>();
        (m_dusk.Color, m_dusk.RaycastTarget) = (m_mask.Color, false);
        var end = Time.RealNow + NextStepSeconds;
        Tween.Fade(m_dusk, 0, DuskSeconds).HoldWhile(() => Time.RealNow < end && !UI.s_NPCDialog.IsOpen).OnComplete(sheet.Destroy);
    }

    private void FrameWidget()
    {
        // Its bounds hold however its panel is scaled.
        var bounds = m_target.AreaTarget!.Rect()!.BoundsIn(m_space);
        m_hole.AnchoredPosition = bounds.Center;
        m_hole.Size = m_target.ScaleStatus == GuideTargetParam.IsScaled ? bounds.Size * m_target.ScaleSize : bounds.Size;
    }

    private void FrameWorldObject()
    {
        var isWall = m_step.guideNodeType == CityWall;
        var point = UIHelper.LocalPointOf(m_target.AreaTarget!.Position, WorldMainCamera.Instance?.GetCamera(), m_space);
        m_hole.AnchoredPosition = isWall ? point + s_wallOffset : point;
        m_hole.Size = isWall ? s_wallSize : s_mapSize;
    }

    private void PlaceTip()
    {
        var (place, kept) = TipPlace(m_tipSide);
        if (Hides(kept) && TipPlace(Opposite(m_tipSide)) is var other && !Hides(other.Kept))
            (m_tipSide, place, kept) = (Opposite(m_tipSide), other.Wanted, other.Kept);
        m_tip.AnchoredPosition = kept;

        var (half, slip) = (m_plate.Size / 2, place - kept);
        var (pointer, angle) = m_tipSide switch
        {
            TipBelow => (new Vector2(slip.X, half.Y), 180),
            TipLeft => (new Vector2(half.X, slip.Y), 90),
            TipRight => (new Vector2(-half.X, slip.Y), 270),
            _ => (new Vector2(slip.X, -half.Y), 0),
        };
        m_pointer.AnchoredPosition = pointer;
        m_pointer.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(angle));
    }

    /// <summary>A long text is kept on the screen, while its pointer stays with the target.</summary>
    private (Vector2 Wanted, Vector2 Kept) TipPlace(int side)
    {
        var room = (m_hole.Size + m_plate.Size) / 2 + new Vector2(TipGap + (IsHandOn(side) ? PointingHand.Room : 0));
        var place = m_hole.AnchoredPosition + (side switch
        {
            TipAbove => new Vector2(0, room.Y),
            TipBelow => new Vector2(0, -room.Y),
            TipLeft => new Vector2(-room.X, 0),
            TipRight => new Vector2(room.X, 0),
            _ => -m_hole.AnchoredPosition,
        });

        var bounds = m_space.Rect;
        var margin = m_plate.Size / 2 + new Vector2(TipMargin);
        return (place, Vector2.Clamp(place, bounds.Min + margin, Vector2.Max(bounds.Min + margin, bounds.Max - margin)));
    }

    private bool Hides(Vector2 tip)
    {
        var apart = Vector2.Abs(tip - m_hole.AnchoredPosition) - (m_plate.Size + m_hole.Size) / 2;
        return apart is { X: < 0, Y: < 0 };
    }

    private static int Opposite(int tipSide) => tipSide switch
    {
        TipAbove => TipBelow,
        TipBelow => TipAbove,
        TipLeft => TipRight,
        TipRight => TipLeft,
        _ => tipSide,
    };

    private bool IsHandOn(int tipSide) => tipSide switch
    {
        TipAbove => m_handSide is 5 or 6 or 7,
        TipBelow => m_handSide is 1 or 2 or 3,
        TipLeft => m_handSide is 3 or 4 or 5,
        _ => m_handSide is 7 or 8 or 1,
    };

    private void PlaceHighlight() => m_effect.Rect()!.AnchoredPosition =
        m_target.EffectMountTarget.OrNull()?.Rect() is { } mount ? mount.BoundsIn(m_space).Center : m_hole.AnchoredPosition;
}
