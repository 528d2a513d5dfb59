namespace Tables;

/// <summary>Gem price of missing resources or time per type.</summary>
public class TransformGemDefine
{
    [Among(1, 2, 3, 4, 102, 103, 104, 105)]
    public int type;
    public List<int> num = null!;
    public List<int> gem = null!;
    public int rate;
}
