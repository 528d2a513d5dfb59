/*
 * Moves the chosen edges of a widget in by the safe-area insets and back out again, and manages
 * the panel that fills the freed strips. SetStyle has UpdateBangLayout move the widget and only
 * then stores the new bit. A switch of the preview bit goes on to ApplyChosenStyles, which takes
 * or drops the panel and calls UpdateBangLayout for each chosen style. Edges are shifted by adding
 * and subtracting, so a shift must be undone with the same insets that made it.
 */
using Engine.UI;

namespace Client;

public partial class BangLayoutCompment
{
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

    /// <summary>The template of the panel whose children "Left" and "Right" fill the freed strips.</summary>
    public SceneObject? marginTemplate;

    public RectTransform? marginPanel;

    private const int Preview = (int)BangLayoutStyle.BangLayoutStyle_Preview;
    private const int LastStyle = (int)BangLayoutStyle.BangLayoutStyle_RightImage;
    /// <summary>
    /// A smaller inset counts as none: the guards below fail and UpdateBangLayout returns false.
    /// </summary>
    private const float LeastInset = 0.0001f;

    private RectTransform? m_gui;
    private RectTransform? m_marginLeft;
    private RectTransform? m_marginRight;

    [Copied]
    private int m_bang_Layout;

    /// <summary>The chosen styles; the preview bit tells whether they are applied.</summary>
    public int BangLayout
    {
        get => m_bang_Layout;
        set
        {
            var old = m_bang_Layout;
            // Assigning only stores the bits and calls the hook; SetStyle is what moves the widget
            // too.
            m_bang_Layout = value;
            OnBangLayoutPropertyChanged(old, value);
        }
    }

    public void SetStyle(int style, bool bEnable)
    {
        if (GetStyle(style) == bEnable)
            return;

        // While the preview bit is off, another style's bit is only noted, and it takes effect
        // when the preview goes on.
        if (style == Preview || GetStyle(Preview))
            UpdateBangLayout(style);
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

        // Both bits still have their old values here. Preview on and Left off means that Left is
        // being switched on, so the edge goes in; both on means that one of them is being switched
        // off, so it goes out.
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
                // Moves against the widget, so a panel stretched over it keeps its lower edge in
                // place.
                marginPanel?.OffsetMin -= new Vector2(0, move.W);
                return true;
            case BangLayoutStyle.BangLayoutStyle_Left when SafeAreaInsets.X >= LeastInset:
                rect.OffsetMin += new Vector2(move.X, 0);
                return true;
            case BangLayoutStyle.BangLayoutStyle_Right when SafeAreaInsets.Y >= LeastInset:
                rect.OffsetMax -= new Vector2(move.Y, 0);
                return true;
            case BangLayoutStyle.BangLayoutStyle_LeftImage when SafeAreaInsets.X >= LeastInset && m_marginLeft != null:
                // The strip's width is set outright, not shifted, so repeating this does no harm.
                m_marginLeft.Width = isInward ? SafeAreaInsets.X : 0;
                return true;
            case BangLayoutStyle.BangLayoutStyle_RightImage when SafeAreaInsets.Y >= LeastInset && m_marginRight != null:
                m_marginRight.Width = isInward ? SafeAreaInsets.Y : 0;
                return true;
            default:
                return false;
        }
    }

    private void ApplyChosenStyles()
    {
        // The bit is still the old one, so a set bit means that the styles are being taken back.
        // The panel must be there before the loop, or the image styles would find no strips to
        // widen.
        if (GetStyle(Preview))
            DropMarginPanel();
        else
            TakeMarginPanel();

        for (var style = Preview << 1; style <= LastStyle; style <<= 1)
        {
            if (GetStyle(style))
                UpdateBangLayout(style);
        }
    }

    private void TakeMarginPanel()
    {
        // A panel that is already assigned is used as it is; the template is copied only when
        // there is none.
        marginPanel ??= marginTemplate?.Copy(Object).Rect();
        marginPanel?.Object.Name = "BangMargin";
        m_marginLeft = marginPanel?.Object.Find("Left")?.Rect();
        m_marginRight = marginPanel?.Object.Find("Right")?.Rect();
    }

    private void DropMarginPanel()
    {
        // A panel copied from the template is destroyed, while one without a template stays in the
        // scene, active, and is only let go.
        if (marginTemplate != null)
            marginPanel?.Object.DestroyNow();
        else
            marginPanel?.Object.SetActive(true);
        marginPanel = m_marginLeft = m_marginRight = null;
    }
}
