/*
 * Turns an alert's settings into a window. BeginShow marks the alert as awaited and picks one of
 * four templates by what has been set; Build clones the template it is given and passes the view
 * to the matching Fill method. These write the texts and hand each button's data to Wire, which
 * sets the label and the click listeners. Build does nothing unless BeginShow has run before it,
 * and m_isAwaited carries that from one to the other.
 */
using Engine.UI;

namespace Client;

// Filling in the four layouts.
public sealed partial class Alert
{
    private static readonly Color s_pressedRed = new(0.78f, 0.78f, 0.78f, 1);

    /// <summary>
    /// The order matters: a price wins over a toggle, and a toggle over the buttons. One button
    /// alone, or none, gives AlertMin.
    /// </summary>
    private string TemplateName => this switch
    {
        { m_currencyRemind: not null } => RS.AlertRemind,
        { m_alertToggle: not null } => RS.AlertRemindNoCurrency,
        { m_left: not null, m_right: not null } => RS.Alert,
        _ => RS.AlertMin,
    };

    /// <summary>Marks the alert as wanted and names the template to build it from.</summary>
    internal string BeginShow()
    {
        m_isAwaited = gameObject.IsMissing();
        return TemplateName;
    }

    internal void Build(SceneObject template, SceneObject container)
    {
        // False also when the alert was closed while its template loaded, or was on screen already
        // at BeginShow.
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
        // The template's name tells which data exists: BeginShow names AlertRemind only when a
        // price is set, for example, and the "!" below rely on that.
        switch (template.Name)
        {
            case RS.AlertRemind:
                FillReminder(root.AddHotFixViewComponent(new UI_Common_AlertSureView()), m_currencyRemind!);
                break;
            case RS.AlertRemindNoCurrency:
                FillToggle(root.AddHotFixViewComponent(new UI_Common_AlertSure2View()), m_alertToggle!);
                break;
            case RS.Alert:
                FillTwoButtons(root.AddHotFixViewComponent(new UI_Common_AlertView()), m_left!, m_right!);
                break;
            default:
                FillOneButton(root.AddHotFixViewComponent(new UI_Common_AlertMinView()), m_left ?? m_right ?? new());
                break;
        }
    }

    private void FillTwoButtons(UI_Common_AlertView view, AlertButtonData left, AlertButtonData right)
    {
        var (blue, red) = (view.m_UI_Model_StandardButton_Blue_sure, view.m_UI_Model_StandardButton_Red);
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        Wire(red.m_btn_languageButton_GameButton, red.m_lbl_Text_LanguageText, right, DefaultRightText());
        Wire(blue.m_btn_languageButton_GameButton, blue.m_lbl_Text_LanguageText, left, DefaultLeftText());

        var isAgreedLeft = IsAgreedLeft(left, right);
        // Can come after Wire, as only places and pictures are traded; texts and listeners stay
        // with their view.
        if (isAgreedLeft)
            TradePlaces(blue, red);
        // Has to follow the trade, which could otherwise carry the red face over to the declining
        // button.
        if (m_isDestructive)
            Redden(isAgreedLeft ? blue : red);

        CompleteTimer();
    }

    /// <summary>Whether the left button is the one that agrees. A button that does nothing declines.</summary>
    private bool IsAgreedLeft(AlertButtonData left, AlertButtonData right)
    {
        var (leftActs, rightActs) = (left.m_ButtonEvent != null, right.m_ButtonEvent != null);
        // With a callback on the left only, the left agrees; on the right only, the right does. If
        // both or neither act, m_reverseButton decides, and true means the left.
        return leftActs == rightActs ? m_reverseButton : leftActs;
    }

    /// <summary>What declines stands first and is quiet, whichever button the caller has chosen for it.</summary>
    private static void TradePlaces(ButtonSubView one, ButtonSubView other)
    {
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

    private void FillOneButton(UI_Common_AlertMinView view, AlertButtonData data)
    {
        var button = view.m_UI_Model_StandardButton_Blue_sure;
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        // The only button has to close the alert if it does nothing else, even when the caller
        // passed false.
        data.m_DestroySelf |= data.m_ButtonEvent == null;
        Wire(button.m_btn_languageButton_GameButton, button.m_lbl_Text_LanguageText, data, DefaultRightText());
        CompleteTimer();
    }

    /// <summary>
    /// The right button's data goes to the red button here, with the default left text, while the
    /// left button's data gives the paying button only its text.
    /// </summary>
    private void FillReminder(UI_Common_AlertSureView view, AlertCurrencyRemind price)
    {
        var (pay, red, toggle) = (view.m_UI_Model_DoubleLineButton_Blue, view.m_UI_Model_StandardButton_Red, view.m_ck_tips_GameToggle);
        var right = m_right ?? new();
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        Wire(red.m_btn_languageButton_GameButton, red.m_lbl_Text_LanguageText, right, DefaultLeftText());

        // The toggle is read at the click, not now. Whether paying closes the alert follows the
        // right button's flag.
        var confirm = new AlertButtonData
        {
            m_ButtonText = m_left?.m_ButtonText,
            m_ButtonEvent = () => price.m_paramCallback?.Invoke(toggle.IsOn),
            m_DestroySelf = right.m_DestroySelf,
        };
        Wire(pay.m_btn_languageButton_GameButton, pay.m_lbl_line1_LanguageText, confirm, DefaultRightText());
        pay.m_lbl_line2_LanguageText.text = ClientUtils.FormatComma(price.m_currency);
        var currency = CoreUtils.dataService.QueryRecord<CurrencyDefine>((int)price.m_currencyType);
        ClientUtils.LoadSprite(pay.m_img_icon2_PolygonImage, currency?.iconID);
        // Runs after both lines have got their text, so that the button is laid out for the final
        // ones.
        LayoutPass.RebuildNow(pay.m_root_RectTransform);
    }

    /// <summary>
    /// Unlike in FillReminder, the left button's data goes to the red button, and the right one's
    /// confirms.
    /// </summary>
    private void FillToggle(UI_Common_AlertSure2View view, AlertToggle answer)
    {
        var (blue, red, toggle) = (view.m_UI_Model_StandardButton_Blue, view.m_UI_Model_StandardButton_Red, view.m_ck_tips_GameToggle);
        var right = m_right ?? new();
        FillTexts(view.m_lbl_title_LanguageText, view.m_lbl_text_LanguageText);
        Wire(red.m_btn_languageButton_GameButton, red.m_lbl_Text_LanguageText, m_left ?? new(), DefaultLeftText());
        // Has to happen before Wire, which passes on the callback as it is then. The caller's own
        // callback stays and runs first.
        right.m_ButtonEvent += () => answer.m_paramCallback?.Invoke(toggle.IsOn);
        Wire(blue.m_btn_languageButton_GameButton, blue.m_lbl_Text_LanguageText, right, DefaultRightText());
    }

    private void FillTexts(LanguageText title, LanguageText content)
    {
        // Writing the text also ends the label's following of its language id, so that enabling it
        // later does not bring that id's text back.
        title.text = m_title ?? DefaultTitle();
        content.text = m_text ?? DefaultText();
        m_contentTextCom = content;
    }

    // Closing is a listener of its own, so that a callback that fails cannot leave the alert over the game.
    private void Wire(GameButton button, LanguageText label, AlertButtonData data, string defaultText)
    {
        // Only null gives the default; an empty text stays empty.
        label.text = data.m_ButtonText ?? defaultText;
        data.m_TextCom = label;
        button.AddClickEvent(data.m_ButtonEvent);
        if (data.m_DestroySelf)
            button.AddClickEvent(DestroySelf);
    }
}
