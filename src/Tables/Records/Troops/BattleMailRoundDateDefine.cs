namespace Tables;

/// <summary>Interval between battle turns in battle mails.</summary>
public class BattleMailRoundDateDefine
{
    public int ID;
    public int intervalRound;
}
