namespace Tables;

/// <summary>Formation layout: units shown for a range of soldier numbers per group and type.</summary>
public class SquareNumberBySumDefine
{
    public int ID;
    [Among(0, 1, 2, 3, 4)]
    public int group;
    [Among(0, 1, 2, 3, 4)]
    public int type;
    public int rangeMin;
    public int rangeMax;
    public int num;
}
