namespace Tables;

/// <summary>Plunder loss constant per level.</summary>
public class ResourcesPlunderLossDefine
{
    public int level;
    public int lossConstant;
}
