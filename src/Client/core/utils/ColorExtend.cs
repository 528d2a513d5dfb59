namespace Client;

/// <summary>Arithmetic on several colours.</summary>
public static class ColorExtend
{
    /// <summary>The mean of each channel, alpha included.</summary>
    public static Color AverageColor(params Color[] colors) =>
        Color.FromVector(colors.Aggregate(Vector4.Zero, (sum, color) => sum + color.ToVector()) / colors.Length);
}
