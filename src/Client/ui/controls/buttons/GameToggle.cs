using Engine.UI;

namespace Client;

/// <summary>The toggle of every window: it sounds, and reports taps after the change that they made.</summary>
public class GameToggle : Toggle
{
    public bool AutoPlaySound = true;
    public string SoundAssetName = ControlSounds.SidePage;

    /// <summary>Played in place of the other sound when the tap finds the toggle on.</summary>
    public string SoundAssetNameClose = ControlSounds.SidePage;

    private Action? m_clickCallBack;

    public void AddListener(Action? callback) => m_clickCallBack += callback;

    public void RemoveListener(Action? callback) => m_clickCallBack -= callback;

    public void RemoveAllClickListener() => m_clickCallBack = null;

    public void SetSound(string soundName) => SoundAssetName = soundName;

    public void SetMute() => AutoPlaySound = false;

    public override void OnPointerClick(PointerEvent e)
    {
        if (AutoPlaySound)
            ControlSounds.Play(IsOn && !string.IsNullOrEmpty(SoundAssetNameClose) ? SoundAssetNameClose : SoundAssetName);
        base.OnPointerClick(e);
        Guard.Each(m_clickCallBack);
    }
}
