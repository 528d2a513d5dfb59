/*
 * Keeps a widget clear of the screen's unsafe margins by shifting its chosen edges. OnCreate reads
 * the device's insets and, if there are some, EnableBang makes the first adaptation through
 * ApplyInsets. OnUpdate then watches the canvas size and the orientation and calls ApplyInsets
 * again when they change. ApplyInsets takes the old shift back, works out new insets and applies
 * them by switching the preview bit off and on, which runs UpdateBangLayout for each chosen style.
 * SafeAreaInsets must therefore not change while the preview bit is on, or the shift could not be
 * undone exactly.
 */
using Engine.UI;
using static Client.BangLayoutCompment.BangLayoutStyle;

namespace Client;

/// <summary>Moves chosen edges of its widget in from the screen's unsafe margins, again whenever the screen changes.</summary>
public class BangLayoutCompment : Component
{
    private const int Preview = (int)BangLayoutStyle.BangLayoutStyle_Preview;
    private const int LastStyle = (int)BangLayoutStyle.BangLayoutStyle_RightImage;
    private const float LeastInset = 0.0001f;

    /// <summary>In canvas units: left, right, top, bottom.</summary>
    public Vector4 SafeAreaInsets;

    /// <summary>Whether the device has an unsafe margin.</summary>
    public bool isBang;

    /// <summary>The template of the panel whose children "Left" and "Right" fill the freed strips.</summary>
    public SceneObject? marginTemplate;

    public RectTransform? marginPanel;

    /// <summary>
    /// Added to the left and right insets after they are scaled, so it counts in canvas units.
    /// </summary>
    private static float s_horizonoffset;
    private static bool s_horizonOffsetChanged;

    /// <summary>
    /// The size seen last. It serves both to notice a change and to work out the scale, so it must
    /// be fresh before ApplyInsets runs.
    /// </summary>
    private Vector2 m_cacheCanvasSize;
    private RectTransform? m_canvasRect;
    private Orientation m_screenOrientation;
    private RectTransform? m_uistrench;
    /// <summary>
    /// Where the background stood before adaptation. UpdateUIStrench starts from it each time, so
    /// repeated calls do not add up.
    /// </summary>
    private Vector2 m_uiStrenchPos;

    private RectTransform? m_gui;
    private RectTransform? m_marginLeft;
    private RectTransform? m_marginRight;

    [Copied]
    private int m_bang_Layout;

    private enum Orientation
    {
        /// <summary>
        /// The field's starting value. It lasts until ApplyInsets first runs, and OnUpdate does
        /// nothing until then.
        /// </summary>
        None,
        Landscape,
        Portrait,
    }

    [Flags]
    public enum BangLayoutStyle
    {
        BangLayoutStyle_None = 0,

        [BangLayoutStyleEditor(typeof(RectTransform), "开启预览")]
        BangLayoutStyle_Preview = 1,

        [BangLayoutStyleEditor(typeof(RectTransform), "上")]
        BangLayoutStyle_Top = 2,

        [BangLayoutStyleEditor(typeof(RectTransform), "下")]
        BangLayoutStyle_Bottom = 4,

        [BangLayoutStyleEditor(typeof(RectTransform), "左")]
        BangLayoutStyle_Left = 8,

        [BangLayoutStyleEditor(typeof(RectTransform), "右")]
        BangLayoutStyle_Right = 16,

        [BangLayoutStyleEditor(typeof(RectTransform), "左图片")]
        BangLayoutStyle_LeftImage = 32,

        [BangLayoutStyleEditor(typeof(RectTransform), "右图片")]
        BangLayoutStyle_RightImage = 64,
    }

    /// <summary>A further margin at the left and right of every adapted widget.</summary>
    public static float HorizonOffset
    {
        set => (s_horizonoffset, s_horizonOffsetChanged) = (value, true);
    }

    /// <summary>The chosen styles; the preview bit tells whether they are applied.</summary>
    public int BangLayout
    {
        get => m_bang_Layout;
        set
        {
            var old = m_bang_Layout;
            m_bang_Layout = value;
            OnBangLayoutPropertyChanged(old, value);
        }
    }

