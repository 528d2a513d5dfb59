namespace Client;

/// <summary>
/// The tips at the top of the screen. Each is shown for a first phase and scrolls if it is long; then the next pushes it out, or it
/// lingers.
/// </summary>
internal sealed class TopTipChannel : TipChannel
{
    /// <summary>Over the map the plate lies between the player's block and the clock.</summary>
    private const float WidestOnMap = 620, Widest = 1000, PlatePadding = 120;

    /// <summary>A message that is too long stands for a while, and then moves.</summary>
    private const float SecondsBeforeScrolling = 2;

    private SceneObject? m_showing;

    /// <summary>Of the shown one: its first phase, then how long it lingers.</summary>
    private Tween? m_life;

    private bool m_isInFirstPhase;
    private bool m_isReplacing;
    private bool m_isTooLong;

    protected override bool IsBusy => m_isReplacing || (m_isInFirstPhase && !IsLeaving(m_showing));

    protected override string TemplateOf(Tip tip) => tip.style == Tip.TipStyle.AllianceHelp ? RS.Tip_AllianceHelp : RS.Tip_Up;

    protected override void Show(Tip tip, SceneObject template)
    {
        m_life?.Kill();
        PushOut(m_showing);
        var go = m_showing = tip.go = Instantiate(template);
        m_isTooLong = false;
        var message = tip.style == Tip.TipStyle.AllianceHelp ? FillHelp(go, tip) : FillTop(go, tip);
        m_isInFirstPhase = true;
        m_life = AfterReading(go, m_isTooLong ? SecondsBeforeScrolling : SecondsToRead(message), () =>
        {
            if (m_isTooLong)
                Scroll(go, message);
            else
                EndFirstPhase(go);
        });
    }

    private static bool IsLeaving(SceneObject? go) => go.OrNull()?.Get<AutoPlayAndDestroyTip>() is not { isPlayingClose: false };

    private static LanguageText FillHelp(SceneObject go, Tip tip)
    {
        var view = go.AddHotFixViewComponent(new UI_Common_HelpTipsView());
        view.m_lbl_message_LanguageText.text = tip.text ?? "";
        var icon = tip.HelpType == Tip.AllianceHelpType.Other ? RS.Tip_HelpOther : RS.Tip_AskForHelp;
        ClientUtils.LoadSprite(view.m_img_icon_PolygonImage, icon);
        return view.m_lbl_message_LanguageText;
    }

    private LanguageText FillTop(SceneObject go, Tip tip)
    {
        var view = go.AddHotFixViewComponent(new UI_Common_UpTipsView());
        view.m_lbl_message_LanguageText.text = tip.text ?? "";
        FitPlate(go, view);
        if (go.Get<MessagePlace>() is { } place)
            place.onMoved = () => FitPlate(go, view);
        return view.m_lbl_message_LanguageText;
    }

    /// <summary>A message that is too long for the plate stands with its beginning in view.</summary>
    private void FitPlate(SceneObject go, UI_Common_UpTipsView view)
    {
        var label = view.m_lbl_message_LanguageText;
        var width = label.PreferredWidth;
        var widest = MessagePlace.IsWidthFree ? Widest : Math.Min(WidestOnMap, MessagePlace.RoomBesideChat - PlatePadding);
        var surplus = Math.Max(width - widest, 0);
        label.RectTransform.Width = width;
        label.RectTransform.AnchoredPosition = new Vector2((LanguageUtils.IsArabic() ? -surplus : surplus) / 2, 1.5f);
        view.m_img_bg_PolygonImage.RectTransform.Width = width - surplus + PlatePadding;
        if (go == m_showing)
            m_isTooLong = surplus > 0;
    }

    private void Scroll(SceneObject go, LanguageText label)
    {
        if (label.IsMissing())
        {
            EndFirstPhase(go);
            return;
        }

        go.Get<MessagePlace>()?.onMoved = null;
        var start = label.RectTransform.AnchoredPosition;
        var seconds = Math.Abs(2 * start.X) / ReadingSpeed;
        Tween.AnchoredMove(label.RectTransform, start with { X = -start.X }, seconds).SetEase(Ease.Linear).HoldWhile(() => IsTimeStill(go));
        m_life = AfterReading(go, seconds, () => EndFirstPhase(go));
    }

    private void EndFirstPhase(SceneObject go)
    {
        m_isInFirstPhase = false;
        m_life = AfterReading(go, Tip.ShowTime, () =>
        {
            End(m_showing);
            m_showing = null;
        });
        ShowNext();
    }

    private void PushOut(SceneObject? go)
    {
        if (go.OrNull()?.Get<AutoPlayAndDestroyTip>() is not { } animation)
        {
            go?.Destroy();
            return;
        }

        m_isReplacing = true;
        After(animation.PlayChangeAni(), () =>
        {
            m_isReplacing = false;
            ShowNext();
        });
    }
}
