/*
 * Draws a flat grid from this object's origin with lines tile_size apart, or leaves the drawing to
 * the handlers of onDrawGizmos.
 */
namespace Client;

/// <summary>Draws the grid of the ground's tiles.</summary>
public sealed class TileMapHelper : MapGizmo
{
    public int tile_row = 40, tile_col = 40, tile_size = 180;
    public Color gridColor = Color.Red;

    /// <summary>Who listens draws in place of the grid.</summary>
    public static event Action? onDrawGizmos;

    protected override void OnDrawGizmos()
    {
        // The event is static, so one handler replaces the grid of all instances.
        if (onDrawGizmos != null)
        {
            onDrawGizmos();
            return;
        }

        var (width, depth) = (tile_col * tile_size, tile_row * tile_size);
        // Inclusive, to close the far edge: 40 rows take 41 lines, the last at 7200.
        for (var row = 0; row <= tile_row; row++)
            DrawLine(gridColor, new(0, 0, row * tile_size), new(width, 0, row * tile_size));
        for (var column = 0; column <= tile_col; column++)
            DrawLine(gridColor, new(column * tile_size, 0, 0), new(column * tile_size, 0, depth));
    }

    protected override void OnGui(DebugGui gui)
    {
    }
}
