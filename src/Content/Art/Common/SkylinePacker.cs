using SkiaSharp;

namespace Content;

/// <summary>Finds places for rectangles on one page: each goes as far up as the rectangles before it allow.</summary>
internal sealed class SkylinePacker(int width, int height)
{
    private readonly List<(int Left, int Level)> _steps = [(0, 0)];

    /// <summary>How much of the page is taken, from its top left.</summary>
    public SKSizeI Used { get; private set; }

    public SKPointI? Place(SKSizeI size)
    {
        var (best, bestLevel) = (-1, height - size.Height + 1);
        for (var step = 0; step < _steps.Count && _steps[step].Left + size.Width <= width; step++)
        {
            var level = 0;
            for (var under = step; under < _steps.Count && _steps[under].Left < _steps[step].Left + size.Width; under++)
                level = Math.Max(level, _steps[under].Level);
            if (level < bestLevel)
                (best, bestLevel) = (step, level);
        }

        if (best < 0)
            return null;

        var left = _steps[best].Left;
        var right = left + size.Width;
        var last = _steps.FindLastIndex(step => step.Left <= right);
        var levelBehind = _steps[last].Level;
        _steps.RemoveRange(best, last - best + 1);
        _steps.InsertRange(best, [(left, bestLevel + size.Height), (right, levelBehind)]);
        Used = new SKSizeI(Math.Max(Used.Width, right), Math.Max(Used.Height, bestLevel + size.Height));
        return new SKPointI(left, bestLevel);
    }
}
