namespace Tables;

/// <summary>Pincer-attack percentage per number of attackers.</summary>
public class PincerAttackDefine
{
    public int number;
    public int percent;
}
