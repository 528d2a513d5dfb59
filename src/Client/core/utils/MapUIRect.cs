namespace Client;

/// <summary>A rectangle in viewport units, from its lower left corner (x1, y1) to its upper right one (x2, y2).</summary>
public struct MapUIRect(float x1, float y1, float x2, float y2)
{
    public float x1 = x1;
    public float y1 = y1;
    public float x2 = x2;
    public float y2 = y2;

    public readonly Vector2 LT => new(x1, y2);

    public readonly Vector2 LD => new(x1, y1);

    public readonly Vector2 RT => new(x2, y2);

    public readonly Vector2 RD => new(x2, y1);
}
