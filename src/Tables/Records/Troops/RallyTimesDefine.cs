namespace Tables;

/// <summary>The four rally waiting times offered in the rally window.</summary>
public class RallyTimesDefine
{
    [Among(1)]
    public int type; // callers read row 1
    public int rallyTime1;
    public int rallyTime2;
    public int rallyTime3;
    public int rallyTime4;
}
