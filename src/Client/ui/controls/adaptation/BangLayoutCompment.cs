using Engine.UI;
using static Client.BangLayoutCompment.BangLayoutStyle;

namespace Client;

/// <summary>Moves chosen edges of its widget in from the screen's unsafe margins, again whenever the screen changes.</summary>
public partial class BangLayoutCompment : Component
{
    /// <summary>In canvas units: left, right, top, bottom.</summary>
    public Vector4 SafeAreaInsets;

    /// <summary>Whether the device has an unsafe margin.</summary>
    public bool isBang;

    private static float s_horizonoffset;
    private static bool s_horizonOffsetChanged;

    private Vector2 m_cacheCanvasSize;
    private RectTransform? m_canvasRect;
    private Orientation m_screenOrientation;
    private RectTransform? m_uistrench;
    private Vector2 m_uiStrenchPos;

    private enum Orientation
    {
        None,
        Landscape,
        Portrait,
    }

    /// <summary>A further margin at the left and right of every adapted widget.</summary>
    public static float HorizonOffset
    {
        set => (s_horizonoffset, s_horizonOffsetChanged) = (value, true);
    }

    private static Orientation ScreenOrientation => Screen.Width >= Screen.Height ? Orientation.Landscape : Orientation.Portrait;

    /// <summary>The device's margins in screen pixels.</summary>
    public static Vector4 getSafeAreaInset() => CoreUtils.getSafeAreaInset();

    public Vector2 GetCanvasSize() => (m_canvasRect ??= Canvas.Above(Object)?.RootCanvas.RectTransform)?.Size ?? Vector2.Zero;

    /// <summary>Canvas units for a screen pixel.</summary>
    public float GetCanvasScale() => m_cacheCanvasSize.X / Screen.Width;

    public void EnableBang()
    {
        m_uistrench = Object.GetInChildren<NbUIStrench>()?.Object.Rect();
        m_uiStrenchPos = m_uistrench?.AnchoredPosition ?? Vector2.Zero;
        ApplyInsets();
    }

    /// <summary>Keeps a background that covers the screen where it was.</summary>
    public void UpdateUIStrench()
    {
        if (m_uistrench.IsMissing())
            return;

        var x = InsetOf(BangLayoutStyle_Right, SafeAreaInsets.Y) - InsetOf(BangLayoutStyle_Left, SafeAreaInsets.X);
        var y = InsetOf(BangLayoutStyle_Top, SafeAreaInsets.Z) - InsetOf(BangLayoutStyle_Bottom, SafeAreaInsets.W);
        m_uistrench.AnchoredPosition = new Vector2(0, m_uiStrenchPos.Y) + new Vector2(x, y) * m_uistrench.Pivot;
    }

    protected override void OnCreate()
    {
        Log.Info($"SafeArea:{getSafeAreaInset()}");
        if (m_bang_Layout <= Preview)
            return;

        m_cacheCanvasSize = GetCanvasSize();
        SetStyle(Preview, false);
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
        m_cacheCanvasSize = GetCanvasSize();
        if (isBang && (m_cacheCanvasSize != oldSize || m_screenOrientation != ScreenOrientation || s_horizonOffsetChanged))
            ApplyInsets();
    }

    private void ApplyInsets()
    {
        SetStyle(Preview, false);
        m_screenOrientation = ScreenOrientation;
        SafeAreaInsets = getSafeAreaInset() * GetCanvasScale() + new Vector4(s_horizonoffset, s_horizonoffset, 0, 0);
        s_horizonOffsetChanged = false;
        SetStyle(Preview, true);
        UpdateUIStrench();
    }

    private float InsetOf(BangLayoutStyle style, float inset) => GetStyle((int)style) ? inset : 0;
}
