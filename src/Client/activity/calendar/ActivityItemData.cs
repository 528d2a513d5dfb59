namespace Client;

public enum EnumActivityItemShowType
{
    Title = 1,
    Activity,
    Date,
    Hell,
}

/// <summary>One row of the events window's menu.</summary>
public sealed class ActivityItemData
{
    public EnumActivityItemShowType ShowType;
    public string Title = "";
    public ActivityDefine? Define;
    public ActivityTime? Data;
}
