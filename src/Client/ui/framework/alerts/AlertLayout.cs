/*
 * Turns an AlertContent into a filled-in alert on the screen. TemplateName picks a layout from
 * what the content offers; Fill, given a template name, adds the matching view to root and hands
 * it to one of four filling methods. Each sets the texts and passes its buttons to Wire, which
 * ties clicks to answer and close. The two-button and one-button layouts then start CompleteTimer,
 * which repeats while a button counts or Refreshed is set. Ticks, timers, labels and callbacks are
 * kept in the content and its button data, which the layout changes as it goes.
 */
using Engine.UI;

namespace Client;

/// <summary>What an alert says and offers.</summary>
internal sealed class AlertContent(string? text, string? title)
{
    public string? Text => text;

    public string? Title => title;

    public AlertButtonData? Left { get; set; }

    public AlertButtonData? Right { get; set; }

    public AlertCurrencyRemind? Price { get; set; }

    public AlertToggle? Toggle { get; set; }

    /// <summary>
    /// Decides which button agrees only when both have a callback or neither has; see IsAgreedLeft.
    /// </summary>
    public bool IsReversed { get; set; }

    public bool IsDestructive { get; set; }

    /// <summary>What it is about, if it must not be asked twice.</summary>
    public object? Subject { get; set; }

    /// <summary>
    /// Gets the body label at each tick, and keeps the ticks going even when no button counts down.
    /// </summary>
    public Action<LanguageText>? Refreshed { get; set; }

    /// <summary>The seconds that it has been on screen, and one more.</summary>
    public int Ticks { get; set; }

    /// <summary>
    /// The first match wins: a Price together with both buttons still gives RS.AlertRemind, and a
    /// Price outranks a Toggle. One button alone, or none, gives RS.AlertMin.
    /// </summary>
    public string TemplateName => this switch
    {
        { Price: not null } => RS.AlertRemind,
        { Toggle: not null } => RS.AlertRemindNoCurrency,
        { Left: not null, Right: not null } => RS.Alert,
        _ => RS.AlertMin,
    };
}

/// <summary>Fills in one of the four layouts, and counts down on its buttons while it is shown.</summary>
internal sealed class AlertLayout(AlertContent content, SceneObject root, Action<Action> answer, Action close)
{
    /// <summary>
    /// A light grey for the pressed state; the red itself comes from the sprite that Redden loads.
    /// </summary>
    private static readonly Color s_pressedRed = new(0.78f, 0.78f, 0.78f, 1);

    private LanguageText? m_label;

    public void Fill(string template)
    {
        // The name has to fit the content, because the cases read Price, Toggle, Left and Right as
        // not null, relying on the choice made in TemplateName.
        switch (template)
        {
            case RS.AlertRemind:
                FillReminder(root.AddHotFixViewComponent(new UI_Common_AlertSureView()), content.Price!);
                break;
            case RS.AlertRemindNoCurrency:
                FillToggle(root.AddHotFixViewComponent(new UI_Common_AlertSure2View()), content.Toggle!);
                break;
            case RS.Alert:
                FillTwoButtons(root.AddHotFixViewComponent(new UI_Common_AlertView()), content.Left!, content.Right!);
                break;
            default:
                FillOneButton(root.AddHotFixViewComponent(new UI_Common_AlertMinView()), content.Left ?? content.Right ?? new());
                break;
        }
    }

    /// <summary>What declines stands first and is quiet, whichever button the caller has chosen for it.</summary>
    private static void TradePlaces(ButtonSubView one, ButtonSubView other)
    {
        // Only places and looks are swapped. Labels and click listeners stay, so each button keeps
        // the data it is wired to.
        var (place, otherPlace) = (one.m_root_RectTransform, other.m_root_RectTransform);
        (place.AnchoredPosition, otherPlace.AnchoredPosition) = (otherPlace.AnchoredPosition, place.AnchoredPosition);
        var (first, second) = (one.m_btn_languageButton_GameButton, other.m_btn_languageButton_GameButton);
        (first.PressedSprite, second.PressedSprite) = (second.PressedSprite, first.PressedSprite);
        var (face, otherFace) = (one.m_img_img_PolygonImage, other.m_img_img_PolygonImage);
        (face.Sprite, otherFace.Sprite) = (otherFace.Sprite, face.Sprite);
    }

