namespace Engine.Typography;

/// <summary>The room that a text needs. Measuring a text that was shaped before allocates nothing.</summary>
public static class TextMeasure
{
    /// <summary>The width of the longest line when nothing wraps.</summary>
    public static float Width(string text, in TextSettings settings) =>
        Measure(ShapedText.Of(text, settings), settings, settings.FontSize, float.PositiveInfinity, out _).X;

    /// <summary>The height of all lines at the given width. An empty text is one line high.</summary>
    public static float Height(string text, in TextSettings settings, float width) =>
        Measure(ShapedText.Of(text, settings), settings, settings.FontSize, WrapWidth(settings, width), out _).Y;

    /// <summary>A rectangle without width has not been laid out yet; a column of single letters would be no use to anybody.</summary>
    internal static float WrapWidth(in TextSettings settings, float width) => settings.Wrap && width > 0 ? width : float.PositiveInfinity;

    /// <summary>The font size, or with best fit the largest whole size below it at which the text fits.</summary>
    internal static float FittingSize(ShapedText text, in TextSettings settings)
    {
        if (settings.MinFontSize <= 0 || settings.MinFontSize >= settings.FontSize || Fits(text, settings, settings.FontSize))
            return settings.FontSize;

        var best = settings.MinFontSize;
        var low = (int)best + 1;
        var high = (int)MathF.Ceiling(settings.FontSize) - 1;
        while (low <= high)
        {
            var size = (low + high) / 2;
            if (Fits(text, settings, size))
                (best, low) = (size, size + 1);
            else
                high = size - 1;
        }

        return best;
    }

    private static bool Fits(ShapedText text, in TextSettings settings, float fontSize)
    {
        var size = Measure(text, settings, fontSize, WrapWidth(settings, settings.Extents.X), out var cutsWord);
        return !cutsWord && size.X <= settings.Extents.X + LineBreaker.Tolerance && size.Y <= settings.Extents.Y + LineBreaker.Tolerance;
    }

    private static Vector2 Measure(ShapedText text, in TextSettings settings, float fontSize, float maxWidth, out bool cutsWord)
    {
        var size = Vector2.Zero;
        var top = 0f;
        cutsWord = false;
        foreach (var line in new LineBreaker(text, fontSize, maxWidth, settings.WrapAtNoBreakSpaces))
        {
            size = new Vector2(Math.Max(size.X, line.Width), top + line.Height);
            top += line.Height * settings.LineSpacing;
            cutsWord |= line.CutsWord;
        }

        return size;
    }
}
