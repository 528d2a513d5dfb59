using Engine.UI;

namespace Client;

/// <summary>The slider and progress bar of every window. It sounds while the player drags it.</summary>
public class GameSlider : Slider
{
    public string SliderSoundEvent = "";
    public bool AutoPlaySound = true;

    /// <summary>A long slider changes in every frame, and would buzz.</summary>
    private const double SoundGap = 0.1;

    private double m_lastSound = double.NegativeInfinity;

    /// <summary>Sets the value without telling the listeners.</summary>
    public void SetDefaultValue(double value) => SetValueWithoutNotify(value);

    public void PlaySliderSound()
    {
        if (!string.IsNullOrEmpty(SliderSoundEvent))
            ControlSounds.Play(SliderSoundEvent);
    }

    // Not a listener of the value, because windows remove all of those when they fill a row again.
    protected override void MoveHandleTo(float place)
    {
        var before = Value;
        base.MoveHandleTo(place);
        if (!AutoPlaySound || Value == before || Time.UnscaledNow - m_lastSound < SoundGap)
            return;

        m_lastSound = Time.UnscaledNow;
        PlaySliderSound();
    }
}
