// Serves the record schema, which the connection does not carry. Nothing live depends on it.
using SprotoType;

namespace Client;

public partial class DataProxy
{
    private const int FogTileSize = 18;
    private const int LastFogTile = 399;

    /// <summary>Opens a square of fog tiles around a position in client units.</summary>
    public void OpenFogFromContent(PosInfo position, int size)
    {
        int FirstTile(long coordinate) => (int)Math.Clamp((coordinate / FogTileSize) - (size / 2), 0, LastFogTile);
        OpenFog(FirstTile(position.x), FirstTile(position.y), size);
    }

    /// <summary>Opens a square of fog tiles whose lower left tile is <paramref name="position"/>.</summary>
    public void OpenFogFromLeftBottom(PosInfo position, int size) => OpenFog((int)position.x, (int)position.y, size);

    private static void OpenFog(int firstColumn, int firstRow, int size)
    {
        var fog = Global<FogSystemMediator>();
        for (var column = firstColumn; column < firstColumn + size; column++)
        {
            for (var row = firstRow; row < firstRow + size; row++)
            {
                fog.DelayChangePixels(column, row);
                FogOfWar.OpenFog(column, row);
            }
        }

        fog.ApplyChangePixels();
    }
}
