using Engine.UI;

namespace Client;

/// <summary>The input module: in each frame it reads the fingers and raises the touch, zoom and scene-object events.</summary>
public sealed class InputManager : Module, IInputManager
{
    /// <summary>The pixels, on each axis, that a touch may drift and still be a tap.</summary>
    public const int MIN_MOVE_START_DIST = 10;

    /// <summary>The catcher has had a press or release since the last update.</summary>
    public static bool IsBgActived;

    private readonly int[] m_inputcountpre = new int[3];
    private readonly PointerOverUI m_ui = new();
    private readonly SceneTouches m_scene;
    private bool m_isTouching;
    private bool m_isMoving;
    private int m_lastTouchX;
    private int m_lastTouchY;
    private bool m_isTwoTouchZooming;
    private float m_lastTowTouchDist;
    private float m_firstTwoTouchDist;
    private bool m_ignoreTouchTerrain;
    private Action<int, int>? m_onTouchBeginAction;
    private Action<int, int>? m_onTouchMoveAction;
    private Action<int, int>? m_onTouchEndAction;
    private Action<int, int>? m_onTouchZoomBeginAction;
    private Action<int, int, float>? m_onTouchZoomedAction;

    public InputManager() => m_scene = new SceneTouches(m_ui);

    /// <summary>The distance between a screen point and the ground coordinates of a position, as if they lay in one plane.</summary>
    public static float CalTouchPosAndTargetDis(int x, int y, Vector3 p) => Vector2.Distance(p.XZ(), new Vector2(x, y));

    public override void Init()
    {
        m_isTouching = m_isMoving = false;
        EnsureCatcher();
        OnInitialized();
    }

    public override void Update()
    {
        try
        {
            ReadFingers(Input.TouchCount);
        }
        finally
        {
            // Also after a subscriber's error, or the next press on a window would pass for one on the background.
            IsBgActived = false;
        }
    }

    public int GetTouchCount() => Input.FingerCount;

    public void AddTouch2DEvent(Action<int, int>? begin, Action<int, int>? move, Action<int, int>? end)
    {
        m_onTouchBeginAction += begin;
        m_onTouchMoveAction += move;
        m_onTouchEndAction += end;
    }

    public void RemoveTouch2DEvent(Action<int, int>? begin, Action<int, int>? move, Action<int, int>? end)
    {
        m_onTouchBeginAction -= begin;
        m_onTouchMoveAction -= move;
        m_onTouchEndAction -= end;
    }

    public void SetTouchZoomEvent(Action<int, int>? zoomBegin, Action<int, int, float>? zoomed) =>
        (m_onTouchZoomBeginAction, m_onTouchZoomedAction) = (zoomBegin, zoomed);

    public bool IsIgnoreToucheTerrain() => m_ignoreTouchTerrain;

    public void SetIgnoreTouchTerrain(bool ignore) => m_ignoreTouchTerrain = ignore;

    public bool IsTouchedUI() => m_ui.Test();

    public bool IsOverWidget() => m_ui.IsOverWidget();

    public bool IsTouchUIGiven(IEnumerable<SceneObject?> objects) => m_ui.IsOver(objects);

    public void SetIgnoreUITouchPanels(string[] panelNames) => m_ui.Ignore(panelNames);

    public void SetTouch3DEvent(
        SceneTouchHandler? began, SceneTouchHandler? check, SceneTouchHandler? ended, SceneTouchHandler? releaseOutside) =>
        m_scene.Listen(began, check, ended, releaseOutside);

    public List<RayHit> RayCashHit3D(int x, int y, out int index) => SceneTouches.HitsAt(x, y, out index);

    private static void EnsureCatcher()
    {
        // A catcher in the part of the start scene that is still hidden has not named itself the instance yet.
        if (Scene.FindComponent<InputHandler>() != null)
            return;

        Log.Warning("The scene has no \"InputBg\". One was made; it should be placed under the UI root, behind all windows.");
        var canvas = Canvas.CreateOnScreen("InputCanvas");
        canvas.SortingOrder = short.MinValue;
        canvas.Camera!.Order = short.MinValue;
        var catcher = new SceneObject("InputBg", canvas.Object);
        catcher.Add<RectTransform>().Stretch();
        catcher.Add<TouchArea>();
        catcher.Add<InputHandler>();
    }

    private void ReadFingers(int count)
    {
        (m_inputcountpre[0], m_inputcountpre[1], m_inputcountpre[2]) = (count, m_inputcountpre[0], m_inputcountpre[1]);
        if (m_inputcountpre is [0, 0, 0])
            m_isTouching = false;

        if (count == 2)
        {
            m_isTouching = false;
            Pinch(Input.GetTouch(0), Input.GetTouch(1));
            return;
        }

        m_isTwoTouchZooming = false;
        var (x, y) = ((int)Input.PointerPosition.X, (int)Input.PointerPosition.Y);
        var onScreen = x >= 0 && x <= Screen.Width && y >= 0 && y <= Screen.Height;
        if (Input.PointerPressed)
        {
            if (onScreen && !m_isTouching)
                Press(x, y);
        }
        else if (Input.PointerHeld)
        {
            if (onScreen && m_isTouching)
                Hold(x, y);
        }
        else if (Input.PointerReleased)
        {
            // Whoever slips off the edge means the last place that he could see.
            if (!onScreen)
                (x, y) = (m_lastTouchX, m_lastTouchY);
            Release(x, y);
        }
    }

    private void Pinch(Touch first, Touch second)
    {
        var distance = Vector2.Distance(first.Position, second.Position);
        if (!m_isTwoTouchZooming)
        {
            if (IsTouchedUI())
                return;

            m_isTwoTouchZooming = true;
            m_lastTowTouchDist = m_firstTwoTouchDist = distance;
            m_onTouchZoomBeginAction?.Invoke(-1, -1);
            Log.Info("InputManager TouchZoomBeginAction");
            return;
        }

        var moved = first.Delta != Vector2.Zero || second.Delta != Vector2.Zero;
        if (!moved || MathF.Abs(m_lastTowTouchDist - distance) <= 1 || m_lastTowTouchDist <= 0)
            return;

        var centre = (first.Position + second.Position) / 2;
        m_onTouchZoomedAction?.Invoke((int)centre.X, (int)centre.Y, m_firstTwoTouchDist / m_lastTowTouchDist);
        m_lastTowTouchDist = distance;
        Log.Info("InputManager TouchZoomedAction");
    }

    private void Press(int x, int y)
    {
        if (IsBgActived)
        {
            (m_lastTouchX, m_lastTouchY) = (x, y);
            m_isTouching = true;
            m_isMoving = false;
            m_onTouchBeginAction?.Invoke(x, y);
        }

        m_scene.OnPress(x, y);
    }

    private void Hold(int x, int y)
    {
        var drift = Math.Max(Math.Abs(m_lastTouchX - x), Math.Abs(m_lastTouchY - y));
        if (drift <= (m_isMoving ? 0 : MIN_MOVE_START_DIST))
            return;

        (m_lastTouchX, m_lastTouchY) = (x, y);
        m_isMoving = true;
        m_onTouchMoveAction?.Invoke(x, y);
    }

    private void Release(int x, int y)
    {
        if (m_isTouching)
        {
            m_isTouching = false;
            IsTouchedUI();

            // A tap that ends on a window belongs to the window; a drag must end wherever it is let go.
            if (m_isMoving || !m_ui.IsOverContent)
            {
                m_isMoving = false;
                m_onTouchEndAction?.Invoke(x, y);
            }

            m_scene.OnRelease(x, y);
        }

        m_ignoreTouchTerrain = false;
    }
}
