using Engine.UI;

namespace Client;

/// <summary>
/// The button of every window, with its sounds. After <see cref="InitDisableTextColor"/> a disabled one still takes taps and gives
/// them to listeners of their own, so that a window can say why the action is not possible.
/// </summary>
public class GameButton : Button
{
    public static readonly Color outlineGrayColor = new(0.7647059f, 0.7647059f, 0.7647059f, 1);

    public bool AutoPlaySound = true;
    public string SoundAssetName = ControlSounds.Click;
    public bool AutoPlayRewardSound;
    public string RewardSounedAssetName = ControlSounds.Reward;
    public bool AutoPlayGraySound = true;
    public string GraySoundEventName = ControlSounds.Useless;

    public override bool IsIdle =>
        m_isEnable && base.IsIdle && Get<LongClickButton>() == null && Get<UIClickListener>() == null && Get<UIPressBtn>() == null
        && Get<UIDrag>() == null;

    /// <summary>It is enabled, and stands in nothing that is greyed as a whole.</summary>
    public bool CanBePressed => m_isEnable && AcceptsInput;

    private const string FirstLineName = "lbl_line1", SecondLineName = "pl_line2";

    /// <summary>Others count news or say how long something takes.</summary>
    private static readonly string[] s_tellingLabels = ["lbl_Text", "lbl_text", FirstLineName, "lbl_line2"];

    private static readonly Color s_disabledStrip = new(0.16f, 0.15f, 0.15f, 0.72f);

    private readonly Dictionary<LanguageText, Color> m_activeTexts = [];
    private readonly Dictionary<LanguageText, Color> m_activeTexts_OutLine = [];
    private Color m_disableColor, m_stripColor;
    private Image? m_strip;
    private SceneObject? m_disableObj;
    private bool m_isEnable = true;
    private bool m_isUseBtnInteractable = true;
    private Action? m_enableEvent;
    private Action? m_disableEvent;

    /// <summary>Has the button manage its disabled state itself from now on, and records the normal colours of its labels.</summary>
    /// <param name="disableColor">The labels' colour while disabled.</param>
    /// <param name="disableObj">The marker shown while disabled. Whether it is shown now decides the first state.</param>
    public void InitDisableTextColor(Color disableColor, SceneObject disableObj)
    {
        // A row that is bound again while grey must not record grey as its normal colour.
        if (!m_isUseBtnInteractable && !m_isEnable)
            SetTextGray(false);

        var wasDisabled = !m_isEnable;
        m_isUseBtnInteractable = false;
        Interactable = true;
        RecordTextColors();
        m_disableColor = disableColor;
        m_disableObj = disableObj;
        SetInteractable(!disableObj.Active);
        if (wasDisabled && !m_isEnable)
            SetTextGray(true);
    }

    public void SetInteractable(bool enable)
    {
        var changed = m_isEnable != enable;
        m_isEnable = enable;
        if (m_isUseBtnInteractable)
        {
            Interactable = enable;
            return;
        }

        if (!changed)
            return;

        SetClickEvent();
        m_disableObj.OrNull()?.SetActive(!enable);
        SetTextGray(!enable);
    }

    public bool IsInteractable() => m_isEnable;

    public void AddClickEvent(Action? callback)
    {
        if (m_isUseBtnInteractable)
        {
            Clicked.AddListener(callback);
            return;
        }

        m_enableEvent += callback;
        SetClickEvent();
    }

    /// <summary>Adds a listener for taps while disabled. Ignored before <see cref="InitDisableTextColor"/>.</summary>
    public void AddDisableEvent(Action? callback)
    {
        if (m_isUseBtnInteractable)
            return;

        m_disableEvent += callback;
        SetClickEvent();
    }

    public void RemoveAllClickEvents()
    {
        Clicked.RemoveAllListeners();
        m_enableEvent = m_disableEvent = null;
    }

    /// <summary>Makes the listeners of the current state the only ones of the click event.</summary>
    public void SetClickEvent()
    {
        Clicked.RemoveAllListeners();
        Clicked.AddListener(m_isEnable ? m_enableEvent : m_disableEvent);
    }

    public void SetTextGray(bool isGray)
    {
        m_strip.OrNull()?.Color = isGray ? s_disabledStrip : m_stripColor;
        foreach (var (label, normal) in m_activeTexts)
        {
            if (label.IsMissing())
                continue;

            if (label.Object.Name == FirstLineName || label.Object.Parent?.Get<GameButton>() != null)
                label.Color = isGray ? m_disableColor : normal;
            if (!m_activeTexts_OutLine.TryGetValue(label, out var normalEffect) || label.Object.Parent?.Name == SecondLineName)
                continue;

            var effectColor = isGray ? outlineGrayColor : normalEffect;
            label.Get<Shadow>()?.EffectColor = effectColor;
            label.Get<Outline>()?.EffectColor = effectColor;
        }
    }

    /// <summary>Plays the sounds of a tap; it runs no listeners.</summary>
    public void TriggerClick()
    {
        var isLive = CanBePressed;
        if (isLive && AutoPlaySound)
            ControlSounds.Play(SoundAssetName);
        else if (!isLive && AutoPlayGraySound && !string.IsNullOrEmpty(GraySoundEventName))
            ControlSounds.Play(GraySoundEventName);

        if (AutoPlayRewardSound)
            ControlSounds.Play(RewardSounedAssetName);
    }

    public void SetSound(string soundName) => SoundAssetName = soundName;

    public void SetMute() => AutoPlaySound = false;

    public override void FindLabels(List<Text> labels)
    {
        base.FindLabels(labels);
        labels.RemoveAll(label => !s_tellingLabels.Contains(label.Object.Name));
    }

    public override void OnPointerClick(PointerEvent e)
    {
        // The window that the first half of a double tap has called is a frame or more away, and the second half must not pay again.
        if (e.ClickCount > 1 && CoreUtils.uiManager?.IsCoverLoading() == true)
            return;

        TriggerClick();
        base.OnPointerClick(e);
    }

    protected override void OnCreate() => MatchPressAnimation();

    protected override void OnEnable() => MatchPressAnimation();

    private void MatchPressAnimation() => Get<ButtonAnimation>()?.Enabled = Enabled;

    private void RecordTextColors()
    {
        m_activeTexts.Clear();
        m_activeTexts_OutLine.Clear();
        m_strip = Object.Find(SecondLineName)?.Get<Image>();
        m_stripColor = m_strip?.Color ?? default;
        foreach (var label in Object.GetAllInChildren<LanguageText>())
        {
            m_activeTexts[label] = label.Color;
            if ((label.Get<Outline>() ?? label.Get<Shadow>()) is { } effect)
                m_activeTexts_OutLine[label] = effect.EffectColor;
        }
    }
}
