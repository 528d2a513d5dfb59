/*
 * Fills the bubble from the TalkTipData in view.data, in either its hero or its ordinary form, and
 * sets the moment at which Update closes it. The ordinary form works in a fixed order: fit the
 * background to the text, show one arrow, then place the bubble from the sizes of both. The hero
 * form has one arrow and ignores the style and offset.
 */
using Engine.UI;
using static Client.TalkTipData;

namespace Client;

/// <summary>Fills and places the speech bubble, and closes it when its time is up.</summary>
public sealed class TalkTipMediator : WindowMediator<TalkTipView>
{
    public const string NameMediator = nameof(TalkTipMediator);
    /// <summary>
    /// Replaces only a width of 0; a larger width from the caller is not cut to it.
    /// </summary>
    public const float MaxSize = 550;

    private const float DefaultSeconds = 2;

    /// <summary>How far the lower arrows are from the bubble's ends.</summary>
    private const float ArrowInset = 36;

    private static readonly Vector2 s_heroMargin = new(65, 80);

    /// <summary>
    /// Infinity means that no closing is due, since Update then returns at its first test.
    /// </summary>
    private double m_closeTime = double.PositiveInfinity;

    public TalkTipMediator(SceneObject go) : base(go) => IsOpenUpdate = true;

    public override void Update()
    {
        if (Time.UnscaledNow <= m_closeTime)
            return;

        // Cleared before closing, so that later updates do not close the window again.
        m_closeTime = double.PositiveInfinity;
        UI.s_talkTip.Close();
    }

    protected override void BindUIData() => InitView();

    private void InitView()
    {
        if (view.data is not TalkTipData data)
            return;

        var width = data.width == 0 ? MaxSize : data.width;
        if (data.isHeroDialog)
            ShowHeroBubble(data, width);
        else
            ShowBubble(data, width);
        // Counted in unscaled time, which a slowed or paused game does not stretch.
        m_closeTime = Time.UnscaledNow + (data.time == 0 ? DefaultSeconds : data.time);
    }

    private void ShowHeroBubble(TalkTipData data, float width)
    {
        // With the animator off no clip can raise the alpha, so it is set here.
        view.gameObject.Get<Animator>()?.Enabled = false;
        view.gameObject.Get<CanvasGroup>()?.Alpha = 1;
        view.m_pl_pos.SetVisible(false);

        var (bubble, arrow) = (view.m_pl_HeroTalk_PolygonImage.RectTransform, view.m_img_arrowSideR2_PolygonImage.RectTransform);
        var label = view.m_lbl_tex_2_LanguageText;
        bubble.Object.SetActive(true);
        label.text = data.tipStr;
        // The label's present width is a limit too, and the height is read only once text and
        // width are set, because wrapping decides it.
        label.RectTransform.Width = Math.Min(width, label.RectTransform.Width);
        label.RectTransform.Height = label.PreferredHeight;
        bubble.Size = label.RectTransform.Size + s_heroMargin;
        bubble.AnchoredPosition = data.position - new Vector2(0, arrow.AnchoredPosition.Y + (arrow.Height / 2));
    }

    private void ShowBubble(TalkTipData data, float width)
    {
        var background = view.m_img_bg_PolygonImage.RectTransform;
        view.m_lbl_text_LanguageText.text = data.tipStr;
        UI_Pop_TalkTip_SubView.FitAround(view.m_lbl_text_LanguageText, background, width);
        SetOffset(data, SetStyle(data.style), background.Size);
    }

    /// <returns>The arrow that it has shown.</returns>
    private RectTransform SetStyle(Style style)
    {
        var arrow = style switch
        {
            Style.arrowDownLeft => view.m_img_arrowSideBL_PolygonImage,
            Style.arrowDownRight => view.m_img_arrowSideBR_PolygonImage,
            Style.arrowRight => view.m_img_arrowSideR_PolygonImage,
            _ => view.m_img_arrowSideL_PolygonImage,
        };
        arrow.Object.SetActive(true);
        return arrow.RectTransform;
    }

    /// <summary>
    /// Example: arrowDownLeft, offset 10, bubble 400 x 100, arrow 30 x 20. The arrow goes to -(200
    /// - 36) = -164 from the middle, and the bubble moves by (15 + 164, 10 + 50 + 20) = (179, 80),
    /// so the arrow's left edge meets the target. In a bubble narrower than 72 the arrow stays in
    /// the middle.
    /// </summary>
    private void SetOffset(TalkTipData data, RectTransform arrow, Vector2 size)
    {
        var isAbove = data.style is Style.arrowDownLeft or Style.arrowDownRight;
        // 1 where the bubble extends to the right of the target, -1 where it extends to the left.
        var towardsRight = data.style is Style.arrowDownLeft or Style.arrowLeft ? 1 : -1;
        if (isAbove)
        {
            // The arrow's place is counted from the bubble's middle, whatever its template anchors it to.
            var place = new Vector2(-towardsRight * Math.Max(0, (size.X / 2) - ArrowInset), arrow.AnchoredPosition.Y);
            arrow.Pivot = arrow.Pivot with { X = 0.5f };
            arrow.Set(new Vector2(0.5f, 0), new Vector2(0.5f, 0), place, arrow.Size);
        }

        view.m_pl_pos.AnchoredPosition = data.position + (isAbove
            ? new Vector2((towardsRight * arrow.Width / 2) - arrow.AnchoredPosition.X, data.offset + (size.Y / 2) + arrow.Height)
            : new Vector2(towardsRight * (data.offset + (size.X / 2) + arrow.Width), -arrow.Height / 2));
        // Comes last because it needs the final position, size and arrow.
        BubbleSpace.KeepInside(view.m_pl_pos, size, arrow, BubbleSpace.Whole, isAbove ? Axis.Horizontal : Axis.Vertical);
    }
}
