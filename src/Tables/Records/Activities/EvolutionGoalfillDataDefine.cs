namespace Tables;

/// <summary>Goal-fill rules of the evolution (monument) milestones.</summary>
public class EvolutionGoalfillDataDefine
{
    public int id;
    public int ruleId;
    public int checkTime;
    public int goalCnt;
    public int adjustMin;
    public int adjustMax;
}
