namespace Tables;

/// <summary>Types of alliance resource points.</summary>
public class AllianceResourceDefine
{
    public int id;
    public int type;
}