    private static void Redden(ButtonSubView button)
    {
        var pressable = button.m_btn_languageButton_GameButton;
        (pressable.PressedSprite, pressable.PressedTint) = (null, s_pressedRed);
        ClientUtils.LoadSprite(button.m_img_img_PolygonImage, RS.ButtonRed);
    }

    private void FillTwoButtons(UI_Common_AlertView view, AlertButtonData left, AlertButtonData right)
    {
        var (blue, red) = (view.m_UI_Model_StandardButton_Blue_sure, view.m_UI_Model_StandardButton_Red);
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        var isAgreedLeft = IsAgreedLeft(left, right);
        var agreed = isAgreedLeft ? left : right;
        if (content.Subject is { } subject && agreed.m_ButtonEvent is { } order)
        {
            // The wrapper has to be in place before Wire captures the callback for the click. It
            // calls the earlier callback through order, and so never itself.
            var wait = new RequestLock();
            agreed.m_ButtonEvent = () => wait.InTurn(() => wait.Send(order), order: subject);
        }

        Wire(red.m_btn_languageButton_GameButton, red.m_lbl_Text_LanguageText, right, Alert.DefaultRightText());
        Wire(blue.m_btn_languageButton_GameButton, blue.m_lbl_Text_LanguageText, left, Alert.DefaultLeftText());
        if (isAgreedLeft)
            TradePlaces(blue, red);
        // Comes after the swap, because TradePlaces would otherwise hand the red look to the
        // button that declines.
        if (content.IsDestructive)
            Redden(isAgreedLeft ? blue : red);

        CompleteTimer();
    }

    /// <summary>Whether the left button is the one that agrees. A button that does nothing declines.</summary>
    private bool IsAgreedLeft(AlertButtonData left, AlertButtonData right)
    {
        var (leftActs, rightActs) = (left.m_ButtonEvent != null, right.m_ButtonEvent != null);
        // With a callback on the right only, leftActs is false and differs from rightActs, so the
        // result is false: the right one agrees. If both act or neither does, the callbacks tell
        // nothing and IsReversed decides.
        return leftActs == rightActs ? content.IsReversed : leftActs;
    }

    private void FillOneButton(UI_Common_AlertMinView view, AlertButtonData data)
    {
        var button = view.m_UI_Model_StandardButton_Blue_sure;
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        // A button without a callback has to close the alert, or a click on it would do nothing at
        // all.
        data.m_DestroySelf |= data.m_ButtonEvent == null;
        Wire(button.m_btn_languageButton_GameButton, button.m_lbl_Text_LanguageText, data, Alert.DefaultRightText());
        // Wire sets this to true for a button with a callback, so it can be cleared only
        // afterwards.
        button.m_btn_languageButton_GameButton.IsOrder = false;
        CompleteTimer();
    }

    private void FillReminder(UI_Common_AlertSureView view, AlertCurrencyRemind price)
    {
        var (pay, red, toggle) = (view.m_UI_Model_DoubleLineButton_Blue, view.m_UI_Model_StandardButton_Red, view.m_ck_tips_GameToggle);
        var right = content.Right ?? new();
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        Wire(red.m_btn_languageButton_GameButton, red.m_lbl_Text_LanguageText, right, Alert.DefaultLeftText());

        // Left gives only its text here. The callback is the price's, and it reads the toggle at
        // the click, not now. Whether the click closes the alert follows the right button.
        var confirm = new AlertButtonData
        {
            m_ButtonText = content.Left?.m_ButtonText,
            m_ButtonEvent = () => price.m_paramCallback?.Invoke(toggle.IsOn),
            m_DestroySelf = right.m_DestroySelf,
        };
        Wire(pay.m_btn_languageButton_GameButton, pay.m_lbl_line1_LanguageText, confirm, Alert.DefaultRightText());
        pay.m_lbl_line2_LanguageText.text = ClientUtils.FormatComma(price.m_currency);
        // If there is no CurrencyProxy, the comparison with null is false and the price keeps its
        // colour.
        if (price.m_currencyType == EnumCurrencyType.denar && FindProxy<CurrencyProxy>()?.Gem < price.m_currency)
            pay.m_lbl_line2_LanguageText.Color = Color.Red;
        var currency = CoreUtils.dataService.QueryRecord<CurrencyDefine>((int)price.m_currencyType);
        ClientUtils.LoadSprite(pay.m_img_icon2_PolygonImage, currency?.iconID);
        LayoutPass.RebuildNow(pay.m_root_RectTransform);
    }

