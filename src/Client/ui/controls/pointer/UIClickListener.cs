/*
 * Hands a widget's press, release and click to one callback field each, and after a click plays a
 * sound as well unless it is switched off or unnamed.
 */
using Engine.UI;

namespace Client;

/// <summary>Turns presses, releases and clicks of its widget into callbacks.</summary>
public class UIClickListener : Component, IPressTarget, IReleaseTarget, IClickTarget
{
    public delegate void EventTrtessiverCB1(PointerEvent e);

    public bool AutoPlaySound = true;
    public string SoundAssetName = ControlSounds.Click;
    public EventTrtessiverCB1? onPointerDown;
    public EventTrtessiverCB1? onPointerUp;
    public EventTrtessiverCB1? onPointerClick;

    public void OnPointerDown(PointerEvent e) => onPointerDown?.Invoke(e);

    public void OnPointerUp(PointerEvent e) => onPointerUp?.Invoke(e);

    public void OnPointerClick(PointerEvent e)
    {
        onPointerClick?.Invoke(e);
        // Both fields are read after the callback, which can therefore still mute or change this
        // click's sound.
        if (AutoPlaySound && !string.IsNullOrEmpty(SoundAssetName))
            ControlSounds.Play(SoundAssetName);
    }
}
