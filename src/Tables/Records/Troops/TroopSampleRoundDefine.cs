namespace Tables;

/// <summary>Sampling frequency and the largest battle turn.</summary>
public class TroopSampleRoundDefine
{
    public int ID;
    public int frequency;
    public int maxRound;
}
