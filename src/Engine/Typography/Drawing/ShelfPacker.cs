using System.Runtime.InteropServices;

namespace Engine.Typography;

/// <summary>Finds room in a square by putting rectangles of about one height side by side.</summary>
internal sealed class ShelfPacker(int side)
{
    private const int HeightStep = 8;

    private readonly List<(int Y, int Height, int Used)> _shelves = [];
    private int _top;

    public int Side => side;

    public bool TryPlace(int width, int height, out int x, out int y)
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
        if (_top + height > side || width > side)
            return false;
        _shelves.Add((_top, height, width));
        _top += height;
        return true;
    }
}
