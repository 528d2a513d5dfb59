using Engine.UI;

namespace Client;

/// <summary>Pans the talent trees with one finger and zooms them with two. They always reach the screen's far edge.</summary>
/// <param name="panel">Is scaled; its parent fills the screen.</param>
/// <param name="content">Is moved inside the panel.</param>
/// <param name="moved">Runs at each step of a gesture.</param>
internal sealed class TalentGestures(RectTransform panel, RectTransform content, Action moved)
{
    private const float MaxScale = 1.2f;

    /// <summary>The least that is left beside the trees at first, for the hero and his points.</summary>
    private const float LeastMargin = 372;

    /// <summary>Pixels.</summary>
    private const float LeastMove = 10;

    private Vector2? m_touchPos;
    private Vector2 m_originPos;
    private float m_firstTwoTouchDist, m_lastTwoTouchDist, m_firstScale;

    public bool IsAllowed { get; set; } = true;

    /// <summary>The finger that is down has dragged the trees.</summary>
    public bool IsMoving { get; private set; }

    /// <summary>The player has zoomed out as far as it goes.</summary>
    public bool IsSmallest { get; private set; }

    /// <summary>How many times larger than at their smallest the trees are.</summary>
    public float Nearness => Scale / MinScale;

    /// <summary>The hero stands on the right, and the trees reach the left edge.</summary>
    private static bool IsMirrored => LanguageUtils.IsArabic();

    private RectTransform Canvas => panel.ParentRect!;

    private float MinScale => Math.Min(Canvas.Height / panel.Height, (Canvas.Width - LeastMargin) / panel.Width);

    /// <summary>What is left beside the panel at its smallest; the hero stands there.</summary>
    private float Margin => Canvas.Width - (panel.Width * MinScale);

    private float Scale
    {
        get => panel.Object.LocalScale.X;
        set => panel.Object.LocalScale = new Vector3(value);
    }

    /// <summary>All trees at once.</summary>
    public void ShowWhole()
    {
        (Scale, panel.Pivot) = (MinScale, new Vector2(0.5f));
        (panel.AnchoredPosition, content.AnchoredPosition) = (new Vector2(IsMirrored ? -Margin / 2 : Margin / 2, 0), Vector2.Zero);
    }

    public void Update()
    {
        if (!IsAllowed || Input.TouchCount != 2)
            m_firstTwoTouchDist = 0;
        if (!IsAllowed || !Input.PointerHeld)
            (m_touchPos, IsMoving) = (null, false);

        if (IsAllowed && Input.TouchCount == 2)
            Pinch(Input.GetTouch(0), Input.GetTouch(1));
        else if (IsAllowed && Input.PointerHeld && Screen.SafeArea.Contains(Input.PointerPosition))
            Drag(Input.PointerPosition);
    }

    private void Drag(Vector2 pointer)
    {
        if (Input.PointerPressed)
            (m_touchPos, m_originPos) = (pointer, content.AnchoredPosition);
        if (pointer - m_touchPos is not { } way || !(IsMoving || Math.Max(Math.Abs(way.X), Math.Abs(way.Y)) > LeastMove))
            return;

        IsMoving = true;
        content.AnchoredPosition = m_originPos + (way * Canvas.Size / Screen.Size / Scale);
        KeepContentOnScreen();
        moved();
    }

    /// <summary>A step is zoomed by the distance of the step before.</summary>
    private void Pinch(Touch first, Touch second)
    {
        var distance = Vector2.Distance(first.Position, second.Position);
        if (m_firstTwoTouchDist == 0)
        {
            (m_firstTwoTouchDist, m_lastTwoTouchDist, m_firstScale) = (distance, distance, Scale);
            PivotAt((first.Position + second.Position) / 2);
        }
        else if (Math.Abs(distance - m_lastTwoTouchDist) > LeastMove)
        {
            Zoom(m_lastTwoTouchDist / m_firstTwoTouchDist);
            m_lastTwoTouchDist = distance;
        }
    }

    private void PivotAt(Vector2 screenPoint)
    {
        var local = Vector2.Zero;
        panel.ScreenToLocal(screenPoint, CoreUtils.uiManager.GetUICamera(), ref local);
        var (before, place) = (panel.Pivot, panel.AnchoredPosition);
        panel.Pivot = Vector2.Clamp(before + (local / panel.Size), Vector2.Zero, Vector2.One);
        panel.AnchoredPosition = place + ((panel.Pivot - before) * panel.Size * Scale);
    }

    private void Zoom(float factor)
    {
        Scale = Math.Max(MinScale, Math.Min(m_firstScale * factor, MaxScale));
        panel.AnchoredPosition += WayToCover(panel, IsMirrored ? Canvas.Rect.Max.X - Margin : Canvas.Rect.Min.X + Margin);
        KeepContentOnScreen();
        IsSmallest = factor < 1 && Scale <= MinScale;
        if (IsSmallest)
            ShowWhole();
        moved();
    }

    private void KeepContentOnScreen()
    {
        var (bounds, screen) = (panel.BoundsIn(Canvas), Canvas.Rect);
        var near = IsMirrored ? Math.Min(bounds.Max.X, screen.Max.X) : Math.Max(bounds.Min.X, screen.Min.X);
        content.AnchoredPosition += WayToCover(content, near) / Scale;
    }

    /// <summary>How far a rectangle must move to cover the screen from this x to its far edge.</summary>
    private Vector2 WayToCover(RectTransform rect, float near)
    {
        var (bounds, screen) = (rect.BoundsIn(Canvas), Canvas.Rect);
        var (left, right) = IsMirrored ? (screen.Min.X, near) : (near, screen.Max.X);
        return new Vector2(
            WayToCover(bounds.Min.X, bounds.Max.X, left, right),
            WayToCover(bounds.Min.Y, bounds.Max.Y, screen.Min.Y, screen.Max.Y));
    }

    /// <summary>On one axis. What is too short comes to the middle.</summary>
    private static float WayToCover(float start, float end, float from, float to)
    {
        if (end - start < to - from)
            return (from + to - start - end) / 2;
        return start > from ? from - start : Math.Max(0, to - end);
    }
}
