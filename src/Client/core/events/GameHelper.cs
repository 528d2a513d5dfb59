namespace Client;

/// <summary>Small operations that many windows share.</summary>
public static partial class GameHelper
{
    private const double SliderSoundSeconds = 0.1;

    private static double m_lastPlayTime;

    /// <summary>Called for each step of a slider. It keeps the pace of a tick sound, though sliders have none at present.</summary>
    public static void PlaySoundSlider()
    {
        if (Time.RealNow - m_lastPlayTime >= SliderSoundSeconds)
            m_lastPlayTime = Time.RealNow;
    }
}
