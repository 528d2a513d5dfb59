/*
 * Runs the help tip's window from filling to closing. InitData takes the HelpTipData, then
 * BindUIData sizes the bubble around a text or an object, places it, and registers PlaceAgain for
 * later changes of the window. Update watches for touches, the wheel and a destroyed object, and
 * can place the bubble anew in each frame. The methods share m_helpTipData: once OnClose has set
 * it to null, Update, MoveTo and PlaceAgain do nothing. The background has to get its size before
 * Place, which computes distances from it.
 */
using Engine.UI;
using static Client.HelpTipData;

namespace Client;

/// <summary>
/// Fills the help tip's bubble, and closes it at a touch elsewhere. Every placement starts from the target, so placing again never moves a
/// bubble whose target is still.
/// </summary>
public sealed class HelpTipMediator : WindowMediator<HelpTipView>
{
    public const string NameMediator = nameof(HelpTipMediator);

    private const float sizeDeltaOffset = 10;
    /// <summary>
    /// Extra width for a text that is too tall, added before the width is scaled by the excess
    /// height.
    /// </summary>
    private const float WideningMargin = 150;

    /// <summary>What the background is larger than the content.</summary>
    public static readonly Vector2 Frame = new(60, 60);

    /// <summary>
    /// The real sides only: Place resolves autoFilter before PutOnSide, which would otherwise hide
    /// all four arrows.
    /// </summary>
    private static readonly Style[] s_sides = [Style.arrowDown, Style.arrowUp, Style.arrowRight, Style.arrowLeft];

    private HelpTipData? m_helpTipData;
    /// <summary>
    /// Where the current press began; null when there is none or when it has already been reported.
    /// </summary>
    private Vector2? m_curMousePos;
    private bool m_skipFirstFrame = true;

    public HelpTipMediator(SceneObject go) : base(go) => IsOpenUpdate = true;

    private RectTransform Background => view.m_img_bg_PolygonImage.RectTransform;

    public override void Update()
    {
        // The release that has opened the tip must not close it.
        if (m_skipFirstFrame)
        {
            m_skipFirstFrame = false;
            return;
        }

        if (m_helpTipData is not { } data)
            return;

        // The wheel scrolls a list away under the tip, as a drag does.
        var isTouched = TakeTouch();
        // A touch on the bubble itself counts only with touchOneselfClose, and the wheel only when
        // the pointer is elsewhere. With touchClose off, neither closes the tip, whatever
        // touchOneselfClose says.
        var isTouchedAway = data.touchClose && (isTouched || Input.WheelTurned) &&
            ((isTouched && data.touchOneselfClose) || IsTouchElsewhere());
        var isEmpty = data.hasTipObj && data.tipObj.IsMissing();
        if (isEmpty)
            Background.Object.SetActive(false);
        if (isEmpty || isTouchedAway)
            OnClose();
        else if (data.FilterPerFrame)
            Place(data, HelpTipData.Style.autoFilter);
    }

    /// <summary>
    /// Arms the skip again, in case the same mediator is shown once more.
    /// </summary>
    public override void WinClose() => m_skipFirstFrame = true;

    protected override void Listen() => On(CmdConstant.FilterHelpTip, MoveTo);

    /// <summary>
    /// Data of another type becomes null, and the tip is then neither filled nor placed.
    /// </summary>
    protected override void InitData() => m_helpTipData = view.data as HelpTipData;

    protected override void BindUIData()
    {
        InitView();
        PlaceKeeper.Keep(view.gameObject.Rect()!, PlaceAgain);
    }

    /// <summary>The side for a target that nobody has chosen one for. It always faces the middle of the screen.</summary>
    private static Style CalcPopupPos(Vector2 target, Rect area)
    {
        if (area.Width / target.X > area.Height / target.Y)
            return target.X >= 0 ? Style.arrowRight : Style.arrowLeft;

        return target.Y >= 0 ? Style.arrowUp : Style.arrowDown;
    }

