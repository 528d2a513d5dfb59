namespace Tables;

/// <summary>Gem price of missing resources or time per type.</summary>
public class TransformGemDefine
{
    public int type;
    public List<int> num = null!;
    public List<int> gem = null!;
    public int rate;
}
