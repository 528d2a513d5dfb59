namespace Client;

/// <summary>A tab of a <see cref="GameToggleGroup"/>, with one look for selected and one for unselected.</summary>
public class GameToggleTab : Component
{
    public bool AutoPlaySound = true;
    public string SoundAssetName = ControlSounds.SidePage;
    public GameToggleItem? m_selected;
    public GameToggleItem? m_unselected;

    /// <summary>One button for the whole tab; with it the buttons of the two looks are not used.</summary>
    public GameButton? m_btn;

    public bool Interactable = true;

    private int m_index = -1;
    private bool m_isOn;

    public event Action<bool>? OnValueChanged;

    /// <summary>The group's switch: takes the tab's index and whether to tell the tabs' listeners.</summary>
    public event Action<int, bool>? ToggleEvent;

    /// <summary>Writing the current state tells the listeners again; writing the other asks the group to select this tab.</summary>
    public bool isOn
    {
        get => m_isOn;
        set
        {
            if (value == m_isOn)
                Toggle(value, true);
            else
                ToggleEvent?.Invoke(m_index, true);
        }
    }

    public void Toggle(bool isToggle, bool needInvoke)
    {
        m_isOn = isToggle;
        m_selected?.Object.SetActive(isToggle);
        m_unselected?.Object.SetActive(!isToggle);
        if (needInvoke)
            Guard.Each(OnValueChanged, isToggle);
    }

    /// <summary>Joins the tab to a group, switched off.</summary>
    public void SetIndex(int index, Action<int, bool>? eventToggle)
    {
        m_index = index;
        Toggle(false, false);
        ToggleEvent = eventToggle;
        if (m_btn != null)
        {
            m_btn.OnClick(() => OnClickBtn(index));
            return;
        }

        m_unselected?.Button?.OnClick(() => OnClickBtn(index));
        m_selected?.Button?.OnClick(() => OnClickBtn(index));
    }

    /// <summary>Tells no tab's listeners; those of the group still hear of a change.</summary>
    public void SetIsOnWithoutNotify(bool isOn)
    {
        if (m_index < 0)
            Toggle(isOn, false);
        else if (isOn != m_isOn)
            ToggleEvent?.Invoke(m_index, false);
    }

    public void AddListener(Action<bool>? callback) => OnValueChanged += callback;

    public void RemoveAllClickListener() => OnValueChanged = null;

    public void OnClickBtn(int index)
    {
        if (Interactable)
            ToggleEvent?.Invoke(index, true);
        if (AutoPlaySound)
            ControlSounds.Play(SoundAssetName);
    }

    public void SetSound(string soundName) => SoundAssetName = soundName;

    public void SetMute() => AutoPlaySound = false;
}
