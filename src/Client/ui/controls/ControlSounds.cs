namespace Client;

/// <summary>The sounds that controls make unless their template names others.</summary>
public static class ControlSounds
{
    public const string Click = "Sound_Ui_CommonClickButton";
    public const string SidePage = "Sound_Ui_CommonSidePage";
    public const string Reward = "Sound_Ui_CommonReward";
    public const string Scroll = "Sound_Ui_CommonScroll";
    public const string Useless = "ui_click_useless";

    /// <summary>
    /// Plays on no object, since a sound ends with its object and a tap often closes the window that the control is in.
    /// Does nothing without the audio service, as in previews and during shutdown.
    /// </summary>
    public static void Play(string eventName) => CoreUtils.audioService?.WwPlayEvent(eventName, null);
}
