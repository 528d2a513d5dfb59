using System.Runtime.InteropServices;

namespace Engine.Typography;

/// <summary>Finds room in a square by putting rectangles of about one height side by side.</summary>
internal sealed class ShelfPacker(int side)
{
    private const int HeightStep = 8;

    private readonly List<(int Y, int Height, int Used)> _shelves = [];
    private int _top;

    public int Side => side;

    /// <param name="width">Of the rectangle.</param>
    /// <param name="height">Of the rectangle.</param>
    /// <param name="freeRows">The share of the square in which it begins no new shelf.</param>
    /// <param name="x">Its place.</param>
    /// <param name="y">Its place.</param>
    public bool TryPlace(int width, int height, float freeRows, out int x, out int y)
    {
        height = (height + HeightStep - 1) / HeightStep * HeightStep;
        foreach (ref var shelf in CollectionsMarshal.AsSpan(_shelves))
        {
            if (shelf.Height != height || shelf.Used + width > side)
                continue;
            (x, y) = (shelf.Used, shelf.Y);
            shelf.Used += width;
            return true;
        }

        (x, y) = (0, _top);
        if (_top + height > side * (1 - freeRows) || width > side)
            return false;
        _shelves.Add((_top, height, width));
        _top += height;
        return true;
    }
}
