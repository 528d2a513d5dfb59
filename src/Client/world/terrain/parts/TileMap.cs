namespace Client;

/// <summary>Marks a cell of a <see cref="TileMap"/>.</summary>
public sealed class Tile : Component;

/// <summary>A grid of cells to lay out a map on by hand. The game's own map comes from its maker.</summary>
public sealed class TileMap : Component
{
    public int tile_row = MapTiles.WorldWidth, tile_col = MapTiles.WorldWidth, tile_size = MapTiles.TileWidth;

    /// <summary>The model that is being laid.</summary>
    public SceneObject? currentTile;

    public void CreateMap(int w, int h, int size)
    {
        (tile_col, tile_row, tile_size) = (w, h, size);
        Object.GetAllInChildren<Tile>().ForEach(cell => cell.Object.DestroyNow());
        for (var index = 0; index < w * h; index++)
        {
            var (row, column) = Math.DivRem(index, w);
            var cell = new SceneObject($"{column}_{row}").Add<Tile>().Object;
            cell.SetParent(Object);
            cell.Position = new Vector3((column * size) + (size / 2), 0, (row * size) + (size / 2));
        }
    }

    /// <summary>Empties a cell, unless it holds the current model.</summary>
    public void ReplaceTile(int x, int y)
    {
        if (Object.Find($"{x}_{y}") is { ChildSpan: [var first, ..] } cell && first.Name != currentTile?.Name)
            cell.DestroyChildren();
    }

    public void RotateTile(int x, int y) => Object.Find($"{x}_{y}")?.LocalAngles += new Vector3(0, 90, 0);
}
