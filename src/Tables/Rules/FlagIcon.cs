namespace Tables;

/// <summary>An alliance's flag as one number: the signs of cloth, cloth colour, logo and logo colour, from the highest byte down.</summary>
public static class FlagIcon
{
    public const int SignCount = 4;

    public static readonly uint Default = Pack([1, 2, 3, 4]);

    public static uint Pack(IEnumerable<int> signs) => signs.Take(SignCount).Aggregate(0u, (icon, sign) => (icon << 8) | (uint)sign);

    public static List<int> Unpack(uint icon) => [(byte)(icon >> 24), (byte)(icon >> 16), (byte)(icon >> 8), (byte)icon];
}