    private void InitView()
    {
        if (m_helpTipData is not { } data)
            return;

        // Undoes the hiding in Update, which happens when a shown object has been destroyed.
        Background.Object.SetActive(true);
        if (data.tipObj.Exists())
            SetChild(data.tipObj, data.childSize);
        else
            SetTipString(data);
        Place(data, data.style);
    }

    private void SetTipString(HelpTipData data)
    {
        var (label, list) = (view.m_lbl_text_LanguageText, view.m_sv_list_text_ListView);
        label.text = data.tipStr;
        // A fixed width wins over the measured one. The measured width is rounded up, so that a
        // lost fraction does not wrap the last word.
        var wanted = data.width != 0 ? data.width : Math.Min(data.max_width, MathF.Ceiling(label.PreferredWidth));
        var width = Math.Min(wanted, list.parentMaxWidth);
        var height = label.HeightFor(width);
        var isTooLong = height > list.parentMaxHeight;
        if (isTooLong)
        {
            // Trades height for width. At width 550, height 600 and a greatest height of 400, the
            // new width is (550 + 150) * 600 / 400 = 1050. This may exceed parentMaxWidth; only
            // the canvas less the frame limits it.
            width = Math.Min((width + WideningMargin) * height / list.parentMaxHeight, BubbleSpace.Whole.Width - Frame.X);
            height = list.parentMaxHeight;
        }

        // What is still too long at the screen's width scrolls.
        var box = new Vector2(width, height);
        // Measured again at the final width, and never less than the box, so scrolling is on only
        // when the text is still taller.
        var content = box with { Y = Math.Max(height, label.HeightFor(width)) };
        view.m_sv_list_text_ScrollRect.Vertical = content.Y > height;
        view.m_lbl_text_ContentSizeFitter.VerticalFit = isTooLong ? SizeFit.None : SizeFit.Preferred;
        label.RectTransform.Size = content;
        list.listContainer?.Size = content;
        list.parentContainer?.Size = box + new Vector2(sizeDeltaOffset);
        Background.Size = box + Frame;
    }

    private void SetChild(SceneObject child, Vector2 size)
    {
        // Read before the change of parent: keeping the world position rewrites the anchored
        // position, and the old one is put back below. The scale is reset for the same reason.
        var place = child.Rect()?.AnchoredPosition ?? Vector2.Zero;
        child.SetParent(Background.Object, keepWorld: true);
        child.LocalScale = Vector3.One;
        child.Rect()?.AnchoredPosition = place;
        view.m_lbl_text_LanguageText.text = "";
        view.m_sv_list_text_ListView.SetVisible(false);
        Background.Size = size + Frame;
    }

    /// <summary>Whether a touch has ended or begun to drag in this frame.</summary>
    private bool TakeTouch()
    {
        if (Input.PointerPressed)
            m_curMousePos = Input.PointerPosition;
        // Without a recorded press the pointer is compared with itself, so mere hovering is no
        // touch. After a press at (10, 10), a move to (12, 10) counts at once.
        if (!Input.PointerReleased && (m_curMousePos ?? Input.PointerPosition) == Input.PointerPosition)
            return false;

        // Forgetting the start makes a drag count once, not in each frame; its release counts
        // again.
        m_curMousePos = null;
        return true;
    }

    private bool IsTouchElsewhere()
    {
        using var _ = PooledList.Rent(out List<UIHit> hits);
        UIRaycast.All(Input.PointerPosition, hits);
        // A touch that hits no interface at all is not elsewhere, and leaves the tip open.
        return hits.Count > 0 && !hits.Exists(hit => hit.Object?.IsWithin(view.gameObject) == true);
    }

    private void OnClose()
    {
        m_helpTipData = null;
        Notify(CmdConstant.AudioHelpTip, new AudioData { IsOpenTip = false, AudioEvent = AudioEvent.WindowTipClose });
        UI.s_helpTip.Close();
    }

