using Engine.UI;

namespace Client;

/// <summary>The shared message box. <see cref="CreateAlert(string, string)"/>, a chain of setters, then <see cref="Show"/>.</summary>
public sealed class Alert : UIPopValue
{
    private readonly AlertContent m_content;

    /// <summary>It has brought the question up.</summary>
    private readonly Tap m_tap = Tap.Current;

    private int m_sortingOrder;
    private bool m_canAndroidBack = true;
    private Action? m_backAction;
    private bool m_isAwaited;

    private Alert(string? text, string? title) => m_content = new AlertContent(text, title);

    /// <summary>Exists while the alert is on screen.</summary>
    public SceneObject? gameObject { get; private set; }

    /// <summary>It is on screen, or waits for its template.</summary>
    public bool IsOpen => m_isAwaited || gameObject.Exists();

    /// <summary>It offers a choice that the player may as well leave, and for which nobody waits.</summary>
    internal bool IsQuestion => m_content.TemplateName != RS.AlertMin && m_canAndroidBack && m_backAction == null;

    public static Alert CreateAlert(string? text, string? title = null) => new(text, title);

    public static Alert CreateAlert(int languageID, string? title = null) => new(Text(languageID), title);

    public static string DefaultTitle() => Text(100035);

    public static string DefaultText() => Text(1910006);

    public static string DefaultLeftText() => Text(192010);

    public static string DefaultRightText() => Text(100036);

    /// <param name="buttonEvent">Runs on a click.</param>
    /// <param name="buttonText">Null for the layout's default.</param>
    /// <param name="destroySelf">Whether a click also closes the alert.</param>
    /// <param name="countdown">The label counts down from one less than this; at 0 the callback runs, and the alert stays.</param>
    public Alert SetLeftButton(Action? buttonEvent = null, string? buttonText = null, bool destroySelf = true, int countdown = -1) =>
        SetButton(m_content.Left ??= new(), buttonEvent, buttonText, destroySelf, countdown);

    /// <inheritdoc cref="SetLeftButton"/>
    public Alert SetRightButton(Action? buttonEvent = null, string? buttonText = null, bool destroySelf = true, int countdown = -1) =>
        SetButton(m_content.Right ??= new(), buttonEvent, buttonText, destroySelf, countdown);

    /// <summary>The callback gets the text's label when the alert appears and then every second. Not for alerts with a toggle.</summary>
    public Alert SetRefresh(Action<LanguageText>? callback)
    {
        m_content.Refreshed = callback;
        return this;
    }

    /// <summary>Shows a price on the confirming button, whose click calls back with the state of the do-not-remind toggle.</summary>
    public Alert SetCurrencyRemind(
        Action<bool>? buttonEvent = null, long currency = 0, EnumCurrencyType currencyType = EnumCurrencyType.denar)
    {
        m_content.Price = new AlertCurrencyRemind(buttonEvent, currency, currencyType);
        return this;
    }

    /// <summary>Shows a do-not-remind toggle; a click on the right button calls back with its state.</summary>
    public Alert SetAlertToggle(Action<bool>? buttonEvent = null)
    {
        m_content.Toggle = new AlertToggle(buttonEvent);
        return this;
    }

    /// <summary>Any order but 0 gives the alert a canvas of its own.</summary>
    public Alert SetSortingOrder(int sortingOrder)
    {
        m_sortingOrder = sortingOrder;
        return this;
    }

    /// <summary>What the player agrees to destroys something, so that button is red. For the plain two-button layout.</summary>
    public Alert SetDestructive()
    {
        m_content.IsDestructive = true;
        return this;
    }

    /// <summary>
    /// Once the player has agreed, he is not asked about the same again until the server has answered. For the plain two-button layout.
    /// </summary>
    public Alert SetSubject(object subject)
    {
        m_content.Subject = subject;
        return this;
    }

    /// <summary>Of two buttons that both act, or both do nothing, the left one agrees, and so it stands on the right.</summary>
    public Alert SetReverseButton(bool Reverse = true)
    {
        m_content.IsReversed = Reverse;
        return this;
    }

    /// <summary>Whether the back key may close the alert; can be changed while it is shown.</summary>
    public Alert CanAndroidBack(bool back)
    {
        m_canAndroidBack = back;
        return this;
    }

    /// <summary>Runs when the back key closes the alert.</summary>
    public Alert SetBackAction(Action action)
    {
        m_backAction = action;
        return this;
    }

    /// <summary>Puts the alert up above the earlier ones, at once or when its template has loaded.</summary>
    public Alert Show()
    {
        if (m_content.Subject is not { } subject || !PendingOrder.IsUnderWay(subject))
            AlertManager.Instance.ShowAlert(this);
        return this;
    }

    /// <summary>Closes the alert. One that still waits for its template will not appear.</summary>
    public void DestroySelf()
    {
        gameObject.OrNull()?.Get<ViewBinder>()!.LeavePicture();
        Remove();
    }

    public override bool InvokePopMethod()
    {
        if (!m_canAndroidBack && gameObject.Exists())
            return false;

        DestroySelf();
        m_backAction?.Invoke();
        return true;
    }

    /// <summary>Closes the alert, and leaves nothing to be seen.</summary>
    internal void Remove()
    {
        m_isAwaited = false;
        CoreUtils.uiManager?.RemoveUIPopStack(this);
        gameObject?.Destroy();
    }

    internal void Answer(Action choice) => m_tap.Answer().Do(choice);

    /// <summary>Marks the alert as wanted and names the template to build it from.</summary>
    internal string BeginShow()
    {
        m_isAwaited = gameObject.IsMissing();
        return m_content.TemplateName;
    }

    internal void Build(SceneObject template, SceneObject container)
    {
        if (!m_isAwaited)
            return;

        m_isAwaited = false;
        var root = gameObject = CoreUtils.assetService.Instantiate(template);
        root.SetParent(container);
        root.Rect()!.Stretch();
        if (m_sortingOrder != 0)
            root.GetOrAdd<Canvas>().SortingOrder = m_sortingOrder;

        // The first tick can already close the alert, which takes it off the stack again.
        CoreUtils.uiManager.AddUIPopStack(this);
        new AlertLayout(m_content, root, Answer, DestroySelf).Fill(template.Name);
    }

    private Alert SetButton(AlertButtonData button, Action? buttonEvent, string? buttonText, bool destroySelf, int countdown)
    {
        button.m_ButtonEvent = buttonEvent;
        button.m_ButtonText = buttonText;
        button.m_DestroySelf = destroySelf;
        button.m_ButtonTimer = countdown;
        return this;
    }
}
