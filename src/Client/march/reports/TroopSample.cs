using Protomsg;

namespace Client;

/// <summary>How many soldiers an army had at one moment of a battle.</summary>
public sealed class TroopSample(BRTroopSample sample)
{
    public long Time = sample.Time;
    public uint RemainArmy = sample.RemainTroopNum;
    public BRTroopSampleType TroopSampleType = sample.Type;
}