    private void MoveTo(Vector2 screenPoint)
    {
        if (m_helpTipData is not { } data)
            return;

        data.position = BubbleSpace.OfScreenPoint(screenPoint);
        // Stored in the data, so a later PlaceAgain chooses the side afresh too.
        data.style = HelpTipData.Style.autoFilter;
        Place(data, data.style);
    }

    private void PlaceAgain()
    {
        if (m_helpTipData is not { } data)
            return;

        // A tip without locate, or whose target is gone, cannot be found again and closes.
        // Otherwise the border becomes the whole new screen, since the old one was in pixels of
        // the former size.
        if (data.locate?.Invoke() is not { } place)
        {
            OnClose();
            return;
        }

        (data.position, data.m_border) = (place, new Vector4(0, Screen.Width, 0, Screen.Height));
        Place(data, data.style);
    }

    private void Place(HelpTipData data, Style style)
    {
        var border = data.m_border;
        // The border holds x, x, y, y, so the corners are (X, Z) and (Y, W).
        var area = Rect.FromCorners(BubbleSpace.OfScreenPoint(new(border.X, border.Z)), BubbleSpace.OfScreenPoint(new(border.Y, border.W)));
        PutOnSide(data, style == Style.autoFilter ? CalcPopupPos(data.position, area) : style, area);
        // Tested after the first placement, because it reads where the bubble has landed. The
        // second placement is not tested again.
        if (FilterInCanvasByMirror(data.AutoFilter, area) is { } otherSide)
            PutOnSide(data, otherSide, area);
    }

    private void PutOnSide(HelpTipData data, Style style, Rect area)
    {
        foreach (var side in s_sides)
            ArrowOf(side).Object.SetActive(side == style);

        var arrow = ArrowOf(style);
        var away = style switch
        {
            Style.arrowDown => Vector2.UnitY,
            Style.arrowUp => -Vector2.UnitY,
            Style.arrowRight => -Vector2.UnitX,
            _ => Vector2.UnitX,
        };
        var edge = away.X == 0 ? Axis.Horizontal : Axis.Vertical;
        arrow.AnchoredPosition = arrow.AnchoredPosition.WithElement((int)edge, 0);
        // For arrowDown, no offset, a background 100 high and an arrow 20 high, the bubble's
        // middle lies 50 + 20 = 70 above the target.
        view.m_pl_pos.AnchoredPosition = data.position + (away * (new Vector2(data.offset) + (Background.Size / 2) + arrow.Size));
        BubbleSpace.KeepInside(view.m_pl_pos, Background.Size, arrow, area, edge);
    }

    /// <summary>The side to flip to, if the bubble leaves its area along that axis.</summary>
    private Style? FilterInCanvasByMirror(FilterType filter, Rect area)
    {
        const float Rounding = 0.01f;
        var reach = (Background.Size / 2) - new Vector2(Rounding);
        var (min, max) = (view.m_pl_pos.AnchoredPosition - reach, view.m_pl_pos.AnchoredPosition + reach);
        // The side returned points back at the target: a bubble past the left border gets
        // arrowLeft, and so moves to the target's right.
        return filter switch
        {
            FilterType.Horizontal when min.X < area.X => Style.arrowLeft,
            FilterType.Horizontal when max.X > area.XMax => Style.arrowRight,
            FilterType.Vertical when min.Y < area.Y => Style.arrowDown,
            FilterType.Vertical when max.Y > area.YMax => Style.arrowUp,
            _ => null,
        };
    }

    private RectTransform ArrowOf(Style style) => (style switch
    {
        Style.arrowDown => view.m_img_arrowSideButtom_PolygonImage,
        Style.arrowUp => view.m_img_arrowSideTop_PolygonImage,
        Style.arrowRight => view.m_img_arrowSideR_PolygonImage,
        _ => view.m_img_arrowSideL_PolygonImage,
    }).RectTransform;
}