    /// <summary>
    /// A square screen counts as landscape.
    /// </summary>
    private static Orientation ScreenOrientation => Screen.Width >= Screen.Height ? Orientation.Landscape : Orientation.Portrait;

    /// <summary>The device's margins in screen pixels.</summary>
    public static Vector4 getSafeAreaInset() => CoreUtils.getSafeAreaInset();

    /// <summary>
    /// Zero without a canvas above the widget, which also makes the scale zero. A canvas once found
    /// is kept, otherwise the next call searches again.
    /// </summary>
    public Vector2 GetCanvasSize() => (m_canvasRect ??= Canvas.Above(Object)?.RootCanvas.RectTransform)?.Size ?? Vector2.Zero;

    /// <summary>Canvas units for a screen pixel.</summary>
    public float GetCanvasScale() => m_cacheCanvasSize.X / Screen.Width;

    public void EnableBang()
    {
        // The position must be read before ApplyInsets moves the background. A second call would
        // take the moved position for the starting one.
        m_uistrench = Object.GetInChildren<NbUIStrench>()?.Object.Rect();
        m_uiStrenchPos = m_uistrench?.AnchoredPosition ?? Vector2.Zero;
        ApplyInsets();
    }

    /// <summary>Keeps a background that covers the screen where it was.</summary>
    public void UpdateUIStrench()
    {
        if (m_uistrench.IsMissing())
            return;

        // Only edges whose style is chosen count. With 40 at the left, 0 at the right and a pivot
        // of 0.5, X becomes -20, which makes up for the widget's centre having moved 20 to the
        // right.
        var x = InsetOf(BangLayoutStyle_Right, SafeAreaInsets.Y) - InsetOf(BangLayoutStyle_Left, SafeAreaInsets.X);
        var y = InsetOf(BangLayoutStyle_Top, SafeAreaInsets.Z) - InsetOf(BangLayoutStyle_Bottom, SafeAreaInsets.W);
        m_uistrench.AnchoredPosition = new Vector2(0, m_uiStrenchPos.Y) + new Vector2(x, y) * m_uistrench.Pivot;
    }

    public void SetStyle(int style, bool bEnable)
    {
        if (GetStyle(style) == bEnable)
            return;

        if (style == Preview || GetStyle(Preview))
            UpdateBangLayout(style);
        // Stored last, because UpdateBangLayout tells the direction from the old bits.
        BangLayout = bEnable ? m_bang_Layout | style : m_bang_Layout & ~style;
    }

    public bool GetStyle(int style) => (m_bang_Layout & style) != 0;

    public virtual void OnBangLayoutPropertyChanged(int oldValue, int newValue)
    {
    }

    /// <summary>Makes the change that the coming switch of a bit calls for. False if there is nothing to move.</summary>
    public virtual bool UpdateBangLayout(int style)
    {
        if ((m_gui ??= Object.Rect()) is not { } rect)
            return false;

        // When the preview is going on, its bit is still off and a chosen style's bit is on, so
        // the edges move in. When it is going off, both are on and the insets are negated, which
        // takes the same shift back.
        var isInward = GetStyle(Preview) != GetStyle(style);
        var move = isInward ? SafeAreaInsets : -SafeAreaInsets;
        switch ((BangLayoutStyle)style)
        {
            case BangLayoutStyle.BangLayoutStyle_Preview:
                ApplyChosenStyles();
                return false;
            case BangLayoutStyle.BangLayoutStyle_Top when SafeAreaInsets.Z >= LeastInset:
                rect.OffsetMax -= new Vector2(0, move.Z);
                return true;
            case BangLayoutStyle.BangLayoutStyle_Bottom when SafeAreaInsets.W >= LeastInset:
                rect.OffsetMin += new Vector2(0, move.W);
                marginPanel?.OffsetMin -= new Vector2(0, move.W);
                return true;
            case BangLayoutStyle.BangLayoutStyle_Left when SafeAreaInsets.X >= LeastInset:
                rect.OffsetMin += new Vector2(move.X, 0);
                return true;
            case BangLayoutStyle.BangLayoutStyle_Right when SafeAreaInsets.Y >= LeastInset:
                rect.OffsetMax -= new Vector2(move.Y, 0);
                return true;
            case BangLayoutStyle.BangLayoutStyle_LeftImage when SafeAreaInsets.X >= LeastInset && m_marginLeft != null:
                m_marginLeft.Width = isInward ? SafeAreaInsets.X : 0;
                return true;
            case BangLayoutStyle.BangLayoutStyle_RightImage when SafeAreaInsets.Y >= LeastInset && m_marginRight != null:
                m_marginRight.Width = isInward ? SafeAreaInsets.Y : 0;
                return true;
            default:
                return false;
        }
    }

