/*
 * Flips a widget between its left-to-right and right-to-left forms by applying the styles whose
 * bits are set in one integer. When the form does not suit the language, OnCreate has SetStyle
 * switch the preview bit, which leads through UpdateArabLayout to ApplyChosenStyles and back to
 * UpdateArabLayout once for each chosen style. A second application undoes the first, so the
 * preview bit must stay in step with the widget's real form. SetStyle and ForceUpdateLayout change
 * the widget and then record the bit, whereas ArabLayout and Mirror only store bits.
 */
using Engine.UI;

namespace Client;

/// <summary>
/// Mirrors its widget for right-to-left reading. Every style is its own inverse, and the preview bit tells whether the widget stands
/// in its left-to-right form. Templates are written in that form and say <c>mirror="PosX TextAlignX"</c>.
/// </summary>
public class ArabLayoutCompment : Component
{
    [Flags]
    public enum ArabLayoutStyle
    {
        ArabLayoutStyle_None = 0,

        [ArabLayoutStyleEditor(typeof(Canvas), "开启预览")]
        ArabLayoutStyle_Preview = 1,

        [ArabLayoutStyleEditor(typeof(RectTransform), "位置左右对调")]
        ArabLayoutStyle_PosX = 2,

        [ArabLayoutStyleEditor(typeof(Text), "文本左右对齐")]
        ArabLayoutStyle_TextAlignX = 8,

        [ArabLayoutStyleEditor(typeof(Image), "图片左右翻转")]
        ArabLayoutStyle_ImageFlipX = 16,

        [ArabLayoutStyleEditor(typeof(Slider), "进度条左右翻转")]
        ArabLayoutStyle_LoadingBarFlipX = 32,

        [ArabLayoutStyleEditor(typeof(RectTransform), "左右镜像")]
        ArabLayoutStyle_NodeFlipX = 64,

        [ArabLayoutStyleEditor(typeof(RectTransform), "节点旋转翻转")]
        ArabLayoutStyle_RotateFlip = 128,

        [ArabLayoutStyleEditor(typeof(ListView), "滑动列表左右翻转")]
        ArabLayoutStyle_ListViewFlipX = 256,

        [ArabLayoutStyleEditor(typeof(GridLayoutGroup), "起始位置翻转")]
        ArabLayoutStyle_GridLayoutGroupFlipX = 512,

        [ArabLayoutStyleEditor(typeof(LayoutGroup), "方向翻转")]
        ArabLayoutStyle_LayoutGroupFlipX = 1024,
    }

    private const int Preview = (int)ArabLayoutStyle.ArabLayoutStyle_Preview;
    /// <summary>
    /// Upper end of the loop in ApplyChosenStyles. A style with a higher bit is not reached unless
    /// this moves up with it.
    /// </summary>
    private const int LastStyle = (int)ArabLayoutStyle.ArabLayoutStyle_LayoutGroupFlipX;

    private RectTransform? m_gui;

    [Copied]
    private int m_arab_Layout;

    /// <summary>
    /// Setting this stores the bits and calls the hook but mirrors nothing. If the preview bit is
    /// changed here alone, it no longer matches the widget's form, and the next switch mirrors the
    /// wrong way.
    /// </summary>
    public int ArabLayout
    {
        get => m_arab_Layout;
        set
        {
            var old = m_arab_Layout;
            m_arab_Layout = value;
            OnArabLayoutPropertyChanged(old, value);
        }
    }

    /// <summary>For templates: chooses the styles of a widget that stands in its left-to-right form.</summary>
    public MirrorStyles Mirror
    {
        get;
        set
        {
            // Replaces all earlier bits without running a style or the hook. The cast needs
            // MirrorStyles to use the same bit values as ArabLayoutStyle: PosX and TextAlignX, 2
            // and 8, make 10, and the preview bit makes it 11.
            field = value;
            m_arab_Layout = (int)value | Preview;
        }
    }

    public void SetStyle(int style, bool bEnable)
    {
        // Without this check a repeated call would apply the style a second time and so undo it.
        if (GetStyle(style) == bEnable)
            return;

        if ((style == Preview && bEnable) != GetStyle(Preview))
            UpdateArabLayout(style);
        SetBit(style, bEnable);
    }

    /// <summary>
    /// For a mask of several bits this is true as soon as one of them is set, and for zero it is
    /// false.
    /// </summary>
    public bool GetStyle(int style) => (m_arab_Layout & style) != 0;

    /// <summary>Applies the style once more, whatever its bit says.</summary>
    public void ForceUpdateLayout(int style, bool bEnable)
    {
        // The flip happens whether bEnable is true or false; bEnable only decides which bit value
        // is recorded.
        UpdateArabLayout(style);
        SetBit(style, bEnable);
    }

    /// <summary>
    /// Runs after the new value is stored, and after ForceUpdateLayout possibly with two equal
    /// values.
    /// </summary>
    public virtual void OnArabLayoutPropertyChanged(int oldValue, int newValue)
    {
    }

