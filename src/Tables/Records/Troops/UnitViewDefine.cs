namespace Tables;

/// <summary>View range per unit.</summary>
public class UnitViewDefine
{
    public int id;
    public int viewrange;
}