    protected override void OnCreate()
    {
        Log.Info($"SafeArea:{getSafeAreaInset()}");
        // A value of 0 or 1 means that no edge is chosen. Returning here leaves the orientation at
        // None, which keeps OnUpdate idle as well.
        if (m_bang_Layout <= Preview)
            return;

        m_cacheCanvasSize = GetCanvasSize();
        // A template may have been left with its styles applied. They are taken back while
        // SafeAreaInsets still holds the value from before, ahead of the next assignment.
        SetStyle(Preview, false);
        // Still in pixels, which is enough to tell whether there is a margin. ApplyInsets replaces
        // it with canvas units.
        SafeAreaInsets = getSafeAreaInset();
        isBang = SafeAreaInsets != Vector4.Zero;
        if (isBang)
            EnableBang();
    }

    protected override void OnUpdate()
    {
        if (m_screenOrientation == Orientation.None)
            return;

        var oldSize = m_cacheCanvasSize;
        // Refreshed before the check, since GetCanvasScale reads it when ApplyInsets runs.
        m_cacheCanvasSize = GetCanvasSize();
        if (isBang && (m_cacheCanvasSize != oldSize || m_screenOrientation != ScreenOrientation || s_horizonOffsetChanged))
            ApplyInsets();
    }

    private void ApplyInsets()
    {
        // Uses the old insets, so it must come before they are replaced: an edge moved in by 40
        // returns to 0 and then goes in by 60. Without this step the later switch would find the
        // bit already set and move nothing.
        SetStyle(Preview, false);
        m_screenOrientation = ScreenOrientation;
        // A left margin of 88 pixels at a scale of 0.5 with an offset of 10 gives 54. Top and
        // bottom get no offset.
        SafeAreaInsets = getSafeAreaInset() * GetCanvasScale() + new Vector4(s_horizonoffset, s_horizonoffset, 0, 0);
        s_horizonOffsetChanged = false;
        SetStyle(Preview, true);
        // Comes last because it needs the new insets.
        UpdateUIStrench();
    }

    private float InsetOf(BangLayoutStyle style, float inset) => GetStyle((int)style) ? inset : 0;

    private void ApplyChosenStyles()
    {
        // Dropping the panel first clears both strips, so the image styles in the loop have
        // nothing left to shrink.
        if (GetStyle(Preview))
            DropMarginPanel();
        else
            TakeMarginPanel();

        // Begins after the preview bit, which would otherwise lead back here.
        for (var style = Preview << 1; style <= LastStyle; style <<= 1)
        {
            if (GetStyle(style))
                UpdateBangLayout(style);
        }
    }

    private void TakeMarginPanel()
    {
        marginPanel ??= marginTemplate?.Copy(Object).Rect();
        marginPanel?.Object.Name = "BangMargin";
        // A panel without one of these children leaves that strip null, and UpdateBangLayout then
        // skips its image style.
        m_marginLeft = marginPanel?.Object.Find("Left")?.Rect();
        m_marginRight = marginPanel?.Object.Find("Right")?.Rect();
    }

    private void DropMarginPanel()
    {
        if (marginTemplate != null)
            marginPanel?.Object.DestroyNow();
        else
            marginPanel?.Object.SetActive(true);
        // Cleared so that the next TakeMarginPanel makes a fresh copy from the template instead of
        // using the destroyed one.
        marginPanel = m_marginLeft = m_marginRight = null;
    }
}
