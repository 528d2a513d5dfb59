using Tables;

namespace Content;

/// <summary>A number for each point of a grid over the kingdom. y runs north; beyond the edge, the edge goes on.</summary>
internal sealed class ChartField
{
    public const int InTile = 20, Side = WorldPlan.Side * InTile;

    /// <summary>Client units from one point to the next.</summary>
    public const float Step = (float)MapTiles.TileWidth / InTile;

    private readonly float[] _values = new float[Side * Side];

    public ChartField(Func<int, int, float> valueAt) => Parallel.For(0, Side, y =>
    {
        for (var x = 0; x < Side; x++)
            _values[x + (Side * y)] = valueAt(x, y);
    });

    public float this[int x, int y] => _values[Math.Clamp(x, 0, Side - 1) + (Side * Math.Clamp(y, 0, Side - 1))];

    /// <param name="reach">In points.</param>
    public ChartField Blurred(int reach) => Along(reach, 1, 0).Along(reach, 0, 1);

    /// <summary>Read as heights: above 0 on slopes that face the sun in the north-west.</summary>
    public float Light(int x, int y) => this[x + 1, y] - this[x - 1, y] + (0.6f * (this[x, y - 1] - this[x, y + 1]));

    private ChartField Along(int reach, int dx, int dy) => new((x, y) =>
    {
        var sum = 0f;
        for (var step = -reach; step <= reach; step++)
            sum += this[x + (step * dx), y + (step * dy)] * (reach + 1 - Math.Abs(step));
        return sum / ((reach + 1) * (reach + 1));
    });
}