    private void FillToggle(UI_Common_AlertSure2View view, AlertToggle reminder)
    {
        var (blue, red, toggle) = (view.m_UI_Model_StandardButton_Blue, view.m_UI_Model_StandardButton_Red, view.m_ck_tips_GameToggle);
        var right = content.Right ?? new();
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        // Left goes on the red button and Right on the blue one, the other way round from
        // FillTwoButtons.
        Wire(red.m_btn_languageButton_GameButton, red.m_lbl_Text_LanguageText, content.Left ?? new(), Alert.DefaultLeftText());
        // Appended before Wire captures the callback. The button's own callback runs first, then
        // the reminder's.
        right.m_ButtonEvent += () => reminder.m_paramCallback?.Invoke(toggle.IsOn);
        Wire(blue.m_btn_languageButton_GameButton, blue.m_lbl_Text_LanguageText, right, Alert.DefaultRightText());
    }

    private void FillTexts(LanguageText title, LanguageText text)
    {
        title.text = content.Title ?? Alert.DefaultTitle();
        text.text = content.Text ?? Alert.DefaultText();
        // Kept for Refreshed, so FillTexts has to run before CompleteTimer.
        m_label = text;
    }

    // Closing is a listener of its own, so that a callback that fails cannot leave the alert over the game.
    private void Wire(GameButton button, LanguageText label, AlertButtonData data, string defaultText)
    {
        label.text = data.m_ButtonText ?? defaultText;
        // CountDown rewrites this label, and passes over a button that has none because it was not
        // wired.
        data.m_TextCom = label;
        (button.StandsFor, button.IsOrder) = (content.Text, data.m_ButtonEvent != null);
        if (!data.m_DestroySelf)
        {
            button.AddClickEvent(data.m_ButtonEvent);
            return;
        }

        // The callback is captured here: a later change of m_ButtonEvent would reach the countdown
        // but not the click.
        if (data.m_ButtonEvent is { } choice)
            button.AddClickEvent(() => answer(choice));
        button.AddClickEvent(close);
    }

    private void CompleteTimer()
    {
        // Raised before the buttons are looked at, so with fresh content the first call, made
        // while filling, sees 1. A timer of 5 shows 4, 3, 2, 1 and runs its callback on the fifth
        // call, four waits later.
        content.Ticks++;
        // The single | runs both sides; with || the right label would stand still while the left
        // one counts.
        var isCounting = CountDown(content.Left, Alert.DefaultLeftText()) | CountDown(content.Right, Alert.DefaultRightText());
        if (root.IsMissing())
            return;

        content.Refreshed?.Invoke(m_label!);
        if (isCounting || content.Refreshed != null)
            Tween.Sequence(root).Wait(1).Call(CompleteTimer);
    }

    /// <returns>Whether the button goes on counting.</returns>
    private bool CountDown(AlertButtonData? button, string defaultText)
    {
        // The root is checked for each button, because the left one's callback may have removed
        // the alert before the right one's turn.
        if (button is not { m_ButtonTimer: >= 0, m_TextCom: { } label } || root.IsMissing())
            return false;

        var text = button.m_ButtonText ?? defaultText;
        var remaining = button.m_ButtonTimer - content.Ticks;
        if (remaining > 0)
        {
            label.text = $"{text}({remaining})";
            return true;
        }

        label.text = text;
        // Cleared before the call, so that later ticks, kept up by the other button or by
        // Refreshed, do not run the callback again.
        button.m_ButtonTimer = AlertButtonData.NoCountdown;
        button.m_ButtonEvent?.Invoke();
        return false;
    }
}
