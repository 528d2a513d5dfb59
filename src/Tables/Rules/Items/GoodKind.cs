namespace Tables;

/// <summary>The kinds of goods, numbered as in the reward tables and on the wire.</summary>
public enum GoodKind
{
    Currency = 1,
    Item = 2,
    Hero = 11,
    Soldiers = 12,
}
