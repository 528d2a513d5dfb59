namespace Tables;

/// <summary>Formation layout: units shown for a range of soldier numbers per group and type.</summary>
public class SquareNumberBySumDefine
{
    public int ID;
    public int group;
    public int type;
    public int rangeMin;
    public int rangeMax;
    public int num;
}
