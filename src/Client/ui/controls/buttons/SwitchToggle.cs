namespace Client;

/// <summary>Shows one of two objects by the state of the toggle beside it.</summary>
public class SwitchToggle : Component
{
    public SceneObject? m_onObj;
    public SceneObject? m_closeObj;

    public void IsOn(bool ison)
    {
        m_closeObj?.SetActive(!ison);
        m_onObj?.SetActive(ison);
    }

    protected override void OnCreate()
    {
        var toggle = Get<GameToggle>() ?? throw new InvalidOperationException($"{this} needs a GameToggle beside it.");
        toggle.ValueChanged.AddListener(IsOn);

        // A window may have set the toggle while it was hidden, before anything listened.
        IsOn(toggle.IsOn);
    }
}
