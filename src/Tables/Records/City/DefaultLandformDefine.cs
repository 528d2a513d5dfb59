namespace Tables;

/// <summary>Default landform cells of the city grid with their unlock value.</summary>
public class DefaultLandformDefine
{
    public int id;
    public int x;
    public int y;
    public int unlock;
}
