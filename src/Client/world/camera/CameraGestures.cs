using Engine.UI;

namespace Client;

/// <summary>
/// What the player's hand does to the camera: a drag keeps the ground under the pointer, a tap clicks the map, a pinch zooms.
/// </summary>
internal sealed class CameraGestures(WorldMainCamera camera)
{
    private const int TapSlop = 10;
    private const float ZoomReboundMilliseconds = 500;

    // Controls that lie over the map and let a tap through to it.
    private const string GuideMask = "BLOCK_UI_ONLY_WITH_ARROW", PassThrough = "ALLOW_MAP_CLICK";

    private readonly CameraGlide m_glide = new(camera);
    private Vector2 m_pressPoint, m_heldGround;
    private bool m_isDragging;
    private float m_pinchStartDxf;

    public bool IsTouching { get; private set; }

    public bool IsPinching { get; private set; }

    public bool IsMoving => m_isDragging || m_glide.IsGliding;

    public Vector2 TappedGround { get; private set; }

    private static Button? SelectedButton => EventDispatcher.Selected?.Get<Button>();

    public void Cancel()
    {
        (IsTouching, m_isDragging, IsPinching) = (false, false, false);
        m_glide.Stop();
    }

    public void OnTouchBegan(int x, int y)
    {
        if (camera.IsAutoMoving() || !(camera.canClick || camera.canDrag) || camera.GroundAt(new Vector2(x, y)) is not { } ground)
            return;

        Cancel();
        (IsTouching, m_pressPoint, m_heldGround) = (true, new Vector2(x, y), ground);
    }

    public void OnTouchMoved(int x, int y)
    {
        if (!camera.canDrag || IsPinching || !IsTouching)
            return;

        m_isDragging = true;
        if (camera.GroundAt(new Vector2(x, y)) is { } ground)
            m_glide.Drag(m_heldGround - ground);
    }

    public void OnTouchEnded(int x, int y)
    {
        var point = new Vector2(x, y);
        var isTap = !m_isDragging && Math.Abs(x - m_pressPoint.X) < TapSlop && Math.Abs(y - m_pressPoint.Y) < TapSlop
            && !CoreUtils.inputManager.IsTouchedUI();
        var tapped = isTap ? camera.GroundAt(point) : null;
        if (SelectedButton?.Object.Name == GuideMask)
        {
            if (tapped != null)
                camera.ClickMap(tapped.Value);
            return;
        }

        if (!IsTouching || IsPinching)
            return;

        (IsTouching, m_isDragging) = (false, false);
        m_glide.Release();
        TappedGround = tapped ?? WorldMainCamera.INVALID_VECTOR2;
        if (tapped != null && camera.canClick && SelectedButton is not { Interactable: true, Object.Name: not PassThrough })
            camera.ClickMap(tapped.Value);
    }

    public void OnTouchZoomedBegin(int x, int y) => m_pinchStartDxf = camera.getCurrentCameraDxf();

    /// <summary>The rate is the fingers' distance at the start over their present one: below 1 it zooms in.</summary>
    public void OnTouchZoomed(int x, int y, float rate)
    {
        if (LevelDetailManager.Instance == null || camera.IsAutoMoving() || !camera.canZoom || !camera.canClick)
            return;

        if (CoreUtils.uiManager.IsHasPopView())
        {
            CoreUtils.uiManager.CloseNoMaskPopView();
            return;
        }

        Cancel();
        IsPinching = true;
        camera.ZoomTo(Resisted(rate) * m_pinchStartDxf, about: new Vector2(x, y));
    }

    public void Update(float milliseconds)
    {
        IsPinching = false;

        // A press that is released over a window without having moved sends no end.
        if (IsTouching && !m_isDragging && Input.TouchCount == 0)
            IsTouching = false;

        var hasMoved = !IsTouching && !camera.IsMovingToPos() && m_glide.Update(milliseconds);
        var (floor, rest) = NearLimits();
        var dxf = camera.getCurrentCameraDxf();
        if (!hasMoved && !camera.isZoomingToDxf && dxf > 0 && dxf < rest - 0.001f && CoreUtils.inputManager.GetTouchCount() == 0)
            camera.ZoomTo(Math.Min(rest, dxf + ((rest - floor) / ZoomReboundMilliseconds * milliseconds)));
    }

    /// <summary>How near a pinch can force the camera, and to where it springs back.</summary>
    private (float Floor, float Resting) NearLimits()
    {
        var (floor, rest) = (camera.getcamraInfo_limit_min_dxf(), camera.getcamraInfo_min_dxf());
        if (camera.customMinDxf <= rest)
            return (floor, rest);

        rest = camera.customMinDxf * rest / floor;
        return (camera.customMinDxf, camera.customMaxDxf > 0 ? Math.Min(rest, camera.customMaxDxf) : rest);
    }

    /// <summary>Nearer than the resting zoom a pinch meets growing resistance, and at the floor it moves nothing.</summary>
    private float Resisted(float rate)
    {
        var (dxf, (floor, rest)) = (camera.getCurrentCameraDxf(), NearLimits());
        if (rate >= 1 || dxf >= rest || rest <= floor)
            return rate;

        var room = Math.Max(0, dxf - floor) / (rest - floor);
        return float.Lerp(m_pinchStartDxf > dxf ? dxf / m_pinchStartDxf : 1, rate, room * room);
    }
}
