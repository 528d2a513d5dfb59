namespace Tables;

/// <summary>Harvest rules of an activity.</summary>
public class ActivityReapTypeDefine
{
    public int ID;
    public int type;
    public int data;
    public int lv;
    public int triggerMin;
    public int lvData;
    public int timesMax;
}