    /// <summary>Applies one style once; the preview style stands for all chosen ones.</summary>
    /// <returns>Whether the widget has the component that the style works on.</returns>
    public virtual bool UpdateArabLayout(int style)
    {
        // Looked up here too, so that a call before OnCreate works. Without a rectangle nothing is
        // changed.
        if ((m_gui ??= Object.Rect()) is not { } rect)
            return false;

        switch ((ArabLayoutStyle)style)
        {
            case ArabLayoutStyle.ArabLayoutStyle_Preview:
                ApplyChosenStyles();
                return false;
            case ArabLayoutStyle.ArabLayoutStyle_PosX:
                rect.Mirror();
                return true;
            case ArabLayoutStyle.ArabLayoutStyle_TextAlignX when Get<Text>() is { } label:
                label.Alignment = label.Alignment.Mirrored();
                return true;
            // An image flip needs an Image and otherwise ends in the default case, while a node
            // flip always runs. Both negate the X scale, so a widget with both styles is flipped
            // twice and looks unchanged.
            case ArabLayoutStyle.ArabLayoutStyle_ImageFlipX when Get<Image>() != null:
            case ArabLayoutStyle.ArabLayoutStyle_NodeFlipX:
                Object.LocalScale *= new Vector3(-1, 1, 1);
                return true;
            case ArabLayoutStyle.ArabLayoutStyle_LoadingBarFlipX when Get<Slider>() is { } slider:
                slider.Direction = Mirrored(slider.Direction);
                return true;
            case ArabLayoutStyle.ArabLayoutStyle_RotateFlip:
                // Only the turn about the Z axis changes sign: 30 degrees becomes -30.
                Object.LocalAngles *= new Vector3(1, 1, -1);
                return true;
            case ArabLayoutStyle.ArabLayoutStyle_ListViewFlipX when Get<ListView>() is { } list:
                list.SetLayoutType((int)Mirrored(list.layoutType));
                return true;
            case ArabLayoutStyle.ArabLayoutStyle_GridLayoutGroupFlipX when Get<GridLayoutGroup>() is { } grid:
                grid.StartCorner = Mirrored(grid.StartCorner);
                grid.ChildAlignment = grid.ChildAlignment.Mirrored();
                return true;
            case ArabLayoutStyle.ArabLayoutStyle_LayoutGroupFlipX when Get<LayoutGroup>() is { } group:
                group.ChildAlignment = group.ChildAlignment.Mirrored();
                return true;
            default:
                return false;
        }
    }

    /// <summary>Mirrors the rectangle's anchors and pivot, and gives its mirrored position without setting it.</summary>
    public Vector2 CalculateArabLayoutStyle_PosX(RectTransform rect)
    {
        // Mirror overwrites the position, so it is saved first and restored after the result is
        // read. The anchors and pivot stay mirrored, which leaves it to the caller to place the
        // rectangle, and a second call turns them back.
        var position = rect.AnchoredPosition;
        rect.Mirror();
        var mirrored = rect.AnchoredPosition;
        rect.AnchoredPosition = position;
        return mirrored;
    }

    protected override void OnCreate()
    {
        m_gui = Object.Rect();
        // Equality means the wrong form, since the preview bit stands for left-to-right. With
        // layout 11 in Arabic, styles 2 and 8 are applied and the layout becomes 10; in another
        // language nothing happens.
        if (GetStyle(Preview) == LanguageUtils.IsArabic())
            SetStyle(Preview, !GetStyle(Preview));
    }

    /// <summary>
    /// Directions other than these two have no left or right and pass through unchanged.
    /// </summary>
    private static TrackDirection Mirrored(TrackDirection direction) => direction switch
    {
        TrackDirection.LeftToRight => TrackDirection.RightToLeft,
        TrackDirection.RightToLeft => TrackDirection.LeftToRight,
        _ => direction,
    };

    private static ListView.ListViewLayoutType Mirrored(ListView.ListViewLayoutType layout) => layout switch
    {
        ListView.ListViewLayoutType.LeftToRight => ListView.ListViewLayoutType.RightToLeft,
        ListView.ListViewLayoutType.RightToLeft => ListView.ListViewLayoutType.LeftToRight,
        _ => layout,
    };

    /// <summary>
    /// The last arm stands for LowerRight but takes any other value as well, so a new corner would
    /// need its own arm.
    /// </summary>
    private static GridCorner Mirrored(GridCorner corner) => corner switch
    {
        GridCorner.UpperLeft => GridCorner.UpperRight,
        GridCorner.UpperRight => GridCorner.UpperLeft,
        GridCorner.LowerLeft => GridCorner.LowerRight,
        _ => GridCorner.LowerLeft,
    };

    private void ApplyChosenStyles()
    {
        // Starts at 2, past the preview bit, since running the preview style from here would call
        // this method again without end. A set bit that belongs to no style, such as 4, falls to
        // the default case and does nothing.
        for (var style = Preview << 1; style <= LastStyle; style <<= 1)
        {
            if (GetStyle(style))
                UpdateArabLayout(style);
        }
    }

    /// <summary>
    /// Assigns through the property so that the change hook runs.
    /// </summary>
    private void SetBit(int style, bool on) => ArabLayout = on ? m_arab_Layout | style : m_arab_Layout & ~style;
}
