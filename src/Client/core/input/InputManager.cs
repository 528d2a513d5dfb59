using Engine.UI;

namespace Client;

/// <summary>The input module: in each frame it reads the fingers and raises the touch, zoom and scene-object events.</summary>
public sealed partial class InputManager : Module, IInputManager
{
    /// <summary>The pixels, on each axis, that a touch may drift and still be a tap.</summary>
    public const int MIN_MOVE_START_DIST = 10;

    /// <summary>The catcher has had a press or release since the last update.</summary>
    public static bool IsBgActived;

    private readonly int[] Inputcountpre = new int[3];
    private bool isTouching;
    private bool isMoving;
    private int lastTouchX;
    private int lastTouchY;
    private bool isTwoTouchZooming;
    private float lastTowTouchDist;
    private float firstTwoTouchDist;
    private bool m_ignoreTouchTerrain;
    private Action<int, int>? m_OnTouchBeginAction;
    private Action<int, int>? m_OnTouchMoveAction;
    private Action<int, int>? m_OnTouchEndAction;
    private Action<int, int>? m_OnTouchZoomBeginAction;
    private Action<int, int, float>? m_OnTouchZoomedAction;

    /// <summary>The distance between a screen point and the ground coordinates of a position, as if they lay in one plane.</summary>
    public static float CalTouchPosAndTargetDis(int x, int y, Vector3 p) => Vector2.Distance(p.XZ(), new Vector2(x, y));

    public override void Init()
    {
        isTouching = isMoving = false;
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
        m_OnTouchBeginAction += begin;
        m_OnTouchMoveAction += move;
        m_OnTouchEndAction += end;
    }

    public void RemoveTouch2DEvent(Action<int, int>? begin, Action<int, int>? move, Action<int, int>? end)
    {
        m_OnTouchBeginAction -= begin;
        m_OnTouchMoveAction -= move;
        m_OnTouchEndAction -= end;
    }

    public void SetTouchZoomEvent(Action<int, int>? zoomBegin, Action<int, int, float>? zoomed) =>
        (m_OnTouchZoomBeginAction, m_OnTouchZoomedAction) = (zoomBegin, zoomed);

    public bool IsIgnoreToucheTerrain() => m_ignoreTouchTerrain;

    public void SetIgnoreTouchTerrain(bool ignore) => m_ignoreTouchTerrain = ignore;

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
        (Inputcountpre[0], Inputcountpre[1], Inputcountpre[2]) = (count, Inputcountpre[0], Inputcountpre[1]);
        if (Inputcountpre is [0, 0, 0])
            isTouching = false;

        if (count == 2)
        {
            isTouching = false;
            Pinch(Input.GetTouch(0), Input.GetTouch(1));
            return;
        }

        isTwoTouchZooming = false;
        var (x, y) = ((int)Input.PointerPosition.X, (int)Input.PointerPosition.Y);
        var onScreen = x >= 0 && x <= Screen.Width && y >= 0 && y <= Screen.Height;
        if (Input.PointerPressed)
        {
            if (onScreen && !isTouching)
                Press(x, y);
        }
        else if (Input.PointerHeld)
        {
            if (onScreen && isTouching)
                Hold(x, y);
        }
        else if (Input.PointerReleased)
        {
            Release(x, y);
        }
    }

    private void Pinch(Touch first, Touch second)
    {
        var distance = Vector2.Distance(first.Position, second.Position);
        if (!isTwoTouchZooming)
        {
            if (IsTouchedUI())
                return;

            isTwoTouchZooming = true;
            lastTowTouchDist = firstTwoTouchDist = distance;
            m_OnTouchZoomBeginAction?.Invoke(-1, -1);
            Log.Info("InputManager TouchZoomBeginAction");
            return;
        }

        var moved = first.Delta != Vector2.Zero || second.Delta != Vector2.Zero;
        if (!moved || MathF.Abs(lastTowTouchDist - distance) <= 1 || lastTowTouchDist <= 0)
            return;

        var centre = (first.Position + second.Position) / 2;
        m_OnTouchZoomedAction?.Invoke((int)centre.X, (int)centre.Y, firstTwoTouchDist / lastTowTouchDist);
        lastTowTouchDist = distance;
        Log.Info("InputManager TouchZoomedAction");
    }

    private void Press(int x, int y)
    {
        if (IsBgActived)
        {
            (lastTouchX, lastTouchY) = (x, y);
            isTouching = true;
            isMoving = false;
            m_OnTouchBeginAction?.Invoke(x, y);
        }

        CheckSceneAtPress(x, y);
    }

    private void Hold(int x, int y)
    {
        var drift = Math.Max(Math.Abs(lastTouchX - x), Math.Abs(lastTouchY - y));
        if (drift <= (isMoving ? 0 : MIN_MOVE_START_DIST))
            return;

        (lastTouchX, lastTouchY) = (x, y);
        isMoving = true;
        m_OnTouchMoveAction?.Invoke(x, y);
    }

    private void Release(int x, int y)
    {
        if (isTouching)
        {
            isTouching = false;
            IsTouchedUI();

            // A tap that ends on a window belongs to the window; a drag must end wherever it is let go.
            if (isMoving || !m_ignoreUITouched)
            {
                isMoving = false;
                m_OnTouchEndAction?.Invoke(x, y);
            }

            CheckSceneAtRelease(x, y);
        }

        m_ignoreTouchTerrain = false;
    }
}
