using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture as the graphics card takes it, premultiplied and row by row from the bottom, and its smaller levels. Made by a worker they
/// spare the frame that draws the picture first the work.
/// </summary>
internal sealed class DrawnPicture(SKBitmap largest) : IDisposable
{
    private readonly List<SKBitmap> _levels = [largest];

    public SKBitmap this[int level]
    {
        get
        {
            while (_levels.Count <= level)
                _levels.Add(PictureCodec.Halve(_levels[^1], flips: false));
            return _levels[level];
        }
    }

    public void Dispose() => _levels.ForEach(static level => level.Dispose());
}
