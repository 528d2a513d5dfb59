// Serves the record schema, which the connection does not carry. Nothing live depends on it.
namespace Client;

public sealed partial class FogSystemMediator
{
    /// <summary>An item has opened fog around a place.</summary>
    internal void ItemPropOpenFog(object? body)
    {
        if (body is not SprotoType.Map_PreDenseFogOpen.request { pos: { } pos } opening)
        {
            Log.Error("Map_PreDenseFogOpen is null");
            return;
        }

        var (x, y) = Pos2Tile(pos.x / 100, pos.y / 100);
        m_waves.Open(FogNews.TilesOf(opening.denseFogIndex ?? []), new Vector2(x + 4.5f, y + 4.5f), 2, 0.3);
    }
}
