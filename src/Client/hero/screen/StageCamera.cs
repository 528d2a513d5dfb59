using Engine.UI;

namespace Client;

/// <summary>Slides the hero stage's camera sideways: with a swipe, aside for a window, and back to the middle.</summary>
/// <param name="camera">What is moved.</param>
/// <param name="tuning">The screen's curves and numbers.</param>
/// <param name="isGrip">Whether a drag may begin on this widget.</param>
/// <param name="swiped">Gets -1 for the hero before, 1 for the next.</param>
internal sealed class StageCamera(SceneObject camera, UIAnimationCurve? tuning, Func<SceneObject, bool> isGrip, Action<int> swiped)
{
    private const float AsideSpeed = 20;
    private const float UnitsInHalfScreen = 5.5f;
    private const float DampingShare = 0.9f;
    private const float LeastSwipe = 0.1f;

    private readonly Curve? m_cameraDamping = tuning?.GetAnimationCurveByName("CameraDamping");
    private readonly Curve? m_switchSpeed = tuning?.GetAnimationCurveByName("SwitchSpeed");
    private readonly float m_heroMinAlpha = tuning?.GetParamByName("HeroMinAlpha") ?? 0;

    /// <summary>How far a swipe must go, and from where the next hero comes. A drag is measured in screens, so this fits any.</summary>
    private readonly float m_heroShowInPos = tuning?.GetParamByName("HeroShowInPos") ?? 0;

    private float? m_moveCameraPos, m_beginTouchX;
    private float m_curCameraToCenterPos;
    private bool m_bMoveToCenter, m_bFadeAway;

    public bool IsMoving => m_moveCameraPos != null || m_bMoveToCenter;

    public bool IsSwiped => m_beginTouchX != null && Math.Abs(X) > LeastSwipe;

    public float FigureAlpha => m_bFadeAway && X != 0 ? Math.Clamp(1 - Math.Abs(X / m_heroShowInPos), m_heroMinAlpha, 1) : 1;

    private float X
    {
        get => camera.LocalPosition.X;
        set => camera.LocalPosition = camera.LocalPosition with { X = value };
    }

    public void SlideIn(bool fromRight)
    {
        X = fromRight ? -m_heroShowInPos : m_heroShowInPos;
        Centre();
        m_bFadeAway = true;
    }

    public void MoveAside(float position)
    {
        HeroProxy.CanAndroidBack = true;
        (m_moveCameraPos, m_beginTouchX, m_bMoveToCenter, m_bFadeAway) = (position, null, false, false);
    }

    public void Return()
    {
        // The pace stays that of the way from where the last hero came in, which is longer, so this one is quick.
        HeroProxy.CanAndroidBack = true;
        (m_moveCameraPos, m_bMoveToCenter) = (null, true);
    }

    public void Update()
    {
        if (IsMoving)
        {
            AllowBackKey(false);
            Move();
        }

        AllowBackKey(!IsMoving);
        if (Input.TouchCount < 2)
            FollowPointer();
    }

    private static void AllowBackKey(bool isAllowed)
    {
        if (HeroProxy.CanAndroidBack != isAllowed)
            Notify(CmdConstant.CaptainCanAndroidBack, HeroProxy.CanAndroidBack = isAllowed);
    }

    private void Centre() => (m_moveCameraPos, m_curCameraToCenterPos, m_bMoveToCenter) = (null, X, true);

    private void Move()
    {
        if (m_moveCameraPos is { } target)
        {
            m_moveCameraPos = Approach(target, AsideSpeed) ? null : target;
            return;
        }

        var done = m_curCameraToCenterPos == 0 ? 0 : Math.Clamp(1 - Math.Abs(X / m_curCameraToCenterPos), 0, 1);
        var speed = m_switchSpeed?.Evaluate(done) ?? 1;
        var damping = Math.Clamp(m_cameraDamping?.Evaluate(done) ?? 0, 0, speed);
        if (Approach(0, speed - (DampingShare * done * damping)))
            m_bMoveToCenter = m_bFadeAway = false;
    }

    /// <returns>Whether the camera is there.</returns>
    private bool Approach(float target, float speed)
    {
        var step = speed * Time.Delta;
        X = Math.Abs(target - X) <= step ? target : X + (Math.Sign(target - X) * step);
        return X == target;
    }

    private void FollowPointer()
    {
        var pointer = Input.PointerPosition;
        if (Input.PointerPressed && UIRaycast.Top(pointer).Object is { } touched && isGrip(touched))
            (m_beginTouchX, m_bMoveToCenter, m_bFadeAway) = (pointer.X, false, false);
        if (m_beginTouchX is not { } start)
            return;

        if (Input.PointerHeld)
        {
            X = (start - pointer.X) / (Screen.Width / 2) * UnitsInHalfScreen;
            return;
        }

        m_beginTouchX = null;
        Centre();
        if (Math.Abs(X) > m_heroShowInPos)
            swiped(Math.Sign(X));
    }
}
