using Engine.UI;

namespace Client;

/// <summary>Short forms for what windows do to their widgets all the time.</summary>
public static class WidgetExtensions
{
    private const float FadedAlpha = 0.45f;

    public static void SetVisible(this Component widget, bool isVisible) => widget.Object.SetActive(isVisible);

    public static void SetVisible(this UI_SubView group, bool isVisible) => group.gameObject.SetActive(isVisible);

    /// <summary>Greys the object and takes the taps on it away, as long as it cannot be used.</summary>
    public static void SetFaded(this SceneObject go, bool isFaded)
    {
        if (isFaded)
            (go.GetOrAdd<CanvasGroup>().Alpha, go.GetOrAdd<CanvasGroup>().Interactable) = (FadedAlpha, false);
        else if (go.Get<CanvasGroup>() is { Interactable: false } group)
            (group.Alpha, group.Interactable) = (1, true);
    }

    public static void Set(this Text label, int textId) => label.text = Text(textId);

    public static void Set(this Text label, int textId, params ReadOnlySpan<object?> arguments) => label.text = Text(textId, arguments);

    /// <summary>Makes the action the button's only one, so that a row which is filled again does not fire twice.</summary>
    public static void OnClick(this Button button, Action? action)
    {
        button.IsOrder = false;
        if (button is GameButton game)
        {
            game.RemoveAllClickEvents();
            game.AddClickEvent(action);
            return;
        }

        button.Clicked.RemoveAllListeners();
        button.Clicked.AddListener(action);
    }

    /// <summary>
    /// <see cref="OnClick(Button, Action?)"/> for what spends, sends, begins or removes something that nobody brings back. The button takes no
    /// tap that may have been meant for what was there before.
    /// </summary>
    public static void OnOrder(this Button button, Action? order)
    {
        button.OnClick(order);
        button.IsOrder = true;
    }

    public static void OnClick(this ButtonSubView group, Action? action) => group.m_btn_languageButton_GameButton.OnClick(action);

    public static void OnOrder(this ButtonSubView group, Action? order) => group.m_btn_languageButton_GameButton.OnOrder(order);

    public static void OnClick(this IButtonGroup group, Action? action)
    {
        group.RemoveAllClickEvent();
        group.AddClickEvent(action);
    }

    /// <summary>Runs the action when the toggle goes on, as a tab does when it is chosen.</summary>
    public static void OnChosen(this Toggle toggle, Action action) => toggle.ValueChanged.AddListener(isOn =>
    {
        if (isOn)
            action();
    });

    /// <summary>Shows the time left until a server time, in place of the label's earlier countdown. It ends with the label.</summary>
    /// <param name="label">Where the time stands.</param>
    /// <param name="endTime">Server time in seconds.</param>
    /// <param name="done">Runs once when no time is left, in a later frame at the earliest.</param>
    /// <param name="format">Makes the text from the seconds left; the usual clock without it.</param>
    public static void CountDownTo(this Text label, long endTime, Action? done = null, Func<long, string>? format = null) =>
        label.Object.GetOrAdd<CountdownLabel>().Run(label, endTime, done, format);

    public static void StopCountdown(this Text label) => label.Get<CountdownLabel>()?.Stop();

    /// <summary>The view or sub-view of a row's or cell's object. It is bound at the first call and stays with the object.</summary>
    public static TView ViewAs<TView>(this SceneObject go) where TView : class => go.GetOrAdd<BoundViews>().Of<TView>();
}
