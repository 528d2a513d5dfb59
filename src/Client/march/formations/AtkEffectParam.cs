namespace Client;

/// <summary>Where and how often the blows of a fighting formation flash.</summary>
[Serializable]
public sealed class AtkEffectParam
{
    /// <summary>The strip in which they fall: how far beyond the formation's rim, and how wide.</summary>
    public float disMin, disMax, width;

    /// <summary>The chance that a burst shows anything.</summary>
    public float roundTrigger = 1;

    /// <summary>The milliseconds between bursts, and the blows of each.</summary>
    public int roundInterval = 500, roundMin = 3, roundMax = 5;

    /// <summary>The milliseconds between blows.</summary>
    public int singleIntervalMin = 50, singleIntervalMax = 100;
}
