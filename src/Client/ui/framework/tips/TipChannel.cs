using Engine.UI;

namespace Client;

/// <summary>A queue of tips that are shown in order, each when the channel is free and its own template has loaded.</summary>
internal abstract class TipChannel
{
    /// <summary>What the far map's menu takes at the side, on both sides as the plate stands in the middle.</summary>
    private const float BesideMenu = 430;

    private const float PlatePadding = 120, WrappedPadding = 14;

    /// <summary>In canvas units a second. No text moves or goes faster than it can be read.</summary>
    protected const float ReadingSpeed = 150;

    private readonly Queue<Tip> m_waiting = new();
    private readonly TemplateCache m_templates = new();
    private bool m_isLoading;

    /// <summary>While this holds tips wait; the channel calls <see cref="ShowNext"/> when it ends.</summary>
    protected virtual bool IsBusy => false;

    private static SceneObject? Container => CoreUtils.uiManager?.GetUILayer(UILayer.TipLayer).Object.Find("pl_tip");

    /// <summary>What waits already is not said twice.</summary>
    public void Enqueue(Tip tip)
    {
        if (tip.text != null && m_waiting.Any(other =>
            (other.text, other.style, other.HelpType) == (tip.text, tip.style, tip.HelpType) && other.IsNeedless?.Invoke() != true))
            return;

        m_waiting.Enqueue(tip);
        ShowNext();
    }

    public virtual void Clear() => m_waiting.Clear();

    protected static SceneObject Instantiate(SceneObject template)
    {
        var go = CoreUtils.assetService.Instantiate(template);
        go.SetParent(Container);
        go.LocalScale = Vector3.One;
        return go;
    }

    /// <summary>Lets the object play its end and remove itself, or destroys it if it has none.</summary>
    protected static void End(SceneObject? go)
    {
        if (go.OrNull()?.Get<AutoPlayAndDestroyTip>() is { } animation)
            animation.PlayEndAni();
        else
            go?.Destroy();
    }

    // A tween, which can be killed and ends with the container.
    protected static Tween After(float seconds, Action action) => Tween.Sequence(Container).Wait(seconds).Call(action);

    /// <summary>Counts only the time for which the tip can be read.</summary>
    protected static Tween AfterReading(SceneObject go, float seconds, Action action) =>
        After(seconds, action).HoldWhile(() => IsTimeStill(go));

    protected static bool IsTimeStill(SceneObject go) => go.OrNull()?.Get<MessagePlace>() is { IsTimeStill: true };

    /// <summary>How long a message stays at least.</summary>
    protected static float SecondsToRead(LanguageText message) => Math.Max(Tip.QuickShowTime, message.PreferredWidth / ReadingSpeed);

    /// <summary>Writes the message of a middle or city tip and fits the plate to it. What is too long wraps.</summary>
    protected static LanguageText FillPlate(SceneObject go, string? text)
    {
        var view = MonoHelper.GetOrAddHotFixViewComponent<UI_Common_MidTipsView>(go);
        var label = view.m_lbl_message_LanguageText;
        label.text = text ?? "";
        var widest = CoreUtils.uiManager.GetCanvas().RectTransform.Width - (MessagePlace.IsWidthFree ? 0 : BesideMenu);
        var width = Math.Min(label.PreferredWidth, widest - PlatePadding);
        label.RectTransform.Width = width + 1;
        var line = view.gameObject.Rect()!.Height;
        var height = label.PreferredHeight > line ? label.PreferredHeight + WrappedPadding : line;
        label.RectTransform.Height = height;
        view.m_img_bg_PolygonImage.RectTransform.Size = new Vector2(Math.Min(width + PlatePadding, widest), height);
        return label;
    }

    protected abstract string TemplateOf(Tip tip);

    protected abstract void Show(Tip tip, SceneObject template);

    protected void ShowNext()
    {
        if (m_isLoading || IsBusy || !m_waiting.TryPeek(out var tip))
            return;

        m_isLoading = true;
        m_templates.Load(TemplateOf(tip), template =>
        {
            m_isLoading = false;

            // The queue can have been cleared meanwhile.
            if (m_waiting.TryPeek(out var first) && first == tip)
            {
                m_waiting.Dequeue();
                if (template != null && Container != null && tip.IsNeedless?.Invoke() != true)
                    Guard.Run(() => Show(tip, template));
            }

            ShowNext();
        });
    }
}
