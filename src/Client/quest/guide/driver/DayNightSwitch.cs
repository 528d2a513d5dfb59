namespace Client;

/// <summary>The steps of the cycle of day and night, as "SwitchDayNight" takes them.</summary>
public enum DayNightSwitch
{
    DAWN,
    DAWN_TO_DAY,
    DAY,
    DAY_TO_DUST,
    DUST,
    DUST_NIGHT,
    NIGHT,

    /// <summary>Back to the time of the world.</summary>
    AUTO,
}
